/*
 * Finds the slot under the pointer as each menu updates, and draws the menus in the GUI pass.
 * UpdateElements hands every slot to UpdateSlot, which may click it by a button, and for an
 * interactive slot may record it in hover, pass its item to the runtime inventory and set the
 * hotspot label. Later slots overwrite earlier ones, so the last one that qualifies wins. Drawing
 * doesn't read hover: DrawMenu asks again for each slot whether it is under the pointer, and from
 * that picks the highlight and elementOverCursorID.
 */
#include "engine/core/Text.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

// --- Each frame ---

void PlayerMenus::UpdateElements(Menu& menu, int language)
{
    // A menu that fades without a transition has nothing in between to show, so its elements rest
    // until the fade is over. DrawMenu skips it by the same test.
    if (menu.IsFading() && !menu.HasTransition()) return;
    if (menu.IsFadingOut() && !menu.updateWhenFadeOut) return;

    const PlayerInput* input = KickStarter::playerInput();
    const bool hasMouse = KickStarter::settingsManager()->inputMethod == InputMethod::MouseAndKeyboard;
    // The menu alone is noted first, with no element. An interactive slot further down replaces
    // this, so hover keeps the bare menu only when the pointer is between its slots.
    if (hasMouse && input && !menu.ignoreMouseClicks && menu.IsPointInside(input->GetInvertedMouse()))
    {
        hover = {&menu, {}, 0};
        isOverRightClickElement = false;
    }

    menu.FollowSources();
    const GameState gameState = KickStarter::stateHandler()->gameState();
    for (const auto& element : menu.elements)
    {
        // Just the engine's own UI objects need hiding here, since they draw themselves. A hidden
        // element that has slots still goes through the loop below.
        if (menu.IsEngineUI() && (element->numSlots == 0 || !element->IsVisible())) element->HideAllUISlots();
        for (int slot = 0; slot < element->numSlots; ++slot)
            UpdateSlot(menu, *element, slot, language, gameState);
    }
    KeepSelection(menu);
    menu.LayOutIfRequested();
}

void PlayerMenus::UpdateSlot(Menu& menu, MenuElement& element, int slot, int language, GameState gameState)
{
    // Interactive and active differ only in a cutscene: there a slot can still be hovered, but it
    // is not displayed as active and gives no label.
    const bool isInteractive = SlotIsInteractive(menu, element, slot, gameState);
    const bool isActive = isInteractive && gameState != GameState::Cutscene;
    element.PreDisplay(slot, language, isActive);

    // This doesn't ask for the pointer, because the alternative button works from anywhere on the
    // screen.
    const bool canBeClicked =
        menu.IsVisible() && element.IsVisible() && element.isClickable && !menu.NeedsOneFrameWakeUp();
    PlayerInput* input = KickStarter::playerInput();
    // Tested for the first slot only, so that one press clicks an element once, however many slots
    // it has.
    if (slot == 0 && canBeClicked && !element.alternativeInputButton.empty() && input &&
        input->InputGetButtonDown(element.alternativeInputButton))
        Click(menu, element, slot, MouseState::SingleClick);

    auto* inputBox = engine::Cast<MenuInput>(&element);
    if (inputBox && !menu.IsEngineUI())
    {
        // On a drawn menu, hovering is enough to give a box the keys, but it never takes them from
        // another box. When the pointer leaves, only a box that requires selection gives them up.
        if (!selectedInputBox && isInteractive) SelectInputBox(inputBox);
        else if (selectedInputBox.Get() == inputBox && !isInteractive && inputBox->requireSelection) DeselectInputBox();
    }
    // Must come after the steps above, which also have to run for slots that the pointer is not
    // on.
    if (!isInteractive) return;

    // A menu that ignores the mouse leaves hover as it was, yet its items and labels are still
    // handled below.
    if (!menu.ignoreMouseClicks)
    {
        hover = {&menu, &element, slot};
        isOverRightClickElement = element.SupportsRightClicks();
    }
    if (gameState != GameState::Cutscene) HoverItem(menu, element, slot);
    if (isActive) OverrideHotspotLabel(menu, element, slot, language);
}

