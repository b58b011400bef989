/*
 * Turns the state of the mouse or finger into a selected hotspot and then into one interaction to
 * run. HandleInteractionMenu passes the state either to ContextSensitiveClick, which selects and
 * acts at once, or to ChooseHotspotThenInteractionClick, which may open a menu first.
 * HandleInteraction then picks a handler by the interaction method, and the handlers end in
 * ClickButton or in a walk to a marker. ClickButton stops what is under way, looks up the Button
 * and hands it to UseObject. These steps share the selected `hotspot`, which must be set before a
 * handler runs, since the handlers use it without a check.
 */
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "navigation/Marker.h"
#include "scripting/ActionListAsset.h"

namespace Vel
{

namespace
{

// Whether a hotspot is used when the press ends rather than when it begins. Without a touch screen
// the setting alone decides. On one, a selected item turns it off, so even with TouchUp the press
// itself counts while an item is in hand.
bool ActsOnRelease()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (settings.inputMethod != InputMethod::TouchScreen) return settings.clickUpHotspots;

    const bool holdsItem = KickStarter::runtimeInventory()->SelectedItem();
    return settings.touchScreenHotspotInput == TouchScreenHotspotInput::TouchUp && !holdsItem;
}

/// It means what it was put on until it lifts, although the view may move below it.
bool IsFingerResting(MouseState mouseState)
{
    const PlayerInput& input = *KickStarter::playerInput();
    const Press& press = input.GetPress();
    // HasClicked counts as well as the two states, so the hotspot is still kept when the press has
    // just turned into a click. A press that is no longer near the cursor is not resting, and the
    // selection follows the cursor again.
    const bool isPressed = mouseState == MouseState::HeldDown || mouseState == MouseState::LetGo || press.HasClicked();
    return ActsOnRelease() && isPressed && press.IsNear(input.GetInvertedMouse());
}

} // namespace

bool PlayerInteraction::IsFingerDeciding()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    const PlayerInput* input = KickStarter::playerInput();
    // As a static method this may find no component or no input, so both are tested before
    // anything is asked of them. The search under the cursor comes last and is skipped when a
    // cheaper test has failed.
    return interaction && input && KickStarter::stateHandler()->IsInGameplay() && ActsOnRelease() &&
           input->GetPress().IsUndecided() && interaction->IsMouseOverHotspot();
}

// --- From the cursor to a hotspot ---

void PlayerInteraction::HandleInteractionMenu(MouseState mouseState)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput& input = *KickStarter::playerInput();
    PlayerMenus& menus = *KickStarter::playerMenus();
    // Leaves before the menus are looked at, so with this method nothing below closes a menu or
    // drops the selection.
    if (settings.interactionMethod == Vel_InteractionMethod::CustomScript) return CustomScriptMethod();

    // Stands before the test for the scene, so that letting go over another menu or outside the
    // camera's picture closes the interaction menus too.
    if (mouseState == MouseState::LetGo && !menus.isMouseOverInteractionMenu && settings.ReleaseClickInteractions())
        menus.CloseInteractionMenus();

    const MainCamera* camera = KickStarter::mainCamera();
    // Without a MainCamera the point counts as inside the picture, but there has to be a
    // CameraMain to look through.
    const bool isOverScene = !menus.isMouseOverMenu && KickStarter::CameraMain() &&
                             !input.ActiveArrowsDisablingHotspots() &&
                             (!camera || camera->IsPointInCamera(input.GetMousePosition()));
    if (!isOverScene)
    {
        // The cursor must leave the hotspot to reach an icon, so the selection is kept while it is
        // over an interaction menu. With a valid item under the cursor that exception does not
        // hold, and the hotspot is let go.
        const bool isChoosing = menus.isMouseOverInteractionMenu &&
                                !InvInstance::IsValid(KickStarter::runtimeInventory()->hoverInstance.get());
        if (!isChoosing) DeselectHotspot();
        return;
    }

    // Going through cursors needs no menu even when the hotspot is chosen first, so that case
    // joins the direct path. On the menu path, IsInvokingDefaultInteraction has already run the
    // interaction when it returns true, and the click must not be handled again.
    const bool opensMenus = settings.ChoosesHotspotFirst() && !settings.GoesThroughCursors();
    if (!opensMenus) ContextSensitiveClick(mouseState);
    else if (!menus.isMouseOverInteractionMenu && !IsInvokingDefaultInteraction())
        ChooseHotspotThenInteractionClick(mouseState);
}

