#include "characters/Player.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "navigation/Marker.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"
#include "persistence/Options.h"
#include "persistence/Serializer.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Interaction.h"
#include "scripting/Variables.h"

namespace Vel
{

// --- Before the way there ---

void PlayerInteraction::UseObject(std::shared_ptr<InvInstance> selectedInvInstance, Button* chosen)
{
    StopAllRoutines();
    if (!hotspot) return StopInteraction();

    const SettingsManager& settings = *KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    EventManager* events = KickStarter::eventManager();

    bool doRun = false;
    bool doSnap = false;
    if (hotspotMovingTo && hotspotMovingTo == hotspot && input && input->LastClickWasDouble())
    {
        if (events) events->Call_OnDoubleClickHotspot(hotspot, chosen);
        if (!hotspot) return StopInteraction();

        const bool isUsedDirectly =
            hotspot->oneClick || settings.interactionMethod == Vel_InteractionMethod::ContextSensitive;
        if (isUsedDirectly && settings.interactionMethod != Vel_InteractionMethod::CustomScript)
        {
            doRun = hotspot->doubleClickingHotspot == DoubleClickingHotspot::MakesPlayerRun;
            doSnap = hotspot->doubleClickingHotspot == DoubleClickingHotspot::TriggersInteractionInstantly;
        }
    }

    // Deselecting it below forgets it.
    Hotspot* target = hotspot;
    hotspotMovingTo = nullptr;
    Player* player = KickStarter::player();
    if (player)
    {
        if (player->runningLocked == PlayerMoveLock::AlwaysWalk) doRun = false;
        if (player->runningLocked == PlayerMoveLock::AlwaysRun) doRun = true;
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
            hotspotMovingTo = target;
            movingToHotspotLabel = chosen->GetFullLabel(target, selectedInvInstance.get(), Options::GetLanguage());
        }
    }

    const bool staysSelected =
        player && !inPreInteractionCutscene && !(chosen && chosen->playerAction == PlayerAction::DoNothing);
    if (!staysSelected) DeselectHotspot();
    StartRoutine(UseObjectCo(target, chosen, doRun, doSnap, std::move(selectedInvInstance)));
}

// --- The way ---

namespace
{

bool IsMovedDirectly()
{
    const MovementMethod method = KickStarter::settingsManager()->movementMethod;
    return method == MovementMethod::Direct || method == MovementMethod::FirstPerson || method == MovementMethod::Drag;
}

} // namespace

engine::Routine PlayerInteraction::UseObjectCo(Target target, Slot chosen, bool doRun, bool doSnap,
                                               std::shared_ptr<InvInstance> item)
{
    const bool hasSlot = chosen;
    const auto isGone = [&] { return !target || (hasSlot && !chosen); };

    if (Player* player = KickStarter::player())
    {
        const bool isApproaching = chosen && chosen->playerAction != PlayerAction::DoNothing;
        if (isApproaching)
        {
            co_await Approach(target, chosen, doRun, doSnap);
            if (isGone())
            {
                StopInteraction();
                co_return;
            }
            if (EventManager* events = KickStarter::eventManager())
                events->Call_OnHotspotReach(hotspotMovingTo, chosen);
        }
        else if (IsMovedDirectly()) player->charState = CharState::Decelerate;
        else player->StartDecelerating();

        player = KickStarter::player();
        if (player && (!chosen || isApproaching || chosen->stopPlayer)) player->EndPath(nullptr, !isApproaching);
        hotspotMovingTo = nullptr;
    }

    DeselectHotspot();
    inPreInteractionCutscene = false;
    TurnHeadBack();
    PlayerMenus& menus = *KickStarter::playerMenus();
    const bool closesMenus = KickStarter::settingsManager()->alwaysCloseInteractionMenus;
    if (closesMenus) menus.SetInteractionMenus(false);

    if (isGone())
    {
        StopInteraction();
        co_return;
    }
    if (chosen) RunButton(target, *chosen, item.get());
    else RunUnhandledItem(target, item.get());

    if (button == chosen) button = nullptr;
    if (KickStarter::stateHandler()->IsInGameplay())
    {
        // The cursor may be over something else by now. The click has had its effect.
        IgnoreInputThisFrame();
        UpdateInteraction();
    }
    else if (!closesMenus) menus.SetInteractionMenus(false);
}