void PlayerMenus::HoverItem(Menu& menu, MenuElement& element, int slot)
{
    const StateHandler& state = *KickStarter::stateHandler();
    const bool mayHover = state.IsInGameplay() || state.gameState() == GameState::Paused;
    if (auto* crafting = engine::Cast<MenuCrafting>(&element))
    {
        // Ingredients and products react in gameplay and while paused. Inventory boxes, further
        // down, are instead barred only while the state is talking and nothing else.
        if (!mayHover) return;

        KickStarter::runtimeInventory()->SetHoverItem(crafting->GetInstance(slot), crafting);
        // Goes into found rather than isMouseOverInventory, as the frame is not complete yet.
        found.isOverInventory = true;
        return;
    }
    auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element);
    if (inventoryBox && !state.IsOnlyTalking()) HoverInventoryBox(menu, *inventoryBox, slot);
}

void PlayerMenus::HoverInventoryBox(Menu& menu, MenuInventoryBox& inventoryBox, int slot)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    PlayerCursor* cursor = KickStarter::playerCursor();
    const bool isSelecting = InvInstance::IsValid(inventory.selectedInstance.get());
    // With the verb chosen first and a single inventory interaction, coming upon an item drops the
    // chosen verb. With an item already selected the cursor is left alone.
    if (settings.ChoosesVerbFirst() && settings.InventoryInteractions() == InventoryInteractions::Single &&
        !isSelecting && cursor)
        cursor->ResetSelectedCursor();

    if (inventoryBox.inventoryBoxType == Vel_InventoryBoxType::HotspotBased)
    {
        if (menu.ignoreMouseClicks) return;

        // The slot counts from the first one shown, the match from the start of the list: slot 2
        // of a box scrolled by 3 stands for match 5.
        const int match = slot + inventoryBox.offset;
        // An item that the menu was opened for goes before a hotspot. Either way the box returns
        // without counting as inventory, since its slots stand for interactions.
        if (InvInstance::IsValid(menu.forInvInstance.get()))
        {
            if (const auto* matches = menu.forInvInstance->GetMatchingInvInteractionData(false))
                matches->SetSelectItemMode(match);
        }
        else if (menu.forHotspot) menu.forHotspot->GetMatchingInvInteractionData(false).SetSelectItemMode(match);
        return;
    }

    // Set before the early return below, so the pointer counts as over the inventory even when the
    // hovered item is not changed.
    found.isOverInventory = true;
    const bool isMenuWaiting = interactionMenuIsOn && settings.CanClickOffInteractionMenu() &&
                               settings.SelectInteractionMethod() == SelectInteractions::ClickingMenu;
    // While the pointer is on an interaction menu, or one waits for a click, the hovered item must
    // stay; a new one would close that menu below.
    if (isMouseOverInteractionMenu || isMenuWaiting) return;

    inventory.SetHoverItem(inventoryBox.GetInstance(slot), &inventoryBox);
    // Compared with the item from the start of the frame, so that resting on one item doesn't
    // restore its interaction and close the menus again in every frame.
    if (inventory.hoverInstance == oldHoverInstance) return;

    // Moving on to no item skips the restoring but still closes the interaction menus.
    if (inventory.hoverInstance) inventory.hoverInstance->RestoreInteraction();
    if (interactionMenuIsOn) CloseInteractionMenus();
}

