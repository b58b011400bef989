/*
 * Runs a menu button that carries out one action, chosen by buttonClickType. ProcessClick starts
 * the flash, runs the action through Click and then hands over to the base class, while
 * ProcessContinuousClick serves scripts and simulated input for as long as the button is held.
 * Buttons that scroll look up their target in Initialise, and IsIneffective uses that target to
 * hide the button when there is nothing further to scroll to. The flash is a single alpha value
 * that ShowClick sets and Display draws and fades.
 */
#include "menus/elements/MenuButton.h"
#include "engine/canvas/Button.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuSystem.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AdvGame.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::MenuButton)

namespace Vel
{

MenuButton::MenuButton()
{
    slotSize = {10, 5};
    isClickable = true;
}

void MenuButton::Initialise(Menu* menu)
{
    MenuTextElement::Initialise(menu);
    // Looked up once by name. Other button types keep null here, so they never count as
    // ineffective.
    elementToShift = ShiftsElement() ? menu->GetElementWithName(inventoryBoxTitle) : nullptr;
}

bool MenuButton::ShiftsElement() const
{
    return buttonClickType == Vel_ButtonClickType::OffsetElementSlot ||
           buttonClickType == Vel_ButtonClickType::OffsetJournal;
}

void MenuButton::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    auto* button = LinkUIElement<engine::Button>(canvas);
    FindText(*menu, button);
    if (addEventListeners) CreateUIEvent(button, menu, uiPointerState, 0);
    CreateHoverSoundHandler(button, menu, 0);
}

// --- Clicks ---

bool MenuButton::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    // Right clicks and held buttons are turned away here, before the flash or the action.
    if (mouseState != MouseState::SingleClick || !menu->IsClickable()) return false;

    ShowClick();
    Click(*menu, slot);
    return MenuTextElement::ProcessClick(menu, slot, mouseState);
}

void MenuButton::Click(Menu& menu, int slot)
{
    switch (buttonClickType)
    {
    case Vel_ButtonClickType::TurnOffMenu: menu.TurnOff(doFade); break;
    case Vel_ButtonClickType::Crossfade:
        if (Menu* other = PlayerMenus::GetMenuWithName(switchMenuTitle)) KickStarter::playerMenus()->CrossFade(other);
        else VelDebug::LogWarning("Cannot find any menu of name '" + switchMenuTitle + "'");
        break;
    case Vel_ButtonClickType::OffsetElementSlot:
    case Vel_ButtonClickType::OffsetJournal: ShiftElement(menu); break;
    case Vel_ButtonClickType::RunActionList: RunList(); break;
    case Vel_ButtonClickType::CustomScript: MenuSystem::OnElementClick(&menu, this, slot, 1); break;
    case Vel_ButtonClickType::SimulateInput: SimulateInput(); break;
    }
}

void MenuButton::ShiftElement(Menu& menu)
{
    auto* journal = engine::Cast<MenuJournal>(elementToShift.Get());
    const bool turnsPages = buttonClickType == Vel_ButtonClickType::OffsetJournal;
    // Turning pages needs a journal, while plain scrolling takes whatever element has the name.
    if (!elementToShift || (turnsPages && !journal))
    {
        VelDebug::LogWarning("Cannot find '" + inventoryBoxTitle + "' inside '" + menu.title + "'");
        return;
    }
    if (turnsPages) journal->Shift(shiftInventory, loopJournal, shiftAmount);
    else elementToShift->Shift(shiftInventory, shiftAmount);
    // The target now shows other entries, so the menu is laid out again.
    menu.Recalculate();
}

void MenuButton::RunList()
{
    if (!actionList) return;

    // A list that can't run twice is ended first, so a second click starts it over.
    if (!actionList->canRunMultipleInstances) KickStarter::actionListAssetManager()->EndAssetList(actionList);
    AdvGame::RunActionListAsset(actionList, parameterID, parameterValue);
}

void MenuButton::SimulateInput() const
{
    if (PlayerInput* input = KickStarter::playerInput()) input->SimulateInput(simulateInput, inputAxis, simulateValue);
}