/// Scripts handle the clicks.
void PlayerInteraction::CustomScriptMethod()
{
    // When scripts do the detecting as well, the selection they made with SetActiveHotspot must
    // not be overwritten here.
    if (KickStarter::settingsManager()->hotspotDetection != HotspotDetection::CustomScript)
        SelectHotspot(CheckForHotspots());
}

bool PlayerInteraction::RequireTwoTaps() const
{
    // Dragging an item onto a hotspot is one gesture with no second tap, so a selected item that
    // is dragged needs just one.
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (KickStarter::runtimeInventory()->SelectedItem() && settings.InventoryDragDrop()) return false;

    return settings.inputMethod == InputMethod::TouchScreen &&
           settings.touchScreenHotspotInput == TouchScreenHotspotInput::TouchTwice;
}

bool PlayerInteraction::IsInvokingDefaultInteraction()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool choosesVerb = settings.ChoosesVerbFirst() || settings.ChoosesHotspotFirst();
    // The button is asked about only after a hotspot with a use interaction is known, so `hotspot`
    // is never used when it is none. The methods in which a click already has a fixed meaning are
    // left out.
    if (!hotspot || !hotspot->provideUseInteraction || !choosesVerb || !settings.allowDefaultinteractions) return false;
    if (!KickStarter::playerInput()->InputGetButtonDown("DefaultInteraction")) return false;

    // An ID of -1 makes ClickButton take the hotspot's first use button, whatever verb the cursor
    // shows.
    ClickButton(InteractionType::Use, -1, nullptr, hotspot);
    return true;
}

void PlayerInteraction::ContextSensitiveClick(MouseState mouseState)
{
    // Selects what is under the cursor and, if the state amounts to a click or a drop, acts on it
    // in the same call.
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (IsInvokingDefaultInteraction()) return;

    if (RequireTwoTaps())
    {
        if (IsClick(mouseState))
        {
            Hotspot* found = CheckForHotspots();
            // Compared before FollowCursor, which makes `hotspot` equal to `found`; afterwards the
            // first tap would pass for the second. Tapping A selects it and tapping A again uses
            // it, but tapping B in between selects B, and A needs two taps once more.
            const bool isSecondTap = found && found == hotspot;
            FollowCursor(found);
            if (isSecondTap) HandleInteraction(mouseState);
        }
        else if (mouseState == MouseState::RightClick) HandleInteraction(mouseState);
        return;
    }

    // While the finger rests, the selection stays as it was, even if another hotspot has come to
    // lie below it.
    if (!IsFingerResting(mouseState)) FollowCursor(CheckForHotspots());
    if (KickStarter::playerMenus()->isMouseOverMenu || !hotspot) return;

    const InvItem* item = KickStarter::runtimeInventory()->SelectedItem();
    // When the release counts, the press decides: HasClickedScene makes the state a SingleClick,
    // and otherwise a SingleClick or LetGo becomes Normal. Without the second step a hotspot would
    // be used when the button goes down, or at the end of a press that was no click.
    if (ActsOnRelease())
    {
        const bool isPlain = mouseState == MouseState::SingleClick || mouseState == MouseState::LetGo;
        if (KickStarter::playerInput()->GetPress().HasClickedScene()) mouseState = MouseState::SingleClick;
        else if (isPlain) mouseState = MouseState::Normal;
    }

    // A double click is demanded only where the click runs an interaction straight away. With a
    // chosen verb, a single click is enough even if the hotspot has IsRequiredToUse.
    const bool isUsedDirectly =
        settings.IsContextSensitive() || (settings.ChoosesHotspotFirst() && hotspot->IsSingleInteraction());
    const bool requiresDouble =
        hotspot->doubleClickingHotspot == DoubleClickingHotspot::IsRequiredToUse && isUsedDirectly;
    const bool isClick = mouseState == MouseState::RightClick || mouseState == MouseState::DoubleClick ||
                         (mouseState == MouseState::SingleClick && !requiresDouble);
    // A drop gets through although its state is no click; the handlers recognise it again with
    // IsDroppedHere.
    if (!isClick && !IsDroppingInventory()) return;

    const bool goesThroughCursors = settings.GoesThroughCursors();
    // An item that is not part of the cycle was chosen by the player and goes to the handler of
    // the method. Otherwise the interaction at the current index is run, and a right click does
    // nothing.
    if (!goesThroughCursors || (item && !settings.cycleInventoryCursors)) HandleInteraction(mouseState);
    else if (mouseState != MouseState::RightClick) ClickHotspotToInteract(hotspot);
}