namespace
{

/// Across the ground, from the player.
engine::Vector3 GetLookVector(const engine::Vector3& target)
{
    const engine::Vector3 position = KickStarter::player()->GetTransform().GetPosition();
    if (!SceneSettings::ActInScreenSpace()) return {target.x - position.x, 0, target.z - position.z};

    const engine::Vector2 direction = AdvGame::GetScreenDirection(position, target);
    return {direction.x, 0, direction.y};
}

float GetDistance(const engine::Vector3& target)
{
    const engine::Vector3 way = target - KickStarter::player()->GetTransform().GetPosition();
    return SceneSettings::IsEngine2D() ? engine::Vector2(way).Length() : way.Length();
}

engine::Vector3 GetDestination(const Paths& path)
{
    return path.nodes.empty() ? path.GetTransform().GetPosition() : path.nodes.back();
}

/// Where the player walks to when the hotspot has no marker.
engine::Vector3 GetNearestPoint(const Hotspot& target)
{
    const engine::Vector3 position = target.GetTransform().GetPosition();
    if (!target.Collider() || SceneSettings::IsEngine2D()) return position;

    const engine::Vector2 nearest =
        target.Collider()->ClosestPoint(engine::Vector2(KickStarter::player()->GetTransform().GetPosition()));
    return {nearest.x, nearest.y, position.z};
}

engine::Vector3 GetWalkTarget(const Hotspot& target)
{
    return target.walkToMarker ? target.walkToMarker->Position() : GetNearestPoint(target);
}

engine::Vector3 PlaceOnGround(const engine::Vector3& target)
{
    return SceneSettings::ActInScreenSpace() ? AdvGame::GetScreenNavMesh(target) : target;
}

} // namespace

/// Straight there, when the scene has no way of finding paths.
std::vector<engine::Vector3> PlayerInteraction::FindWay(const engine::Vector3& target)
{
    const Player* player = KickStarter::player();
    const NavigationManager* navigation = KickStarter::navigationManager();
    if (!navigation || !navigation->navigationEngine) return {target};

    return navigation->navigationEngine->GetPointsArray(player->GetTransform().GetPosition(), target, player);
}

/// So that no walk is needed.
bool PlayerInteraction::IsNearEnough(const Hotspot& target, const Button& chosen)
{
    if (KickStarter::player()->AllDirectionsLocked()) return true;

    const float distance = GetDistance(GetWalkTarget(target));
    if (chosen.playerAction == PlayerAction::WalkToMarker)
        return distance <= KickStarter::settingsManager()->GetDestinationThreshold(0.1f);
    return distance <= (chosen.setProximity ? chosen.proximity : defaultProximity);
}

engine::Routine PlayerInteraction::Approach(Target target, Slot chosen, bool doRun, bool doSnap)
{
    const bool hasFacingPoint =
        target->centrePoint && target->centrePointOverrides != CentrePointOverrides::IconPositionOnly;
    const engine::Transform& facingPoint = hasFacingPoint ? *target->centrePoint : target->GetTransform();
    const engine::Vector3 lookVector = GetLookVector(facingPoint.GetPosition());
    KickStarter::player()->SetLookDirection(lookVector, false);

    switch (chosen->playerAction)
    {
    case PlayerAction::DoNothing: break;
    case PlayerAction::TurnToFace:
        while (KickStarter::player() && KickStarter::player()->IsTurning())
            co_await engine::PhysicsStep();
        break;

    case PlayerAction::WalkToMarker:
        if (!target->walkToMarker) break;
        co_await WalkToMarker(target, chosen, doRun, doSnap);
        if (target && target->walkToMarker && chosen && chosen->faceAfter)
        {
            const engine::Vector3 forward = target->walkToMarker->ForwardDirection();
            const bool isSnapSkipped = chosen->doubleClickDoesNotSnapPlayerToMarker && !chosen->isBlocking;
            co_await FaceAfter({forward.x, 0, forward.z}, doSnap, isSnapSkipped);
        }
        break;

    case PlayerAction::WalkTo:
        co_await WalkToHotspot(target, chosen, doRun, doSnap);
        if (chosen && chosen->faceAfter) co_await FaceAfter(lookVector, doSnap, false);
        break;
    }
}