bool MenuButton::ProcessContinuousClick(Menu* menu, MouseState mouseState)
{
    if (buttonClickType == Vel_ButtonClickType::CustomScript && allowContinuousClick)
    {
        // The script gets the mouse state as a number, and slot 0, as no slot is passed in.
        MenuSystem::OnElementClick(menu, this, 0, static_cast<int>(mouseState));
        return true;
    }
    if (buttonClickType != Vel_ButtonClickType::SimulateInput) return false;

    // A button that went down in every frame would open a menu and close it again.
    const bool isButton = GetUIElement(0) || simulateInput == SimulateInputType::Button;
    if (!isButton || uiPointerState != UIPointerState::PointerClick) SimulateInput();
    return true;
}

void MenuButton::ShowClick()
{
    if (isClickable) clickAlpha = 1;
}

// --- Visibility ---

bool MenuButton::IsIneffective() const
{
    // A looping journal has no last page, so its button is never ineffective.
    const bool hasEnd = buttonClickType == Vel_ButtonClickType::OffsetElementSlot ||
                        (buttonClickType == Vel_ButtonClickType::OffsetJournal && !loopJournal);
    // A target that wasn't found leaves the button visible, and clicking it then logs the warning
    // in ShiftElement.
    return onlyShowWhenEffective && elementToShift && hasEnd && !elementToShift->CanBeShifted(shiftInventory);
}

void MenuButton::SetIsVisible(bool value)
{
    if (isVisible == value) return;

    isVisible = value;
    // Listeners hear that the selected element is going before they hear of the change in
    // visibility.
    if (IsSelectedByEventSystem(0)) EventManager::Call_OnHideSelectedElement(parentMenu, this, 0);
    EventManager::Call_OnMenuElementChangeVisibility(this);
}

void MenuButton::SetUIInteractableState(bool state)
{
    // The menu's wish is noted even if enabling is held back below, because PreDisplay reads it to
    // decide whether it may update the control.
    disabledUI = !state;
    const bool staysDisabled =
        uiSelectableHideStyle == UISelectableHideStyle::DisableInteractability && state && IsIneffective();
    if (!staysDisabled) MenuTextElement::SetUIInteractableState(state);
}

// --- Texts ---

void MenuButton::OverrideLabel(const std::string& newLabel, int newLineID)
{
    label = newLabel;
    lineID = newLineID;
    // Otherwise text cached for the old label could go on showing.
    ClearCache();
}

std::string MenuButton::GetHotspotLabel(int language) const
{
    return RuntimeLanguages::Translate(hotspotLabel, hotspotLabelID, language, Vel_TextType::MenuElement);
}

std::string MenuButton::GetHotspotLabelOverride(int /*slot*/, int language) const
{
    const engine::Selectable* button = GetSelectable(0);
    // A control that can't be used gives an empty label; without a linked control the label is
    // given as usual.
    return button && !button->isInteractable ? std::string() : GetHotspotLabel(language);
}

// --- Showing ---

void MenuButton::OnMenuTurnOn(Menu* menu)
{
    MenuTextElement::OnMenuTurnOn(menu);
    // A flash cut short when the menu closed doesn't resume when it opens again.
    clickAlpha = 0;
}

void MenuButton::PreDisplay(int slot, int language, bool isActive)
{
    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());

    // While the menu itself has disabled the control, its state is left alone here.
    const bool isDisabled = uiSelectableHideStyle == UISelectableHideStyle::DisableInteractability && disabledUI;
    if (!isDisabled) UpdateUISelectable(engine::Cast<engine::Selectable>(GetUIElement(0)), uiSelectableHideStyle);
}

void MenuButton::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    DrawText(relativeRect, ShownText(), style, zoom);
    if (clickAlpha <= 0) return;

    // The drawing colour is shared, so its alpha is kept and put back for whatever is drawn next.
    const float alpha = std::exchange(engine::gui.color.a, clickAlpha);
    if (clickTexture) engine::gui.DrawTexture(ZoomRect(GetSlotRectRelative(slot), zoom), clickTexture);
    engine::gui.color.a = alpha;

    // Paused, the game's time stands still.
    const bool isPaused = KickStarter::stateHandler()->gameState() == GameState::Paused;
    // When paused, a full flash loses 0.02 per drawn frame and is gone after about 50; otherwise
    // it fades by the frame time, and never drops below 0.
    clickAlpha = std::max(clickAlpha - (isPaused ? 0.02f : engine::clock.GetFrameTime()), 0.0f);
}

} // namespace Vel