void PlayerInteraction::FollowCursor(Hotspot* found)
{
    // Stops here when nothing has changed, since restoring the interaction again would undo the
    // steps the player has made through the list on this hotspot.
    if (found == hotspot) return;

    SelectHotspot(found);
    if (hotspot && KickStarter::settingsManager()->GoesThroughCursors()) hotspot->RestoreInteraction();
}

void PlayerInteraction::ChooseHotspotThenInteractionClick(MouseState mouseState)
{
    // Selects the hotspot first, then decides whether this click or hover opens its menu, runs
    // something or does neither. Hotspots with a single interaction need no choice and go to
    // ContextSensitiveClick.
    const SettingsManager& settings = *KickStarter::settingsManager();
    PlayerMenus& menus = *KickStarter::playerMenus();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool isClick = IsClick(mouseState);
    const bool isTap = RequireTwoTaps();
    if (isTap && !isClick) return;

    Hotspot* found = IsFingerResting(mouseState) ? hotspot.Get() : CheckForHotspots();
    if (!found) return DeselectHotspot();
    if (found->IsSingleInteraction()) return ContextSensitiveClick(mouseState);

    const bool isNew = found != hotspot;
    if (isNew)
    {
        // Remembered before DeselectHotspot empties the field. The menus of the old hotspot are
        // dealt with before SelectHotspot sets the new one.
        const bool hadHotspot = hotspot;
        DeselectHotspot();
        if (hadHotspot) menus.DisableHotspotMenus();

        const bool closesMenus = settings.cancelInteractions != CancelInteractions::ViaScriptOnly &&
                                 (isClick || !settings.CanClickOffInteractionMenu());
        if (closesMenus && (hadHotspot || settings.inputMethod == InputMethod::TouchScreen))
            menus.CloseInteractionMenus();
        SelectHotspot(found);
    }

    const bool isHovering = InvInstance::IsValid(inventory.hoverInstance.get());
    const bool hasItem = inventory.SelectedItem();
    const bool isDropping = IsDroppingInventory();
    // Hovering opens the menu only in the call that selects the hotspot, because `isNew` is false
    // from then on. A menu that has been closed is therefore not opened again while the cursor
    // stays.
    const bool opensOnHover = settings.MouseOverForInteractionMenu() && !isHovering && !hasItem && isNew && !isDropping;
    if (!isClick && !opensOnHover && !(settings.InventoryDragDrop() && isDropping))
    {
        if (mouseState == MouseState::RightClick && hotspot) hotspot->Deselect();
        return;
    }

    const SelectInteractions method = settings.SelectInteractionMethod();
    // The menu came up when the cursor reached the hotspot and waits for a click on an icon, so a
    // click on the hotspot itself has nothing to add.
    const bool isOpenAlready = isClick && !isHovering && settings.MouseOverForInteractionMenu() && !hasItem &&
                               method == SelectInteractions::ClickingMenu &&
                               settings.cancelInteractions != CancelInteractions::ClickOffMenu;
    if (isOpenAlready) return;

    if (hasItem)
    {
        // With two taps, the first one on a new hotspot selects it and leaves the item unused; the
        // second gets to HandleInteraction.
        const bool onlySelects = isTap && isNew && !settings.InventoryDragDrop();
        if (!onlySelects) HandleInteraction(mouseState);
        return;
    }

    if (settings.playerFacesHotspots && settings.onlyFaceHotspotOnSelect && found->playerTurnsHead) TurnHeadToHotspot();
    // Here the menu only shows the choice and the click on the hotspot confirms it. This has to
    // come before the menus are enabled below, or the click would open the menu instead of running
    // the interaction.
    if (menus.interactionMenuIsOn && method == SelectInteractions::CyclingMenuAndClickingHotspot && isClick)
        return ClickHotspotToInteract(found);
    if (isTap && isNew) return;

    const SeeInteractions opensBy = settings.SeeInteractions();
    if (opensBy == SeeInteractions::ViaScriptOnly) return;
    menus.EnableInteractionMenus(found);
    // Only a menu opened by a click interrupts the player. One that appears on hovering must not,
    // or moving the cursor across a hotspot would stop a walk and put the item away.
    if (opensBy != SeeInteractions::ClickOnHotspot) return;

    if (settings.stopPlayerOnClickHotspot && KickStarter::player()) StopMovingToHotspot();
    StopInteraction();
    inventory.SetNull();
}