engine::Routine PlayerInteraction::WalkToMarker(Target target, Slot chosen, bool doRun, bool doSnap)
{
    Player* player = KickStarter::player();
    if (!KickStarter::navigationManager() || IsNearEnough(*target, *chosen)) co_return;

    const engine::Vector3 destination = PlaceOnGround(target->walkToMarker->Position());
    const std::vector<engine::Vector3> way = FindWay(destination);
    if (way.empty())
    {
        VelDebug::LogWarning("Cannot calculate path to Hotspot " + target->Component::GetName() +
                                 "'s marker.  Moving without pathfinding!",
                             target->walkToMarker);
        player->MoveToPoint(destination, doRun, false);
    }
    else player->MoveAlongPoints(way, doRun, true);
    if (player->retroPathfinding) player->_Update();

    while (KickStarter::player() && KickStarter::player()->activePath)
    {
        if (doSnap)
        {
            const bool isSnapSkipped = chosen && chosen->doubleClickDoesNotSnapPlayerToMarker && !chosen->isBlocking;
            player = KickStarter::player();
            if (!isSnapSkipped) player->Teleport(GetDestination(*player->activePath), false);
            co_return;
        }
        co_await engine::PhysicsStep();
    }
}

engine::Routine PlayerInteraction::WalkToHotspot(Target target, Slot chosen, bool doRun, bool doSnap)
{
    Player* player = KickStarter::player();
    if (!KickStarter::navigationManager() || IsNearEnough(*target, *chosen)) co_return;

    player->MoveAlongPoints(FindWay(PlaceOnGround(GetWalkTarget(*target))), doRun, true);
    if (player->retroPathfinding) player->_Update();
    if (doSnap) co_return;

    if (!chosen->setProximity)
    {
        // Time enough to be seen setting out; the script ends the walk.
        co_await engine::Seconds(0.6);
        co_return;
    }
    const float proximity = chosen->proximity;
    while (KickStarter::player() && KickStarter::player()->activePath &&
           GetDistance(GetDestination(*KickStarter::player()->activePath)) > proximity)
        co_await engine::PhysicsStep();
}

engine::Routine PlayerInteraction::FaceAfter(engine::Vector3 direction, bool doSnap, bool isSnapSkipped)
{
    Player* player = KickStarter::player();
    if (!player) co_return;

    player->EndPath();
    if (KickStarter::settingsManager()->IsInFirstPerson()) inPreInteractionCutscene = true;
    player->SetLookDirection(direction, false);
    while (KickStarter::player() && KickStarter::player()->IsTurning())
    {
        if (doSnap)
        {
            if (!isSnapSkipped) KickStarter::player()->SetLookDirection(direction, true);
            co_return;
        }
        co_await engine::EndOfFrame();
    }
}

void PlayerInteraction::OnCharacterRecalculatePathfind(Char* character, engine::Vector3& targetPosition)
{
    if (!character || !character->IsActivePlayer() || !hotspotMovingTo || !button) return;

    const bool isToMarker = button->playerAction == PlayerAction::WalkToMarker && hotspotMovingTo->walkToMarker;
    const bool isToHotspot = button->playerAction == PlayerAction::WalkTo && KickStarter::navigationManager();
    if ((isToMarker || isToHotspot) && !IsNearEnough(*hotspotMovingTo, *button))
        targetPosition = PlaceOnGround(GetWalkTarget(*hotspotMovingTo));
}

