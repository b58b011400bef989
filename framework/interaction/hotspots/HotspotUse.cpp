/*
 * Carries out one use of a hotspot: Approach() brings the player there and turns them, and
 * RunScript() then starts what the button holds. The approach is a coroutine that waits frame by
 * frame, so hotspot, button and player may vanish in between and are tested again after the walks.
 * Three flags steer it: doRun sets the pace, doSnap cuts walking and turning short, and isUnderWay
 * marks a use resumed from a saved game. GetDestination() tells where the walk would lead without
 * starting it.
 */
#include "interaction/hotspots/HotspotUse.h"
#include "characters/Player.h"
#include "engine/bodies/Collider3D.h"
#include "engine/shapes/Collider.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/Marker.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"
#include "persistence/Serializer.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Interaction.h"
#include "scripting/Variables.h"

namespace Vel
{

// hasButton remembers whether a button was given at all. IsGone() needs it to tell a use that
// never had a button, which stays valid, from one whose button has since vanished.
HotspotUse::HotspotUse(Hotspot* hotspot, Button* button, std::shared_ptr<InvInstance> item)
    : hotspot(hotspot), button(button), item(std::move(item)), hasButton(button)
{
}

bool HotspotUse::IsOffered(const Hotspot& hotspot)
{
    return hotspot.IsActiveAndEnabled() && hotspot.IsOn() && KickStarter::stateHandler()->CanInteract();
}

bool HotspotUse::IsGone() const
{
    return !hotspot || (hasButton && !button);
}

bool HotspotUse::HasApproach() const
{
    // A use without a button, or with DoNothing, has no way to go and can move straight on to its
    // script.
    return button && button->playerAction != PlayerAction::DoNothing;
}

// --- The way there ---

namespace
{

constexpr float defaultProximity = 2; ///< how near the player walks to a hotspot without a marker

float GetDistance(const engine::Vector3& target)
{
    const engine::Vector3 way = target - KickStarter::player()->GetTransform().GetPosition();
    // In 2D the depth is left out: a way of (3, 4, 5) measures 5 there, but about 7.07 in 3D.
    return SceneSettings::IsEngine2D() ? engine::Vector2(way).Length() : way.Length();
}

/// Until the game goes on, and the player has decided on what a finger rests.
bool IsHeldUp()
{
    return KickStarter::stateHandler()->IsPaused() || PlayerInteraction::IsFingerDeciding();
}

/// Otherwise nobody would ever arrive.
bool PlayerCanMove()
{
    return KickStarter::stateHandler()->Drives(KickStarter::player());
}

engine::Vector3 GetEnd(const Paths& path)
{
    // A path without nodes ends where it stands itself.
    return path.nodes.empty() ? path.GetTransform().GetPosition() : path.nodes.back();
}

/// Where the player walks to when the hotspot has no marker.
engine::Vector3 GetNearestPoint(const Hotspot& target)
{
    const engine::Vector3 position = target.GetTransform().GetPosition();
    if (SceneSettings::IsEngine2D() || !engine::Cast<engine::Collider3D>(target.Collider())) return position;

    // The nearest point of the collider lets the player stop at the edge of a large object rather
    // than head for its middle.
    return target.Collider()->ClosestPoint(KickStarter::player()->GetTransform().GetPosition());
}

engine::Vector3 GetWalkTarget(const Hotspot& target)
{
    // A marker wins over the hotspot's own shape, also for a WalkTo action.
    return target.walkToMarker ? target.walkToMarker->Position() : GetNearestPoint(target);
}

engine::Vector3 PlaceOnGround(const engine::Vector3& target)
{
    return SceneSettings::ActInScreenSpace() ? AdvGame::GetScreenNavMesh(target) : target;
}

} // namespace

std::vector<engine::Vector3> HotspotUse::FindWay(const engine::Vector3& target)
{
    const Player* player = KickStarter::player();
    const NavigationManager* navigation = KickStarter::navigationManager();
    // Without a navigation engine the way is a single straight step. An empty result is different:
    // SetOutToMarker() takes it to mean that no path was found.
    if (!navigation || !navigation->navigationEngine) return {target};

    return navigation->navigationEngine->GetPointsArray(player->GetTransform().GetPosition(), target, player);
}

/// So that no walk is needed.
bool HotspotUse::IsNearEnough() const
{
    // A player who cannot turn to any direction counts as arrived, so no walk is started.
    if (KickStarter::player()->AllDirectionsLocked()) return true;

    const float distance = GetDistance(GetWalkTarget(*hotspot));
    if (button->playerAction == PlayerAction::WalkToMarker)
        return distance <= KickStarter::settingsManager()->GetDestinationThreshold(0.1f);
    // The limit itself still counts as near. A player 1.5 away stays put under the default of 2,
    // but sets out if the button asks for a proximity of 1.
    return distance <= (button->setProximity ? button->proximity : defaultProximity);
}

/// From before the game was saved.
bool HotspotUse::IsWalking() const
{
    return isUnderWay && KickStarter::player()->activePath;
}

/// Its waits end with a frame, when whatever the player did in that frame has counted.
engine::Routine HotspotUse::Approach()
{
    if (isUnderWay) co_await engine::NextFrame(); // until the game is as it was
    // The frame waited above may have removed any of these, so the test must follow it.
    if (IsGone() || !KickStarter::player()) co_return;

    // A centrePoint meant for the icon alone is not faced; the player then looks at the hotspot's
    // own position.
    const bool hasFacingPoint =
        hotspot->centrePoint && hotspot->centrePointOverrides != CentrePointOverrides::IconPositionOnly;
    const engine::Transform& facingPoint = hasFacingPoint ? *hotspot->centrePoint : hotspot->GetTransform();
    // Taken before any walk begins; the WalkTo case hands this same direction to FaceAfter().
    const engine::Vector3 lookVector = KickStarter::player()->GetLookVector(facingPoint.GetPosition());
    // A resumed walk already has its direction, while a resumed turn needs its target set again.
    if (!isUnderWay || button->playerAction == PlayerAction::TurnToFace)
        KickStarter::player()->SetLookDirection(lookVector, false);

    switch (button->playerAction)
    {
    case PlayerAction::DoNothing: break;
    case PlayerAction::TurnToFace:
        // PlayerCanMove() is part of the condition because a player who is not being driven would
        // never finish turning, and the loop would not end.
        while (PlayerCanMove() && KickStarter::player()->IsTurning())
            co_await engine::EndOfFrame();
        break;

    case PlayerAction::WalkToMarker:
        if (!hotspot->walkToMarker) break;
        co_await WalkToMarker();
        // The walk may have lasted many frames, so hotspot, marker and button are all tested
        // again.
        if (hotspot && hotspot->walkToMarker && button && button->faceAfter)
        {
            // The height is dropped so that a tilted marker does not make the player look up or
            // down.
            const engine::Vector3 forward = hotspot->walkToMarker->ForwardDirection();
            // A blocking button ignores the wish not to snap.
            const bool isSnapSkipped = button->doubleClickDoesNotSnapPlayerToMarker && !button->isBlocking;
            co_await FaceAfter({forward.x, 0, forward.z}, isSnapSkipped);
        }
        break;

    case PlayerAction::WalkTo:
        co_await WalkToHotspot();
        if (button && button->faceAfter) co_await FaceAfter(lookVector, false);
        break;
    }
    // Holds the script back after whichever action was taken, even DoNothing.
    while (IsHeldUp())
        co_await engine::EndOfFrame();
}

/// False when no walk is needed.
bool HotspotUse::SetOutToMarker() const
{
    Player* player = KickStarter::player();
    // IsNearEnough() reads hotspot, button and player untested, so Approach() has to have made
    // sure of them.
    if (!KickStarter::navigationManager() || IsNearEnough()) return false;

    const engine::Vector3 destination = PlaceOnGround(hotspot->walkToMarker->Position());
    const std::vector<engine::Vector3> way = FindWay(destination);
    // A missing path does not cancel the use: the player walks straight to the marker, with a
    // warning.
    if (way.empty())
    {
        VelDebug::LogWarning("Cannot calculate path to Hotspot " + hotspot->Component::GetName() +
                                 "'s marker.  Moving without pathfinding!",
                             hotspot->walkToMarker);
        player->MoveToPoint(destination, doRun, false);
    }
    else player->MoveAlongPoints(way, doRun, true);
    if (player->retroPathfinding) player->_Update();
    return true;
}

engine::Routine HotspotUse::WalkToMarker()
{
    // A walk restored from a saved game goes on along its own path; otherwise a new one is
    // started, and if none is needed the routine is over.
    if (!IsWalking() && !SetOutToMarker()) co_return;

    while (KickStarter::player() && KickStarter::player()->activePath)
    {
        if (doSnap)
        {
            const bool isSnapSkipped = button && button->doubleClickDoesNotSnapPlayerToMarker && !button->isBlocking;
            Player* player = KickStarter::player();
            // Jumps to the end of the path, not to the marker, as the two can differ. When the
            // snap is skipped the player stays where they are.
            if (!isSnapSkipped) player->Teleport(GetEnd(*player->activePath), false);
            co_return;
        }
        if (!PlayerCanMove())
        {
            // The path would stay active for good if nobody moved the player along it, so it is
            // finished here.
            KickStarter::player()->FinishWay();
            co_return;
        }
        co_await engine::EndOfFrame();
    }
}

engine::Routine HotspotUse::WalkToHotspot()
{
    Player* player = KickStarter::player();
    if (!IsWalking())
    {
        if (!KickStarter::navigationManager() || IsNearEnough()) co_return;
        player->MoveAlongPoints(FindWay(PlaceOnGround(GetWalkTarget(*hotspot))), doRun, true);
    }
    if (player->retroPathfinding) player->_Update();
    // Unlike the walk to a marker, a snap here does not teleport: the player stays and the use
    // goes on.
    if (doSnap) co_return;

    if (!button->setProximity)
    {
        // Time enough to be seen setting out; the script ends the walk.
        co_await engine::Seconds(0.6);
        co_return;
    }
    // Copied before the first wait, because the button may be gone by the time the loop tests it
    // again.
    const float proximity = button->proximity;
    // Measured to the end of the path, not to the hotspot. With a proximity of 3 the loop ends
    // once the last node is 3 or less away, even though the path is still active.
    while (PlayerCanMove() && KickStarter::player()->activePath &&
           GetDistance(GetEnd(*KickStarter::player()->activePath)) > proximity)
        co_await engine::EndOfFrame();
}

engine::Routine HotspotUse::FaceAfter(engine::Vector3 direction, bool isSnapSkipped)
{
    Player* player = KickStarter::player();
    if (!player) co_return;

    // The walk has to end first; WalkToHotspot() can return with the path still active.
    player->EndPath();
    if (KickStarter::settingsManager()->IsInFirstPerson())
        KickStarter::playerInteraction()->inPreInteractionCutscene = true;
    player->SetLookDirection(direction, false);
    while (PlayerCanMove() && KickStarter::player()->IsTurning())
    {
        if (doSnap)
        {
            // Turns at once to the final direction. If the snap is skipped the turn is simply no
            // longer waited for.
            if (!isSnapSkipped) KickStarter::player()->SetLookDirection(direction, true);
            co_return;
        }
        co_await engine::EndOfFrame();
    }
}

std::optional<engine::Vector3> HotspotUse::GetDestination() const
{
    const bool isToMarker = button->playerAction == PlayerAction::WalkToMarker && hotspot->walkToMarker;
    const bool isToHotspot = button->playerAction == PlayerAction::WalkTo && KickStarter::navigationManager();
    // Empty when the action involves no walk or the player is already near enough. The nearness
    // test comes last, so it is made only for actions that walk.
    if ((!isToMarker && !isToHotspot) || IsNearEnough()) return {};

    return PlaceOnGround(GetWalkTarget(*hotspot));
}

// --- The script ---

bool HotspotUse::RunScript() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // Deselects before the script starts, so that the script may select an item of its own. This
    // use holds its item by shared pointer and can still pass it on below.
    if (settings.InventoryDragDrop() || settings.inventoryDisableDefined) KickStarter::runtimeInventory()->SetNull();