// --- From a click to one of the hotspot's interactions ---

void PlayerInteraction::HandleInteraction(MouseState mouseState)
{
    // The one check on which the three handlers rely; each of them uses `hotspot` directly.
    if (!hotspot) return;

    switch (KickStarter::settingsManager()->interactionMethod)
    {
    case Vel_InteractionMethod::ContextSensitive: return HandleContextSensitive(mouseState);
    case Vel_InteractionMethod::ChooseInteractionThenHotspot: return HandleChosenVerb(mouseState);
    case Vel_InteractionMethod::ChooseHotspotThenInteraction: return HandleChosenHotspot(mouseState);
    case Vel_InteractionMethod::CustomScript: return;
    }
}

void PlayerInteraction::UseSelectedItem()
{
    // Names no hotspot, so ClickButton takes the selected one. It reads the selected instance,
    // which is why callers that empty the selection do so after this call.
    ClickButton(InteractionType::Inventory, -1, KickStarter::runtimeInventory()->selectedInstance);
}

/// Whether the player lets go of an item that was dragged here.
bool PlayerInteraction::IsDroppedHere() const
{
    return KickStarter::settingsManager()->InventoryDragDrop() && IsDroppingInventory();
}

void PlayerInteraction::HandleContextSensitive(MouseState mouseState)
{
    const CursorManager& cursorManager = *KickStarter::cursorManager();
    // In this mode the right click changes between using and examining, so it cannot examine by
    // itself, and the left click does whichever is set.
    const bool switchesModes = cursorManager.lookUseCursorAction == LookUseCursorAction::RightClickCyclesModes;
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool hasItem = inventory.SelectedItem();

    switch (mouseState)
    {
    case MouseState::SingleClick:
    case MouseState::DoubleClick:
    {
        if (hasItem) return UseSelectedItem();

        const PlayerCursor* cursor = KickStarter::playerCursor();
        const bool isExamining = switchesModes && cursor && cursor->ContextCycleExamine();
        // A hotspot without a look interaction falls through to its use even while examining. If
        // it has no use either, the click ends at the next test, without a walk.
        if (isExamining && hotspot->HasContextLook()) return ClickButton(InteractionType::Examine, -1);
        if (hotspot->HasContextUse()) return ClickButton(InteractionType::Use, -1);
        if (switchesModes) return;

        // Reached only if there is nothing to use: the left click then examines if the setting
        // allows it, and otherwise walks to the marker if there is one.
        if (hotspot->HasContextLook() && cursorManager.leftClickExamine) ClickButton(InteractionType::Examine, -1);
        else if (hotspot->walkToMarker) ClickHotspotToWalk(hotspot->walkToMarker);
        return;
    }
    case MouseState::RightClick:
        if (!hasItem && !switchesModes && hotspot->HasContextLook()) ClickButton(InteractionType::Examine, -1);
        return;

    case MouseState::Normal:
    case MouseState::HeldDown:
    case MouseState::LetGo:
        // In these states there is no click, but a dragged item may have been let go here. It is
        // used first and deselected afterwards, so that the interaction still receives it.
        if (!IsDroppedHere()) return;
        UseSelectedItem();
        inventory.SetNull();
    }
}