void PlayerMenus::OverrideHotspotLabel(Menu& menu, MenuElement& element, int slot, int language)
{
    // A listener to the event has the first say, then the element itself. If both give nothing,
    // the label found so far stays.
    std::string label = EventManager::Call_OnRequestMenuElementHotspotLabel(&menu, &element, slot, language);
    if (label.empty()) label = element.GetHotspotLabelOverride(slot, language);
    if (label.empty()) return;

    const auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element);
    const auto* crafting = engine::Cast<MenuCrafting>(&element);
    // These slots offer something to do with what the menu was opened for, so their label goes
    // with that hotspot or item.
    const bool isOfMenu = engine::Cast<MenuInteraction>(&element) ||
                          (inventoryBox && inventoryBox->inventoryBoxType == Vel_InventoryBoxType::HotspotBased);

    // Otherwise the label may belong to a stack that lies in the slot.
    if (isOfMenu && menu.forHotspot) hotspotLabelData.SetData(&element, slot, menu.forHotspot.Get(), label);
    else if (isOfMenu) hotspotLabelData.SetData(&element, slot, menu.forInvInstance.get(), label);
    else if (inventoryBox) hotspotLabelData.SetData(&element, slot, inventoryBox->GetInstance(slot).get(), label);
    else if (crafting) hotspotLabelData.SetData(&element, slot, crafting->GetInstance(slot).get(), label);
    else hotspotLabelData.SetData(&element, slot, label);
}

// --- The GUI pass ---

void PlayerMenus::DrawMenus()
{
    const MenuManager* manager = KickStarter::menuManager();
    if (!KickStarter::playerInteraction() || !KickStarter::playerInput()) return;

    // Has to precede the check for painting, because key presses arrive as events of their own.
    PassKeysToInputBox();
    if (engine::gui.GetEvent().kind != engine::GuiEventKind::Paint) return;

    // Reset only when painting, so that the value holds through the other GUI events until the
    // menus are drawn again.
    elementOverCursorID = -1;
    engine::gui.depth = manager->globalDepth;
    const bool isTakingScreenshot = KickStarter::saveSystem()->IsTakingSaveScreenshot();
    // Drawn ahead of the menus, so that it lies behind them. It is left out when the backdrop
    // already does this job, and from screenshots for saves.
    if (manager->pauseTexture && pauseAlpha > 0 && !backdrop.IsShown() && !isTakingScreenshot)
    {
        const engine::Color color = std::exchange(engine::gui.color, {1, 1, 1, pauseAlpha});
        const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
        engine::gui.DrawTexture({0, 0, width, height}, manager->pauseTexture);
        engine::gui.color = color;
    }
    ForAllMenus([this](Menu& menu) { DrawMenu(menu); });
}

void PlayerMenus::DrawLoadingMenus()
{
    if (engine::gui.GetEvent().kind != engine::GuiEventKind::Paint) return;

    // Goes through the designer's copies only, not those for speech or hotspots, nor custom menus.
    for (Menu* menu : menus)
    {
        if (menu && menu->appearType == AppearType::WhileLoading) DrawMenu(*menu);
    }
}

void PlayerMenus::PassKeysToInputBox()
{
    const engine::GuiEvent& event = engine::gui.GetEvent();
    if (!selectedInputBox || event.kind != engine::GuiEventKind::KeyDown) return;
    if (engine::input.screenKeyboard.isAvailable && event.key != "Return") return; // its whole text is taken over

    std::string character;
    // A key that types nothing has character 0 and is passed on with an empty string, so the box
    // still learns of keys such as Return.
    if (event.character != 0) engine::AppendCodePoint(character, event.character);
    selectedInputBox->CheckForInput(event.key, character, event.isShiftHeld, selectedInputBoxMenuName);
}