    switch (hotspot->interactionSource)
    {
    case InteractionSource::InScene:
        if (button->interaction)
        {
            RunInScene();
            return true;
        }
        break;
    case InteractionSource::AssetFile:
        if (button->assetFile)
        {
            RunAsset();
            return true;
        }
        break;
    case InteractionSource::CustomScript:
        // A custom script without object or function still counts as handled; false is left for a
        // scene or asset source with nothing assigned.
        if (!button->customScriptObject || button->customScriptFunction.empty()) return true;
        // The item's ID goes along as the argument only if the item is valid; otherwise the
        // function is called without one.
        button->customScriptObject->SendMessage(button->customScriptFunction, InvInstance::IsValid(item.get())
                                                                                  ? engine::Argument(item->itemID)
                                                                                  : engine::Argument());
        return true;
    }
    return false;
}

namespace
{

void PassItem(ActionParameter* parameter, const InvInstance* item)
{
    // Parameters of another type are left untouched. An invalid item is written as -1, so a value
    // from an earlier use does not linger.
    if (parameter && parameter->parameterType == ParameterType::InventoryItem)
        parameter->SetValue(InvInstance::IsValid(item) ? item->itemID : -1);
}

} // namespace

void HotspotUse::RunInScene() const
{
    // A negative ID means the button names no parameter. The type then decides what is passed: the
    // hotspot's Variables component or its scene object.
    ActionParameter* parameter =
        button->parameterID >= 0 ? button->interaction->GetParameter(button->parameterID) : nullptr;
    if (parameter && parameter->parameterType == ParameterType::ComponentVariable)
        parameter->variables = hotspot->GetComponent<Variables>();
    else if (parameter && parameter->parameterType == ParameterType::SceneObject)
        parameter->SetValue(&hotspot->Owner());

    if (button->invParameterID >= 0) PassItem(button->interaction->GetParameter(button->invParameterID), item.get());
    // Comes last, since the actions read the parameters set above.
    button->interaction->Interact();
}

void HotspotUse::RunAsset() const
{
    if (button->invParameterID >= 0) PassItem(button->assetFile->GetParameter(button->invParameterID), item.get());

    ActionParameter* parameter =
        button->parameterID >= 0 ? button->assetFile->GetParameter(button->parameterID) : nullptr;
    if (parameter && parameter->parameterType == ParameterType::ComponentVariable)
        parameter->variables = hotspot->GetComponent<Variables>();
    else if (parameter && parameter->parameterType == ParameterType::SceneObject)
    {
        // An asset lives outside the scene, so the object is passed together with its constant ID.
        // An ID of 0 means it has none; that is only warned about, and the script still runs.
        const int constantID = Serializer::GetConstantID(&hotspot->Owner(), false);
        if (constantID == 0)
        {
            VelDebug::LogWarning("Cannot set the value of parameter " + std::to_string(button->parameterID) + " ('" +
                                     parameter->label + "') as " + hotspot->Component::GetName() +
                                     " has no Constant ID component.",
                                 hotspot);
        }
        parameter->SetValue(&hotspot->Owner(), constantID);
    }
    AdvGame::RunActionListAsset(button->assetFile);
}

} // namespace Vel