void PlayerInteraction::HandleChosenVerb(MouseState mouseState)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const CursorManager& cursorManager = *KickStarter::cursorManager();
    const InvItem* item = KickStarter::runtimeInventory()->SelectedItem();
    PlayerCursor* cursor = KickStarter::playerCursor();
    if (!IsClick(mouseState))
    {
        if (IsDroppedHere()) UseSelectedItem();
        return;
    }
    if (!cursor) return;

    if (item)
    {
        // An item may stay selected while the cursor shows a verb, and then the click is not for
        // the item.
        if (cursor->GetSelectedCursor() != PlayerCursor::selectedItem) return;

        const bool deselects = hotspot->HasInventoryInteraction(item) ? settings.inventoryDisableDefined
                                                                      : settings.inventoryDisableUnhandled;
        // Held in a pointer of its own before the cursor is reset, so the click keeps the item
        // whatever the reset does to the selection. Whether it resets depends on the hotspot: one
        // setting is for items it has an interaction for, the other for the rest.
        const std::shared_ptr<InvInstance> invInstance = KickStarter::runtimeInventory()->selectedInstance;
        if (settings.InventoryDragDrop() || deselects) cursor->ResetSelectedCursor();
        return ClickButton(InteractionType::Inventory, -1, invInstance);
    }
    if (!hotspot->provideUseInteraction) return;
    if (hotspot->IsSingleInteraction()) return ClickButton(InteractionType::Use, -1);
    // From here a walk is preferred in walk mode, then the chosen verb, where 0 is a valid ID.
    // With a negative ID the click walks to the marker, provided the walk cursor is allowed.
    if (cursor->IsInWalkMode() && hotspot->walkToMarker) return ClickHotspotToWalk(hotspot->walkToMarker);

    const int verb = cursor->GetSelectedCursorID();
    if (verb >= 0) ClickButton(InteractionType::Use, verb, nullptr, hotspot);
    else if (cursorManager.allowWalkCursor && hotspot->walkToMarker) ClickHotspotToWalk(hotspot->walkToMarker);
}

void PlayerInteraction::HandleChosenHotspot(MouseState mouseState)
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Without an item, a hotspot with several interactions does nothing here; its choice is made
    // in the menu.
    if (!inventory.SelectedItem())
    {
        if (hotspot->IsSingleInteraction()) ClickButton(InteractionType::Use, -1);
        return;
    }
    if (!KickStarter::settingsManager()->CanSelectItems(false)) return;

    if (IsClick(mouseState)) return UseSelectedItem();
    if (!IsDroppedHere()) return;
    UseSelectedItem();
    inventory.SetNull();
}

// --- Running an interaction ---

void PlayerInteraction::UseHotspot(Hotspot* newHotspot, int selectedCursorID)
{
    ClickButton(InteractionType::Use, selectedCursorID, nullptr, newHotspot);
}

void PlayerInteraction::UseHotspot(Hotspot* newHotspot, Button* newButton)
{
    // The button is given, so this goes round ClickButton and its lookup. It sets `button` and
    // raises the event itself, as ClickButton does before it calls UseObject.
    if (!newHotspot || !newButton) return;

    SelectHotspot(newHotspot);
    button = newButton;
    EventManager::Call_OnInteractHotspot(newHotspot, newButton);
    UseObject(nullptr, newButton);
}

void PlayerInteraction::ExamineHotspot(Hotspot* newHotspot)
{
    ClickButton(InteractionType::Examine, -1, nullptr, newHotspot);
}