// --- Giving it up ---

void PlayerInteraction::StopInteraction()
{
    button = nullptr;
    inPreInteractionCutscene = false;
    StopAllRoutines();
    hotspotMovingTo = nullptr;
}

void PlayerInteraction::StopMovingToHotspot()
{
    if (Player* player = KickStarter::player()) player->EndPath();
    TurnHeadBack();
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnHotspotStopMovingTo(hotspotMovingTo);
    StopInteraction();
}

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

void PlayerInteraction::RunButton(Hotspot* target, Button& chosen, const InvInstance* item)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (settings.InventoryDragDrop() || settings.inventoryDisableDefined) KickStarter::runtimeInventory()->SetNull();

    switch (target->interactionSource)
    {
    case InteractionSource::InScene:
        if (chosen.interaction) return RunInScene(target, chosen, item);
        break;
    case InteractionSource::AssetFile:
        if (chosen.assetFile) return RunAsset(target, chosen, item);
        break;
    case InteractionSource::CustomScript:
        if (!chosen.customScriptObject || chosen.customScriptFunction.empty()) return;
        chosen.customScriptObject->SendMessage(chosen.customScriptFunction, InvInstance::IsValid(item)
                                                                                ? engine::Argument(item->itemID)
                                                                                : engine::Argument());
        return;
    }
    const bool isUnhandledVerb = target->GetButtonInteractionType(&chosen) == HotspotInteractionType::UnhandledUse;
    if (isUnhandledVerb && KickStarter::cursorManager()->AllowUnhandledIcons())
        RunUnhandledVerb(lastClickedCursorID, target);
}

namespace
{

void PassItem(ActionParameter* parameter, const InvInstance* item)
{
    if (parameter && parameter->parameterType == ParameterType::InventoryItem)
        parameter->SetValue(InvInstance::IsValid(item) ? item->itemID : -1);
}

} // namespace

void PlayerInteraction::RunInScene(Hotspot* target, const Button& chosen, const InvInstance* item)
{
    ActionParameter* parameter =
        chosen.parameterID >= 0 ? chosen.interaction->GetParameter(chosen.parameterID) : nullptr;
    if (parameter && parameter->parameterType == ParameterType::ComponentVariable)
        parameter->variables = target->GetComponent<Variables>();
    else if (parameter && parameter->parameterType == ParameterType::SceneObject) parameter->SetValue(&target->Owner());

    if (chosen.invParameterID >= 0) PassItem(chosen.interaction->GetParameter(chosen.invParameterID), item);
    chosen.interaction->Interact();
}

void PlayerInteraction::RunAsset(Hotspot* target, const Button& chosen, const InvInstance* item)
{
    if (chosen.invParameterID >= 0) PassItem(chosen.assetFile->GetParameter(chosen.invParameterID), item);

    ActionParameter* parameter = chosen.parameterID >= 0 ? chosen.assetFile->GetParameter(chosen.parameterID) : nullptr;
    if (parameter && parameter->parameterType == ParameterType::ComponentVariable)
        parameter->variables = target->GetComponent<Variables>();
    else if (parameter && parameter->parameterType == ParameterType::SceneObject)
    {
        const int constantID = Serializer::GetConstantID(&target->Owner(), false);
        if (constantID == 0)
        {
            VelDebug::LogWarning("Cannot set the value of parameter " + std::to_string(chosen.parameterID) + " ('" +
                                     parameter->label + "') as " + target->Component::GetName() +
                                     " has no Constant ID component.",
                                 target);
        }
        parameter->SetValue(&target->Owner(), constantID);
    }
    AdvGame::RunActionListAsset(chosen.assetFile);
}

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
    if (KickStarter::settingsManager()->inventoryDisableUnhandled) KickStarter::runtimeInventory()->SetNull();

    if (passHotspot && newHotspot) AdvGame::RunActionListAsset(actionListAsset, &newHotspot->Owner());
    else AdvGame::RunActionListAsset(actionListAsset);
}

} // namespace Vel
