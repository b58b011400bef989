/*
 * Turns pointer, touch and key input into clicks on menu elements, and keeps track of what is
 * selected on canvases and which box is being typed in. CheckForInput walks the menus from the top
 * down and stops at the first that holds the pointer; a hit slot passes through CheckClickOn and
 * CheckClick, which settle whether press or release counts, and ends in Click. Menus drawn by the
 * framework take that whole path, while canvases report plain clicks themselves and use it for
 * drags and held buttons. Selection on a canvas goes through SelectUIElement and takes hold one
 * frame later.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"

namespace Vel
{

// A conversation with its options on screen counts as gameplay if the settings let play go on
// meanwhile. This decides which of the key rules in SlotIsInteractive applies.
bool PlayerMenus::IsInGameplay(GameState gameState)
{
    return gameState == GameState::Normal ||
           (gameState == GameState::DialogOptions && KickStarter::settingsManager()->allowGameplayDuringConversations);
}

// --- Clicks ---

void PlayerMenus::CheckForInput()
{
    // Cleared first, so that a frame in which no menu is hit does not leave the hover of the frame
    // before.
    hover = {};
    isOverRightClickElement = false;

    // What is drawn last lies on top, except that a script's own menus go first.
    for (const MenuList& list : {customMenus, dupSpeechMenus, dupHotspotMenus, menus})
    {
        // The braces around the lists copy them, so a click that opens or destroys menus does not
        // upset the loop. An entry may still be null, which is checked next.
        for (auto menu = list.rbegin(); menu != list.rend(); ++menu)
        {
            if (*menu && (*menu)->IsEnabled() && !(*menu)->ignoreMouseClicks && CheckClicks(**menu)) return;
        }
    }
}

// The answer tells whether the pointer is on the menu, not whether anything was clicked. That is
// what makes CheckForInput stop, so a menu beneath gets no click through the empty parts of this
// one.
bool PlayerMenus::CheckClicks(Menu& menu)
{
    // A menu that fades without a transition is passed over, and the pointer reaches what lies
    // below it.
    if (menu.IsFading() && !menu.HasTransition()) return false;

    const PlayerInput* input = KickStarter::playerInput();
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!input || !interaction) return false;

    const GameState gameState = KickStarter::stateHandler()->gameState();
    // A menu steered by keys does not hold the pointer. Its selected slot can still be clicked
    // below, since SlotIsInteractive goes by selection in that case.
    const bool isOver = !menu.CanCurrentlyKeyboardControl(gameState) && menu.IsPointInside(input->GetInvertedMouse());
    if (isOver) hover = {&menu, {}, 0};

    // In a frame without press, hold, release or dropped item, the walk through the slots is
    // spared and just the hover is answered.
    const bool isClicking = GetClick(*input) != MouseState::Normal ||
                            input->GetMouseState(true) != MouseState::Normal || interaction->IsDroppingInventory();
    if (!isClicking) return isOver;

    for (auto element = menu.elements.rbegin(); element != menu.elements.rend(); ++element)
    {
        if (!(*element)->IsVisible()) continue;
        for (int slot = 0; slot < (*element)->numSlots; ++slot)
        {
            if (SlotIsInteractive(menu, **element, slot, gameState)) CheckClickOn(menu, **element, slot);
        }
    }
    return isOver;
}

/// A press that was too short to be held is let go as well.
MouseState PlayerMenus::GetClick(const PlayerInput& input)
{
    // Menus know no double click, so its second press counts as one more single click. A press
    // that came and went between two frames leaves the state Normal, and HasClicked turns it into
    // a release.
    const MouseState state = input.GetMouseState();
    if (state == MouseState::DoubleClick) return MouseState::SingleClick;
    return state == MouseState::Normal && input.GetPress().HasClicked() ? MouseState::LetGo : state;
}

// Tells what a press would land on. A control wins at once, wherever it is found. A menu area is
// merely noted, because a later menu may still have a control there, and without either the answer
// is the scene.
Press::Target PlayerMenus::FindPressTarget() const
{
    const PlayerInput* input = KickStarter::playerInput();
    const GameState gameState = KickStarter::stateHandler()->gameState();
    auto target = Press::Target::Scene;
    for (const Menu* menu : AllMenus())
    {
        if (!menu->IsEnabled() || menu->IsFadingOut() || !menu->IsClickable()) continue;
        if (menu->IsPointInside(input->GetInvertedMouse())) target = Press::Target::Menu;
        for (const auto& element : menu->elements)
        {
            for (int slot = 0; slot < element->numSlots; ++slot)
            {
                if (SlotIsInteractive(*menu, *element, slot, gameState)) return Press::Target::Control;
            }
        }
    }
    return target;
}

/// The slot is under the pointer, or selected. The buttons of canvases report plain clicks themselves.
void PlayerMenus::CheckClickOn(Menu& menu, MenuElement& element, int slot)
{
    if (!menu.IsAsShown(element, slot)) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    PlayerInput& input = *KickStarter::playerInput();
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // The first state decides for menus drawn by the framework, the second for those on a canvas.
    const MouseState state = GetClick(input), sceneState = input.GetMouseState(true);
    const DragState dragState = input.GetDragState();

    if (!menu.IsEngineUI() && state != MouseState::Normal &&
        (dragState == DragState::None || dragState == DragState::Menu))
    {
        // A held button goes straight to the element and past CheckClick, which is made for single
        // presses and releases.
        if (state == MouseState::HeldDown)
        {
            if (menu.IsClickable()) element.ProcessContinuousClick(&menu, state);
        }
        else
        {
            // A click elsewhere ends typing. A click on an input box is left out, as
            // SelectInputBox itself deselects the box before and keeps the same one.
            if (!engine::Cast<MenuInput>(&element)) DeselectInputBox();
            CheckClick(&menu, &element, slot, state);
        }
        return;
    }

    const auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element);
    // A canvas reports a finished click, which is too late for a drag. So a button that goes down
    // on a hovered item, with no item selected and no other drag going on, is turned into a click
    // here.
    const bool startsItemDrag = menu.IsEngineUI() && settings.InventoryDragDrop() &&
                                !InvInstance::IsValid(inventory.selectedInstance.get()) &&
                                InvInstance::IsValid(inventory.hoverInstance.get()) &&
                                sceneState == MouseState::HeldDown && dragState == DragState::None;
    if (startsItemDrag)
    {
        const bool isOfHotspot = inventoryBox && inventoryBox->inventoryBoxType == Vel_InventoryBoxType::HotspotBased;
        // Boxes of the HotspotBased type start no drag. The method still returns below, so that
        // the held button is not taken for a continuous click.
        if (!isOfHotspot && input.TakeItemClick()) CheckClick(&menu, &element, slot, MouseState::SingleClick);
        return;
    }

    // An item let go over an element acts as a single click on it. Elements that cannot take items
    // fall through to the checks below.
    if (KickStarter::playerInteraction()->IsDroppingInventory() && CanElementBeDroppedOnto(element))
    {
        if (!menu.IsEngineUI())
        {
            DeselectInputBox();
            CheckClick(&menu, &element, slot, MouseState::SingleClick);
        }
        else if (settings.InventoryDragDrop()) element.ProcessClick(&menu, slot, MouseState::SingleClick);
        return;
    }
    // What follows serves canvases. A drawn menu has had its click above.
    if (!menu.IsEngineUI()) return;

    // A canvas button misses a click that began elsewhere. With release clicks on, letting go over
    // an interaction icon therefore counts as choosing it.
    const auto* interaction = engine::Cast<MenuInteraction>(&element);
    if (sceneState == MouseState::HeldDown && menu.IsClickable()) element.ProcessContinuousClick(&menu, state);
    else if (sceneState == MouseState::LetGo && settings.ReleaseClickInteractions() && interaction &&
             interaction->uiPointerState == UIPointerState::PointerClick)
        element.ProcessClick(&menu, slot, MouseState::SingleClick);
}

/// What can be used with a hotspot is only listed.
static bool CanItemBeDraggedFrom(const MenuElement& element, int slot)
{
    const auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element);
    if (inventoryBox && inventoryBox->inventoryBoxType == Vel_InventoryBoxType::HotspotBased) return false;

    // An empty slot offers nothing to drag, and neither does an element that does not list items.
    const auto* items = engine::Cast<MenuItemListElement>(&element);
    return items && items->GetInstance(slot);
}

// Decides whether the press or the release is the click, and passes on at most one of them as a
// single click. A release that does not choose can still reach elements of interaction menus as
// LetGo.
void PlayerMenus::CheckClick(Menu* menu, MenuElement* element, int slot, MouseState mouseState)
{
    if (!menu || !element || mouseState == MouseState::Normal) return;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isSelecting = InvInstance::IsValid(KickStarter::runtimeInventory()->selectedInstance.get());
    // A drag has to begin when the finger goes down. An item that can be dragged is therefore
    // exempt from waiting for the release, even where touch clicks otherwise do.
    const bool isDraggingItem = settings.InventoryDragDrop() && (isSelecting || CanItemBeDraggedFrom(*element, slot));
    const bool clicksOnRelease = settings.IsTouchScreen() && settings.touchUpWhenPaused && !isDraggingItem;
    // The press is dropped here and comes back as LetGo. If that release ends a real click, it is
    // turned into SingleClick below, so the element hears of it once.
    if (mouseState == MouseState::SingleClick && clicksOnRelease) return;
    if (mouseState == MouseState::LetGo)
    {
        if (!clicksOnRelease && menu->appearType != AppearType::OnInteraction) return;
        // A finger that moved or stayed too long has not clicked, and its release is dropped.
        if (clicksOnRelease && !KickStarter::playerInput()->GetPress().HasClicked()) return;

        const bool chooses = settings.ReleaseClickInteractions() && !settings.CanDragCursor() && !isSelecting;
        if (clicksOnRelease || chooses) mouseState = MouseState::SingleClick;
    }
    Click(*menu, *element, slot, mouseState);
}

// True while a touch lies on a drawn control and its click is still to come with the release. It
// follows the settings that CheckClick goes by, but makes no exception for items that can be
// dragged.
bool PlayerMenus::IsPressWaiting() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    const bool isOnDrawnControl = hover.menu && hover.element && !hover.menu->IsEngineUI();
    return settings.IsTouchScreen() && settings.touchUpWhenPaused && isOnDrawnControl && input &&
           IsClick(input->GetMouseState());
}

// The common end of real and simulated clicks. The mouse click is reset after the element has had
// it, so that the same press is not used twice, and the inventory boxes are reset because a click
// may have changed what they hold.
void PlayerMenus::Click(Menu& menu, MenuElement& element, int slot, MouseState mouseState)
{
    element.ProcessClick(&menu, slot, mouseState);
    if (PlayerInput* input = KickStarter::playerInput()) input->ResetMouseClick();
    ResetInventoryBoxes();
}

void PlayerMenus::SimulateClick(const std::string& menuName, const std::string& menuElementName, int slot)
{
    SimulateClick(menuName, GetElementWithName(menuName, menuElementName), slot);
}

void PlayerMenus::SimulateClick(const std::string& menuName, MenuElement* element, int slot)
{
    Menu* menu = GetMenuWithName(menuName);
    // Skips the tests of CheckClick and SlotIsInteractive, so it also works on elements that are
    // hidden or not under the pointer. An unknown menu or element name does nothing.
    if (menu && element) Click(*menu, *element, slot, MouseState::SingleClick);
}

bool PlayerMenus::CanElementBeDroppedOnto(const MenuElement& element)
{
    // Three box types take items. The others are refused, as is anything that is neither an
    // inventory box nor a crafting element.
    if (const auto* inventoryBox = engine::Cast<MenuInventoryBox>(&element))
    {
        return inventoryBox->inventoryBoxType == Vel_InventoryBoxType::Default ||
               inventoryBox->inventoryBoxType == Vel_InventoryBoxType::CustomScript ||
               inventoryBox->inventoryBoxType == Vel_InventoryBoxType::Container;
    }
    const auto* crafting = engine::Cast<MenuCrafting>(&element);
    // Ingredients can be laid down, while other crafting elements refuse them.
    return crafting && crafting->craftingType == CraftingElementType::Ingredients;
}

// Tells whether a click now would mean this slot, either because the pointer is on it or because
// keys have selected it. Which of the two counts depends on the input method, the menu and the
// game state, and the first rule that fits decides.
bool PlayerMenus::SlotIsInteractive(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const
{
    if (!menu.IsVisible() || !element.isClickable || !element.IsVisible()) return false;
    if (menu.IsEngineUI() && !element.IsSelectableInteractable(slot)) return false;

    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    const auto isUnderPointer = [&]
    { return input && menu.IsPointerOverSlot(element, slot, input->GetInvertedMouse()); };
    const bool followsKeys = menu.CanCurrentlyKeyboardControl(gameState);
    const bool hasMouse = settings.inputMethod == InputMethod::MouseAndKeyboard;
    // Touch goes by the finger alone. A mouse goes by the pointer unless keys currently control
    // this menu.
    if (settings.IsTouchScreen() || (hasMouse && !followsKeys)) return isUnderPointer();

    // What was pressed before may still be selected, but means nothing to a cursor.
    if (menu.IsEngineUI()) return followsKeys ? element.IsSelectedByEventSystem(slot) : isUnderPointer();

    const MenuManager& manager = *KickStarter::menuManager();
    const bool isSelected = menu.selected_element.Get() == &element && menu.selected_slot == slot;
    // From here on the menu is drawn by the framework and the selection is its own.
    if (IsInGameplay(gameState))
    {
        if (!input || !input->CanKeyboardControlMenusDuringGameplay()) return isUnderPointer();
        // Keys during gameplay work on menus that could pause the game but are not set to. A menu
        // that does pause is handled by the Paused case below.
        return menu.CanPause() && !menu.pauseWhenEnabled && isSelected;
    }
    switch (gameState)
    {
    case GameState::Paused: return manager.keyboardControlWhenPaused ? isSelected : isUnderPointer();
    // Reached when the settings do not allow gameplay during conversations. Otherwise IsInGameplay
    // has caught this state above.
    case GameState::DialogOptions: return manager.keyboardControlWhenDialogOptions ? isSelected : isUnderPointer();
    // In a cutscene the pointer has no say for these menus: the slot must be selected, and the
    // menu must accept clicks in cutscenes.
    case GameState::Cutscene: return menu.CanClickInCutscenes() && isSelected;
    case GameState::Normal: break;
    }
    return false;
}

void PlayerMenus::OnMouseOverMenu(Menu* menu, MenuElement* element, int slot)
{
    const PlayerInput* input = KickStarter::playerInput();
    SceneSettings* sceneSettings = KickStarter::sceneSettings();
    if (!menu || !element || !input || !sceneSettings || menu->ignoreMouseClicks) return;
    if (menu->CanCurrentlyKeyboardControl(KickStarter::stateHandler()->gameState())) return; // selecting it sounds
    // While an interaction menu is open, other menus stay silent, even if the pointer crosses
    // them.
    if (interactionMenuIsOn && menu->appearType != AppearType::OnInteraction) return;

    const DragState dragState = input->GetDragState();
    // With an item in hand, just the elements that can take it make a sound. During other drags
    // nothing does.
    const bool takesItem = dragState == DragState::Inventory && CanElementBeDroppedOnto(*element);
    engine::AudioClip* sound = element->GetHoverSound(slot);
    if (sound && (dragState == DragState::None || takesItem)) sceneSettings->PlayDefaultSound(sound, false, false);
}

bool PlayerMenus::IsPointerOverEngineUI() const
{
    const PlayerInput* input = KickStarter::playerInput();
    if (!eventSystem || !input) return false;
    switch (KickStarter::settingsManager()->inputMethod)
    {
    case InputMethod::MouseAndKeyboard: return engine::EventSystem::IsPointerOver();
    // A controller moves a cursor that the event system does not know as a pointer, so what lies
    // at its position is looked up.
    case InputMethod::KeyboardOrController: return !engine::EventSystem::Raycast(input->GetMousePosition()).empty();
    case InputMethod::TouchScreen: break;
    }
    // Without a touch there is no pointer at all. Otherwise the first finger decides.
    return input->InputTouchCount() > 0 && engine::EventSystem::IsPointerOver(input->InputTouchFinger(0));
}

// --- Keys and controllers ---

void PlayerMenus::CheckForDirectNav()
{
    const StateHandler& state = *KickStarter::stateHandler();
    PlayerInput* input = KickStarter::playerInput();
    if (!input || !state.InputSystemIsEnabled()) return;

    // Comes first, so that a canvas can be given a selection before the menus are asked who
    // follows the keys.
    SelectByFirstKey();
    for (const MenuList& list : {customMenus, dupSpeechMenus, dupHotspotMenus, menus})
    {
        // The flag in found ends both loops: once a menu takes the keys, the inner condition fails
        // for the remaining lists too. Menus below it get no key input, so one push does not move
        // two selections.
        for (auto entry = list.rbegin(); entry != list.rend() && !found.canKeyboardControl; ++entry)
        {
            Menu* menu = *entry;
            if (!menu || !menu->IsEnabled()) continue;

            if (!IsCyclingInteractionMenu()) input->InputControlMenu(menu);
            found.canKeyboardControl = menu->IsOn() && menu->CanCurrentlyKeyboardControl(state.gameState());
        }
    }
}

// Lets keys get hold of a canvas on which nothing is selected yet. As soon as something is
// selected it does nothing, and the canvas moves the selection by itself.
void PlayerMenus::SelectByFirstKey()
{
    const MenuManager* manager = KickStarter::menuManager();
    const PlayerInput* input = KickStarter::playerInput();
    if (!eventSystem || !input || IsEventSystemSelectingObject()) return;

    const bool isPushing = input->InputGetAxisRaw(manager->horizontalInputAxis) != 0 ||
                           input->InputGetAxisRaw(manager->verticalInputAxis) != 0;
    if (!isPushing) return;

    const GameState gameState = KickStarter::stateHandler()->gameState();
    const MenuList all = AllMenus();
    const auto followsKeys = [&](const Menu* menu) {
        return menu->IsEngineUI() && menu->IsOn() &&
               (menu->IsBlocking() || menu->CanCurrentlyKeyboardControl(gameState));
    };
    // Searches from the end, so that the menu on top is taken when several follow the keys.
    const auto menu = std::find_if(all.rbegin(), all.rend(), followsKeys);
    if (menu == all.rend()) return;

    engine::SceneObject* object = (*menu)->GetObjectToSelect();
    // A menu that names no object to select falls back on its first one, so that the push is not
    // lost.
    SelectUIElement(object ? object : (*menu)->GetFirstObject());
}

/// What was selected on the canvas may be hidden now, and would hear no key.
void PlayerMenus::KeepSelection(const Menu& menu)
{
    const engine::SceneObject* selected = eventSystem ? eventSystem->GetSelected() : nullptr;
    const engine::Canvas* canvas = menu.RuntimeCanvas();
    // The canvas must be active while the selected object is not. If the whole canvas is hidden,
    // the selection is left as it is.
    const bool isHidden = selected && canvas && canvas->Owner().IsActive() && !selected->IsActive();
    if (isHidden && selected->IsChildOf(canvas->Owner())) SelectUIElement(menu.GetObjectToSelectNear(*selected));
}

// Moves the selection to the topmost menu that keys can control. The menu to ignore is usually one
// about to close, which would otherwise be found again.
void PlayerMenus::FindFirstSelectedElement(const Menu* menuToIgnore, bool ignoreIfAlreadySelectingMenu)
{
    if (!eventSystem) return;

    const GameState gameState = KickStarter::stateHandler()->gameState();
    const MenuList all = AllMenus();
    const auto canTakeIt = [&](const Menu* menu)
    {
        return menu != menuToIgnore && menu->CanCurrentlyKeyboardControl(gameState) && menu->IsClickable() &&
               menu->IsEnabled();
    };
    const auto menu = std::find_if(all.rbegin(), all.rend(), canTakeIt);
    if (menu == all.rend()) return;

    engine::SceneObject* object = (*menu)->GetObjectToSelect();
    const engine::SceneObject* selected = eventSystem->GetSelected();
    const engine::Canvas* canvas = (*menu)->RuntimeCanvas();
    const bool isSelectingMenu = selected && selected->IsActive() && canvas && selected->IsChildOf(canvas->Owner());
    // If the topmost menu has no object to select, no other menu is tried. With the flag set, a
    // selection that is active and already inside that menu is kept, so the player does not lose
    // the place.
    if (object && !(ignoreIfAlreadySelectingMenu && isSelectingMenu)) SelectUIElement(object);
}

void PlayerMenus::SelectUIElement(engine::SceneObject* object)
{
    // The selection is not in force when this returns. Passing null just clears what is selected.
    StartRoutine(SelectInNextFrame(object));
}

// The object is held by a Ref of the routine's own, as a plain pointer might be stale by the next
// frame.
engine::Routine PlayerMenus::SelectInNextFrame(engine::Ref<engine::SceneObject> object)
{
    if (eventSystem) eventSystem->SetSelected(nullptr);
    co_await engine::NextFrame();
    // Checked again after the wait, because the event system may have gone and the object may have
    // been destroyed or hidden in the meantime.
    if (eventSystem && object && object->IsActive()) eventSystem->SetSelected(object);
}

// Clears the selection if it lies on this menu's canvas and tells whether it did. A selection on
// another menu is left alone.
bool PlayerMenus::DeselectEventSystemMenu(const Menu* menu)
{
    const engine::SceneObject* selected = eventSystem ? eventSystem->GetSelected() : nullptr;
    const engine::Canvas* canvas = menu ? menu->RuntimeCanvas() : nullptr;
    if (!selected || !canvas || !selected->IsChildOf(canvas->Owner())) return false;

    eventSystem->SetSelected(nullptr);
    return true;
}

bool PlayerMenus::IsEventSystemSelectingObject(const engine::SceneObject* object) const
{
    // Null is never selected, even when the event system has no selection to compare with.
    return object && eventSystem && eventSystem->GetSelected() == object;
}

bool PlayerMenus::IsEventSystemSelectingObject() const
{
    return eventSystem && eventSystem->GetSelected();
}

// --- Typing ---

void PlayerMenus::SelectInputBox(MenuInput* input)
{
    // At most one box is selected at a time. The one before is told first, unless it is the same
    // box, which would otherwise be deselected by its own click.
    if (selectedInputBox && selectedInputBox.Get() != input) selectedInputBox->Deselect();
    selectedInputBox = input;
    if (!input) return;

    selectedInputBoxMenuName = input->ParentMenu() ? input->ParentMenu()->title : std::string();
    // Where no screen keyboard opens, this is false and TakeTextFromScreenKeyboard leaves the box
    // to other input.
    isTypingOnScreen = engine::input.screenKeyboard.Open(input->GetContents(), input->characterLimit,
                                                         input->inputType == Vel_InputType::NumbericOnly);
}

void PlayerMenus::TakeTextFromScreenKeyboard()
{
    const engine::ScreenKeyboard& keyboard = engine::input.screenKeyboard;
    if (!selectedInputBox || !isTypingOnScreen) return;

    // The label is set when the text differs, so an unchanged box is not touched each frame.
    if (selectedInputBox->GetContents() != keyboard.GetText()) selectedInputBox->SetLabel(keyboard.GetText());
    // Read after the text, so that what was typed in the closing frame is still taken over.
    isTypingOnScreen = keyboard.IsOpen(); // it may have closed with the last letter
}

void PlayerMenus::DeselectInputBox()
{
    if (!selectedInputBox) return;

    selectedInputBox->Deselect();
    // Cleared before the keyboard closes, so that TakeTextFromScreenKeyboard takes no more text
    // for this box.
    selectedInputBox = nullptr;
    engine::input.screenKeyboard.Close();
}

void PlayerMenus::DeselectInputBox(const MenuElement* element)
{
    // Other elements, and null, leave the typing undisturbed.
    if (element && selectedInputBox.Get() == element) DeselectInputBox();
}

} // namespace Vel