void PlayerInteraction::UseInventoryOnHotspot(Hotspot* newHotspot, std::shared_ptr<InvInstance> invInstance,
                                              bool requireCarry)
{
    if (!InvInstance::IsValid(invInstance.get())) return;

    // `requireCarry` matters only with the CustomScript method; with the others the item is used
    // without asking whether the player carries it.
    const bool isScripted = KickStarter::settingsManager()->interactionMethod == Vel_InteractionMethod::CustomScript;
    if (isScripted && requireCarry && !KickStarter::runtimeInventory()->IsCarryingItem(invInstance.get()))
    {
        VelDebug::Log("Cannot use item " + invInstance->invItem->label + " as the player is not carrying it.");
        return;
    }
    ClickButton(InteractionType::Inventory, -1, std::move(invInstance), newHotspot);
}

void PlayerInteraction::ClickHotspotToInteract(Hotspot* newHotspot)
{
    // The parameter serves only to find an item ID. ClickButton is given no hotspot and takes the
    // selected one, so callers pass the hotspot that is selected. For an item, a new instance is
    // made from the ID, not taken from the inventory.
    const int itemID = newHotspot ? newHotspot->GetActiveInvButtonID() : -1;
    if (itemID == -1) ClickButton(InteractionType::Use, GetActiveUseButtonIconID());
    else ClickButton(InteractionType::Inventory, -1, std::make_shared<InvInstance>(itemID, 1));
}

void PlayerInteraction::ClickHotspotToWalk(const Marker* marker)
{
    // Nothing has been stopped or consumed yet at this point, so without a marker, or with walking
    // to markers switched off, the click remains for others.
    if (!marker || !KickStarter::settingsManager()->walkToHotspotMarkers) return;

    StopInteraction();
    ConsumeClick();
    TurnHeadBack();
    if (Player* player = KickStarter::player()) player->MoveAlongPoints(HotspotUse::FindWay(marker->Position()), false);
}

void PlayerInteraction::ConsumeClick()
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input) return;

    input->ResetMouseClick();
    input->ResetClick();
}

void PlayerInteraction::ClickButton(InteractionType interactionType, int selectedCursorID,
                                    std::shared_ptr<InvInstance> selectedInvInstance, Hotspot* clickedHotspot)
{
    // Holds for calls from scripts too: while the flag is set, neither the running interaction nor
    // the selection is touched.
    if (ignoreInputThisFrame) return;

    // Cleared by hand along with the routines, since a stopped routine goes no further and could
    // not do it.
    inPreInteractionCutscene = false;
    StopAllRoutines();
    lastClickedCursorID = selectedCursorID;

    if (clickedHotspot) SelectHotspot(clickedHotspot);
    if (!hotspot)
    {
        hotspotMovingTo = nullptr;
        VelDebug::LogWarning("Cannot process Hotspot interaction, because no Hotspot was set!");
        return;
    }
    // May change the index and the selected item before the button is looked up. This click is not
    // affected, as its verb and item came in as arguments.
    GoOnAfterInteraction();
    ConsumeClick();

    button = nullptr;
    Button* chosen = nullptr;
    switch (interactionType)
    {
    case InteractionType::Use:
        chosen = selectedCursorID == -1 ? hotspot->GetFirstUseButton() : FindUseButton(selectedCursorID);
        // Nothing fits the verb, so the general script for it runs instead of a Button. With -1 or
        // without unhandled icons the code goes on with no button, and UseObject gets none.
        if (!chosen && selectedCursorID != -1 && KickStarter::cursorManager()->AllowUnhandledIcons())
        {
            GiveUpClick(); // first, since the script may run another interaction
            RunUnhandledVerb(selectedCursorID, hotspot);
            return KickStarter::runtimeInventory()->SetNull();
        }
        break;
    case InteractionType::Examine: chosen = hotspot->lookButton.get(); break;
    case InteractionType::Inventory: chosen = FindInventoryButton(selectedInvInstance.get()); break;
    }
    // The lookups by verb and by item skip disabled buttons, so for an item only the unhandled one
    // can be disabled here. The item then goes on without a button, whereas a use or a look is
    // given up.
    if (chosen && chosen->isDisabled)
    {
        if (interactionType != InteractionType::Inventory) return GiveUpClick();
        chosen = nullptr;
    }

    button = chosen;
    // Listeners hear of the click before the player sets out, and the button they receive may be
    // none.
    EventManager::Call_OnInteractHotspot(hotspot, chosen);
    UseObject(std::move(selectedInvInstance), chosen);
}