void PlayerMenus::DrawMenu(Menu& menu)
{
    if (!menu.IsEnabled() || (menu.IsFading() && !menu.HasTransition())) return;
    if (menu.hideDuringSaveScreenshots && KickStarter::saveSystem()->IsTakingSaveScreenshot()) return;

    const GameState gameState = KickStarter::stateHandler()->gameState();
    if (menu.IsEngineUI())
    {
        // It draws itself, but the cursor may change over it.
        for (const auto& element : menu.elements)
        {
            for (int slot = 0; element->changeCursor && element->IsVisible() && slot < element->numSlots; ++slot)
            {
                if (IsUnderPointer(menu, *element, slot, gameState)) elementOverCursorID = element->cursorID;
            }
        }
        return;
    }

    const engine::Color color = engine::gui.color;
    const bool fades = menu.transitionType == MenuTransition::Fade || menu.transitionType == MenuTransition::FadeAndPan;
    // The alpha applies to everything drawn until the colour is put back at the end: at an
    // OnAmount of 0.5 a fading menu is half transparent. Other transitions draw at full alpha.
    engine::gui.color = {1, 1, 1, fades ? menu.OnAmount() : 1};
    menu.StartDisplay();

    // Elements that don't grow with their menu wait until it has its size.
    const bool hasSize = menu.transitionType != MenuTransition::Zoom || menu.zoomElements || !menu.IsFading();
    for (const engine::Ref<MenuElement>& element : menu.VisibleElements())
    {
        for (int slot = 0; hasSize && element && slot < element->numSlots; ++slot)
        {
            const bool isHighlighted = IsHighlighted(menu, *element, slot, gameState);
            if (element->changeCursor && IsUnderPointer(menu, *element, slot, gameState))
                elementOverCursorID = element->cursorID;

            engine::GuiStyle style;
            style.font = element->font;
            style.size = static_cast<float>(element->GetFontSize());
            style.anchor = engine::TextAnchor::Center;
            style.color = isHighlighted ? element->fontHighlightColor : element->fontColor;
            if (isHighlighted) style.background = element->highlightTexture;
            element->Display(style, slot, menu.GetZoom(), isHighlighted);
        }
    }
    menu.EndDisplay();
    engine::gui.color = color;
}

bool PlayerMenus::IsUnderPointer(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const
{
    const PlayerInput& input = *KickStarter::playerInput();
    if (!menu.IsClickable() || !input.IsCursorReadable() || !SlotIsInteractive(menu, element, slot, gameState))
        return false;
    // While an interaction menu is on, elements of all other menus neither change the cursor nor
    // light up under the pointer.
    if (interactionMenuIsOn && menu.appearType != AppearType::OnInteraction) return false;

    // A drag takes the pointer away from the elements, except that a dragged item still finds
    // those it can be dropped onto.
    const DragState dragState = input.GetDragState();
    return dragState == DragState::None || (dragState == DragState::Inventory && CanElementBeDroppedOnto(element));
}

bool PlayerMenus::IsHighlighted(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const
{
    const bool isCycled =
        KickStarter::settingsManager()->SelectInteractionMethod() == SelectInteractions::CyclingMenuAndClickingHotspot;
    // When the player cycles through the interactions, the highlight follows the current choice
    // and not the pointer. In a cutscene the usual rules below apply.
    if (isCycled && menu.appearType == AppearType::OnInteraction && gameState != GameState::Cutscene)
        return IsActiveInteraction(menu, element, slot);

    // For an interactive slot this answer is final, even when it is no, as during a drag. The
    // default icon lights up only when the pointer is on no such slot.
    if (menu.IsClickable() && SlotIsInteractive(menu, element, slot, gameState))
        return IsUnderPointer(menu, element, slot, gameState);

    const auto* interaction = engine::Cast<MenuInteraction>(&element);
    return interaction && interaction->IsDefaultIcon();
}

/// Whether it is what the player has gone to.
bool PlayerMenus::IsActiveInteraction(const Menu& menu, const MenuElement& element, int slot)
{
    if (const auto* interaction = engine::Cast<MenuInteraction>(&element))
        return interaction->GetIconIDAtSlot(slot) == KickStarter::playerInteraction()->GetActiveUseButtonIconID();

    const auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element);
    if (!inventoryBox || inventoryBox->inventoryBoxType != Vel_InventoryBoxType::HotspotBased) return false;

    const auto item = inventoryBox->GetInstance(slot);
    if (!item) return false;
    // A hotspot that doesn't match is not the end: the item that the menu is for may still match
    // below, if items have multiple interactions.
    if (menu.forHotspot && item->itemID == menu.forHotspot->GetActiveInvButtonID()) return true;

    return KickStarter::settingsManager()->InventoryInteractions() == InventoryInteractions::Multiple &&
           InvInstance::IsValid(menu.forInvInstance.get()) &&
           item->itemID == menu.forInvInstance->GetActiveInvButtonID();
}

} // namespace Vel
