/*
 * Carries out a click on a hotspot. `UseObject` turns the click into a `HotspotUse`, and
 * `BeginUse`, where loaded games enter too, prepares the player and starts `UseObjectCo`. That
 * routine waits for the approach, then runs the button's script or the answer to an unhandled
 * item. `hotspotMovingTo` is set while the player walks to a hotspot; double clicks, path changes
 * and cancelling depend on it. A new click or `StopInteraction` ends the routine under way.
 */
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"

namespace Vel
{

// --- Before the way there ---

void PlayerInteraction::UseObject(std::shared_ptr<InvInstance> selectedInvInstance, Button* chosen)
{
    StopAllRoutines();
    if (!hotspot) return StopInteraction();

    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();

    // A double click counts only if the player is already on the way to this same hotspot, so this
    // is read before `hotspotMovingTo` is cleared below.
    const bool isDoubleClick = hotspotMovingTo && hotspotMovingTo == hotspot && input && input->LastClickWasDouble();
    if (isDoubleClick) EventManager::Call_OnDoubleClickHotspot(hotspot, chosen);
    // A handler of the event may have deselected the hotspot, so it is tested again.
    if (!hotspot) return StopInteraction();

    // Deselecting the hotspot below forgets it.
    HotspotUse use(hotspot, chosen, std::move(selectedInvInstance));
    const bool isUsedDirectly = hotspot->oneClick || settings.IsContextSensitive();
    if (isDoubleClick && isUsedDirectly && settings.interactionMethod != Vel_InteractionMethod::CustomScript)
    {
        use.doRun = hotspot->doubleClickingHotspot == DoubleClickingHotspot::MakesPlayerRun;
        use.doSnap = hotspot->doubleClickingHotspot == DoubleClickingHotspot::TriggersInteractionInstantly;
    }

    hotspotMovingTo = nullptr;
    BeginUse(std::move(use));
}

void PlayerInteraction::BeginUse(HotspotUse use)
{
    const Button* chosen = use.button;
    Player* player = KickStarter::player();
    if (player)
    {
        // The player's lock overrules what a double click or a saved game asked for.
        if (player->runningLocked == PlayerMoveLock::AlwaysWalk) use.doRun = false;
        if (player->runningLocked == PlayerMoveLock::AlwaysRun) use.doRun = true;
    }
    if (player && chosen)
    {
        switch (chosen->playerAction)
        {
        case PlayerAction::DoNothing:
            if (chosen->stopPlayer) player->EndPath();
            break;
        case PlayerAction::TurnToFace:
            player->EndPath();
            inPreInteractionCutscene = true;
            break;
        case PlayerAction::WalkTo:
        case PlayerAction::WalkToMarker:
            if (player->AllDirectionsLocked()) break;
            inPreInteractionCutscene = chosen->isBlocking;
            hotspotMovingTo = use.hotspot;
            movingToHotspotLabel = chosen->GetFullLabel(use.hotspot, use.item.get(), Options::GetLanguage());
        }
    }

    // The hotspot stays selected during a walk that doesn't block, and when there is a player but
    // no button. A blocking action, `DoNothing` or a missing player deselects it at once.
    const bool staysSelected =
        player && !inPreInteractionCutscene && !(chosen && chosen->playerAction == PlayerAction::DoNothing);
    if (!staysSelected) DeselectHotspot();
    // The routine shares ownership of the use, while `currentUse` only observes it for saving. It
    // is set before the start because the routine clears it, without any wait if there is no
    // player.
    const auto begun = std::make_shared<HotspotUse>(std::move(use));
    currentUse = begun;
    StartRoutine(UseObjectCo(begun));
}

// --- The way ---

engine::Routine PlayerInteraction::UseObjectCo(std::shared_ptr<HotspotUse> use)
{
    if (Player* player = KickStarter::player())
    {
        const bool isApproaching = use->HasApproach();
        if (isApproaching)
        {
            co_await use->Approach();
            if (use->IsGone())
            {
                StopInteraction();
                co_return;
            }
            EventManager::Call_OnHotspotReach(hotspotMovingTo, use->button);
        }
        else if (PlayerMovement::IsLedDirectly(KickStarter::settingsManager()->movementMethod))
            player->charState = CharState::Decelerate;
        else player->StartDecelerating();

        // Fetched again, because the wait or a handler of the event may have changed the player.
        player = KickStarter::player();
        // The path is left alone in one case: a button without `stopPlayer` that needed no
        // approach.
        if (player && (!use->button || isApproaching || use->button->stopPlayer))
            player->EndPath(nullptr, !isApproaching);
        hotspotMovingTo = nullptr;
    }

    currentUse.reset(); // so that a game that the script saves doesn't begin it once more
    DeselectHotspot();
    inPreInteractionCutscene = false;
    TurnHeadBack();
    PlayerMenus& menus = *KickStarter::playerMenus();
    const bool closesMenus = KickStarter::settingsManager()->alwaysCloseInteractionMenus;
    if (closesMenus) menus.SetInteractionMenus(false);

    if (use->IsGone())
    {
        StopInteraction();
        co_return;
    }
    if (use->button) RunButton(*use);
    else RunUnhandledItem(use->hotspot, use->item.get());

    // The script may have begun another use, whose button must not be lost, so only this use's own
    // is cleared.
    if (button == use->button) button = nullptr;
    const StateHandler* state = KickStarter::stateHandler();
    if (state->IsInGameplay() && state->CanInteract())
    {
        // The cursor may be over something else by now. The click has had its effect.
        IgnoreInputThisFrame();
        UpdateInteraction();
    }
    else if (!closesMenus) menus.SetInteractionMenus(false);
}

// While the player walks to a hotspot, a recalculated path leads to the button's destination,
// worked out afresh in case it has moved. Without a destination, the target stays as given.
void PlayerInteraction::OnCharacterRecalculatePathfind(Char* character, engine::Vector3& targetPosition)
{
    if (!character || !character->IsActivePlayer() || !hotspotMovingTo || !button) return;

    const auto destination = HotspotUse(hotspotMovingTo, button).GetDestination();
    if (destination) targetPosition = *destination;
}

// --- Giving it up ---

void PlayerInteraction::StopInteraction()
{
    button = nullptr;
    inPreInteractionCutscene = false;
    // Ends the routine but not the player's path, which a caller has to end itself if it wants to.
    StopAllRoutines();
    hotspotMovingTo = nullptr;
}

void PlayerInteraction::StopMovingToHotspot()
{
    if (Player* player = KickStarter::player()) player->EndPath();
    TurnHeadBack();
    // Has to come before `StopInteraction`, which clears the hotspot that the event reports.
    EventManager::Call_OnHotspotStopMovingTo(hotspotMovingTo);
    StopInteraction();
}

// With `inventoryInteractionsHaltPlayer`, the player's path ends in either case. Without it, a
// walk to a hotspot loses only its interaction: the path isn't ended and no event reports it.
void PlayerInteraction::OnUseInventory()
{
    const bool haltsPlayer = KickStarter::settingsManager()->inventoryInteractionsHaltPlayer;
    if (!hotspotMovingTo)
    {
        Player* player = KickStarter::player();
        if (haltsPlayer && player) player->EndPath();
    }
    else if (haltsPlayer) StopMovingToHotspot();
    else StopInteraction();
}

// --- The script ---

void PlayerInteraction::RunButton(const HotspotUse& use)
{
    if (use.RunScript()) return;

    // When `RunScript` reports false, only a button of the kind `UnhandledUse` has a fallback. It
    // depends on the cursor clicked last, which is why saved games keep that ID.
    const bool isVerb = use.hotspot->GetButtonInteractionType(use.button) == HotspotInteractionType::UnhandledUse;
    if (isVerb && KickStarter::cursorManager()->AllowUnhandledIcons())
        RunUnhandledVerb(lastClickedCursorID, use.hotspot);
}

// The item's own list comes before the general one, each chosen by giving or using. With neither,
// or without a valid item, only deselecting is left: drag and drop always does it, otherwise
// `inventoryDisableLeft` decides without an item and `inventoryDisableUnhandled` with one.
void PlayerInteraction::RunUnhandledItem(Hotspot* target, const InvInstance* item)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const InventoryManager& manager = *KickStarter::inventoryManager();
    bool deselects = settings.inventoryDisableLeft;
    if (InvInstance::IsValid(item))
    {
        const bool isGiven = item->SelectItemMode() == SelectItemMode::Give;
        ActionListAsset* own = isGiven ? item->invItem->unhandledGiveActionList : item->invItem->unhandledActionList;
        ActionListAsset* general = isGiven ? manager.unhandledGive : manager.unhandledHotspot;
        if (own || general)
            return RunUnhandledHotspotInteraction(own ? own : general, target, manager.passUnhandledHotspotAsParameter);
        deselects = settings.inventoryDisableUnhandled;
    }
    if (settings.InventoryDragDrop() || (settings.CanSelectItems(false) && deselects))
        KickStarter::runtimeInventory()->SetNull();
}

void PlayerInteraction::RunUnhandledHotspotInteraction(ActionListAsset* actionListAsset, Hotspot* newHotspot,
                                                       bool passHotspot)
{
    // Deselecting comes first, so that an item which the list selects stays selected.
    if (KickStarter::settingsManager()->inventoryDisableUnhandled) KickStarter::runtimeInventory()->SetNull();

    if (passHotspot && newHotspot) AdvGame::RunActionListAsset(actionListAsset, &newHotspot->Owner());
    else AdvGame::RunActionListAsset(actionListAsset);
}

} // namespace Vel