/// The player goes on to the next interaction, or begins anew.
void PlayerInteraction::GoOnAfterInteraction()
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (settings.IsSetToGoThroughCursors())
    {
        // Either one step on, say from the first interaction to the second, or back to the first
        // enabled one.
        if (settings.autoCycleWhenInteract) OffsetInteraction(true);
        else ResetInteractionIndex();
    }

    PlayerCursor* cursor = KickStarter::playerCursor();
    const bool choosesVerb = settings.ChoosesVerbFirst();
    if (choosesVerb && settings.autoCycleWhenInteract && cursor) cursor->ResetSelectedCursor();
}

/// The player may still be on the way to another hotspot, whose interaction has ended.
void PlayerInteraction::GiveUpClick()
{
    // ClickButton has already stopped the routine, so this must be emptied, or the player would
    // still seem to be on the way.
    hotspotMovingTo = nullptr;
    TurnHeadBack();
}

Button* PlayerInteraction::FindUseButton(int iconID) const
{
    // The first enabled button with this icon wins, so of two with the same icon the earlier is
    // taken.
    for (const auto& candidate : hotspot->useButtons)
    {
        if (candidate && candidate->iconID == iconID && !candidate->isDisabled) return candidate.get();
    }

    Button* unhandled = hotspot->unhandledUseButton.get();
    const bool isOffered = hotspot->provideUnhandledUseInteraction && unhandled && !unhandled->isDisabled;
    if (!isOffered || !KickStarter::cursorManager()->AllowUnhandledIcons()) return nullptr;

    // One button serves for every verb without its own, so it is marked with the verb asked for.
    // With buttons for 0 and 2, verb 4 returns this button with 4 in it, until the next such
    // search overwrites it.
    unhandled->iconID = iconID;
    return unhandled;
}

Button* PlayerInteraction::FindInventoryButton(const InvInstance* invInstance) const
{
    if (!InvInstance::IsValid(invInstance)) return nullptr;

    const bool canGive = KickStarter::settingsManager()->CanGiveItems();
    bool hasOtherMode = false;
    for (const auto& candidate : hotspot->invButtons)
    {
        // Where items can be given, the mode has to match as well: a button for using a key is
        // passed over when the key is being given. That is remembered for the warning, and the
        // search goes on, since a later button may have the right mode.
        if (!candidate || candidate->invID != invInstance->itemID || candidate->isDisabled) continue;
        if (!canGive || candidate->selectItemMode == invInstance->SelectItemMode()) return candidate.get();
        hasOtherMode = true;
    }
    if (hasOtherMode)
    {
        VelDebug::LogWarning("Can't run Hotspot " + hotspot->GetName() +
                                 "'s Inventory interaction because the Item "
                                 "Selection Mode does not match.",
                             hotspot);
    }
    // May be none, and ClickButton then passes no button on.
    return hotspot->provideUnhandledInvInteraction ? hotspot->unhandledInvButton.get() : nullptr;
}

void PlayerInteraction::RunUnhandledVerb(int iconID, Hotspot* unhandledHotspot)
{
    // The hotspot comes as an argument, since GiveUpClick has run by now and the script may select
    // another.
    const CursorManager& cursorManager = *KickStarter::cursorManager();
    RunUnhandledHotspotInteraction(cursorManager.GetUnhandledInteraction(iconID), unhandledHotspot,
                                   cursorManager.passUnhandledHotspotAsParameter);
}

} // namespace Vel
