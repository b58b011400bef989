/*
 * Drives a character whom the player controls, and leaves it to the NPC behaviour while another
 * player is the active one. `IsActivePlayer`, a comparison with the player that `KickStarter`
 * holds, decides between these roles. `_Update` settles jump, view, hotspot detector and
 * `charState` before the shared update, and `_LateUpdate` can then put the player back on the
 * ground of a flat scene. Direct control can also be bound to a path: `SetLockedPath` may change
 * the `pathType` of the path itself, `ReverseDirectPathDirection` flips it, and `ReleasePathLock`
 * gives the path its former type back.
 */
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/app/TypeHelp.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/shapes/PolygonCollider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"
#include "persistence/SaveSystem.h"
#include "speech/Dialog.h"
#include <algorithm>

REGISTER_TYPE(Vel::Player)

namespace Vel
{

namespace
{

const bool isGroundExplained = engine::TypeHelp::AddNote(
    &Player::StaticType,
    "Whoever is led by keys or a dragging finger (\"movementMethod\": \"Direct\") leaves the ground "
    "of a flat scene unless 'autoStickToNavMesh' is on.");

} // namespace

std::string Player::ToString() const
{
    return (IsActivePlayer() ? "Active Player " : "Player ") + (speechLabel.empty() ? GetName() : speechLabel);
}

void Player::OnCreated()
{
    // Comes before `WarnOfMisplacedDetector`, which has nothing to check without a detector.
    if (!hotspotDetector) hotspotDetector = Owner().GetComponentInChildren<DetectHotspots>();
    WarnOfMissingView();
    NPC::OnCreated();
    FindMeshes();
    WarnOfMisplacedDetector();
}

/// On the root, which a flat sprite never turns, it looks into the same direction all the time.
void Player::WarnOfMisplacedDetector() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->hotspotDetection != HotspotDetection::PlayerVicinity || !hotspotDetector) return;
    if (!animEngine || !animEngine->isSpriteBased || !turn2DCharactersIn3DSpace) return;

    const engine::SceneObject& detector = hotspotDetector->Owner();
    const bool isOnRoot = &detector == &Owner();
    // Passes in silence when the detector is on the sprite child or deeper than a direct child;
    // only the root and its other direct children are reported.
    if ((spriteChild && &detector == &spriteChild->Owner()) || (!isOnRoot && detector.GetParent() != &Owner())) return;

    VelDebug::LogWarning("The Player '" + GetName() + "' has a Hotspot Detector assigned, but it is " +
                             (isOnRoot ? "on the root." : "a direct child of a 2D root.") +
                             "  Either parent it to the 'sprite child' instead, or check 'Turn root object in 3D "
                             "space?' in the Player Inspector. In data this is 'turn2DCharactersIn3DSpace'.",
                         this);
}

void Player::OnEnabled()
{
    NPC::OnEnabled();
    // Hotspots are synchronised again whenever the active player changes, since who may be clicked
    // on changes with it.
    Listen(EventManager::OnSetPlayer, &Player::OnSetPlayer);
    Listen(EventManager::OnBeforeLoading, &Player::OnBeforeLoading);
    AutoSyncHotspot();
}

/// The other players can be clicked on.
void Player::AutoSyncHotspot()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Without switching, the hotspots stay as they were set, whoever is active.
    if (!autoSyncHotspotState || settings->playerSwitching != PlayerSwitching::Allow) return;

    for (Hotspot* hotspot : Owner().GetComponentsInChildren<Hotspot>())
        IsActivePlayer() ? hotspot->TurnOff() : hotspot->TurnOn();
}

engine::Routine Player::SetID(int value)
{
    // Set before the saved data is assigned, and kept even when the warning below is logged.
    id = value;
    const SettingsManager* settings = KickStarter::settingsManager();
    if (value < -1 && settings->playerSwitching == PlayerSwitching::Allow)
    {
        VelDebug::LogWarning("The use of 'in-scene' local Players is not recommended when Player-switching is enabled "
                             "- consider using the 'Player: Switch' Action to change Player instead.",
                             this);
    }
    co_await KickStarter::saveSystem()->AssignPlayerData(this);
}

std::shared_ptr<InvCollection> Player::Inventory() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    SaveSystem* saves = KickStarter::saveSystem();
    // An inactive player's items come from the save system by `id`. When switching isn't allowed,
    // even an inactive player gets the shared runtime collection.
    const bool hasOwn = settings->playerSwitching == PlayerSwitching::Allow && !IsActivePlayer();
    return hasOwn ? saves->GetItemsFromPlayer(id) : KickStarter::runtimeInventory()->playerInvCollection;
}

AttachmentPoint* Player::GetAttachmentPoint(int ID)
{
    const auto found = std::ranges::find(attachmentPoints, ID, &AttachmentPoint::ID);
    // Points into `attachmentPoints` itself, so don't keep it across a change of that list. An
    // unknown ID gives null.
    return found == attachmentPoints.end() ? nullptr : &*found;
}

// --- Whether it can be seen ---

/// What lies in a hand is no part of the player. A hand with a mesh of its own has parts, too, as its fingers.
void Player::FindMeshes()
{
    for (engine::MeshRenderer* mesh : Owner().GetComponentsInChildren<engine::MeshRenderer>())
    {
        const engine::SceneObject& object = mesh->Owner();
        const auto holds = [&](const AttachmentPoint& point)
        {
            const engine::SceneObject* hand = point.transform ? &point.transform->Owner() : nullptr;
            // A hand without a mesh is a mere holder, so a sword below it is left out of `meshes`,
            // and `Hide` doesn't touch it. Below a hand that has a mesh, everything is kept.
            const bool isEmptyHand = hand && !hand->GetComponent<engine::MeshRenderer>();
            return isEmptyHand && hand != &object && object.IsChildOf(*hand);
        };
        if (std::ranges::none_of(attachmentPoints, holds)) meshes.emplace_back(mesh);
    }
}

void Player::SetVisible(bool isVisible)
{
    for (const auto& mesh : meshes)
    {
        if (mesh) mesh->SetEnabled(isVisible);
    }
}

// --- What it may do ---

bool Player::IsActivePlayer() const
{
    return KickStarter::player() == this;
}

bool Player::CanBeDirectControlled() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    if (state->gameState() != GameState::Normal) return false;
    if (settings->movementMethod != MovementMethod::Direct && settings->movementMethod != MovementMethod::FirstPerson)
        return false;
    // A single locked direction is enough to make this false, whereas `AllDirectionsLocked` needs
    // all four.
    return !upMovementLocked && !downMovementLocked && !leftMovementLocked && !rightMovementLocked;
}

bool Player::IsMovingToHotspot() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    return interaction && interaction->GetHotspotMovingTo();
}

void Player::_Update()
{
    // Checked before the roles part, so a player who stops being the active one in mid-air still
    // ends the jump.
    if (isJumping && HasLanded()) isJumping = false;
    if (!IsActivePlayer()) return NPC::_Update();

    UpdateOwnView(false);
    HandleJumpInput();
    if (hotspotDetector) hotspotDetector->_Update();
    if (IsMovingAlongPath())
    {
        // While it still turns on the spot it mustn't walk: a custom state becomes idle and a walk
        // slows down. Once turned, it walks by itself only if `FollowsPath` agrees; on a locked
        // path under direct control its state is left alone here.
        if (!IsTurningBeforeWalking())
        {
            if (FollowsPath()) charState = CharState::Move;
        }
        else if (charState == CharState::Custom) charState = CharState::Idle;
        else if (charState == CharState::Move) StartDecelerating();
    }
    else if (!activePath && charState == CharState::Move)
    {
        // Without a path, input keeps it moving only during gameplay. In a cutscene, say, it would
        // walk on for ever; a pause leaves the state as it is, so that the walk can go on
        // afterwards.
        const StateHandler* state = KickStarter::stateHandler();
        if (!state->IsInGameplay() && !state->IsPaused()) StartDecelerating();
    }
    // Runs last, once `charState` is settled. It takes the place of `NPC::_Update`, which the
    // active player doesn't go through.
    BaseUpdate();
}

/// Only along a path that it can't leave, the player's own movement leads it.
bool Player::FollowsPath() const
{
    const MovementMethod method = KickStarter::settingsManager()->movementMethod;
    const bool isDirect = method == MovementMethod::Direct || method == MovementMethod::FirstPerson;
    // Locked and moved directly, it gives false. If a script has sent the player along another
    // path meanwhile, `FollowsPathOfLock` is false and the player walks that way by itself.
    return !FollowsPathOfLock() || !isDirect;
}

void Player::_LateUpdate()
{
    UpdateOwnView(true);
    NPC::_LateUpdate();
    const StateHandler* state = KickStarter::stateHandler();
    if (autoStickToNavMesh && state->IsInGameplay()) StickToNavMesh();
}

void Player::StickToNavMesh()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const SceneSettings* scene = KickStarter::sceneSettings();
    // On a path the way decides where it goes, so it isn't pulled to the mesh there.
    if (IsMovingAlongPath() || !SceneSettings::IsEngine2D() || !scene || !scene->navMesh) return;
    if (settings->movementMethod == MovementMethod::PointAndClick) return;

    const engine::Vector2 position(GetTransform().GetPosition());
    std::optional<engine::Vector2> nearest;
    for (const auto& polygon : scene->navMesh->PolygonCollider2Ds())
    {
        const engine::Vector2 point(polygon->ClosestPoint(position));
        // Keeps the closest point over all polygons, so that the player is put on the nearest
        // piece of ground.
        if (!nearest || Distance(point, position) < Distance(*nearest, position)) nearest = point;
    }
    // Without a polygon there is no point and the player stays. A point equal to the position
    // needs no teleport.
    if (nearest && !(*nearest == position)) Teleport(*nearest);
}

void Player::Accelerate()
{
    if (!IsActivePlayer()) return NPC::Accelerate();

    float targetSpeed = GetTargetSpeed();
    // An exact stop at the next node sets its own speed, so the length of a drag has no say in it.
    if (AccurateDestination() && WillStopAtNextNode()) return AccurateAcc(targetSpeed, false);

    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    // The input takes up to 0.5 off the target speed: with a target of 2, a length of 0.5 gives 2
    // - 0.25 = 1.75. Lengths above 1 count as 1 and so never add speed. On the way to a hotspot
    // the input is ignored.
    if (settings->magnitudeAffectsDirect && settings->movementMethod == MovementMethod::Direct && input &&
        state->IsInGameplay() && !IsMovingToHotspot())
        targetSpeed -= (1 - std::min(input->GetMoveKeys().Length(), 1.0f)) / 2; // a drag is as long as its way
    moveSpeed = moveSpeedLerp.Update(moveSpeed, targetSpeed, acceleration);
}

// --- Turning like a tank ---

void Player::TankTurnRight(float intensity)
{
    // `turnSpeed` is in degrees per sixtieth of a second: at intensity 1 and `turnSpeed` 5 it
    // turns 300 degrees a second, whatever the frame rate.
    const float degrees = intensity * turnSpeed * 60 * engine::clock.GetFrameTime();
    SetTransformRotation(TransformRotation() * engine::Quaternion::AngleAxis(degrees, engine::Vector3::Up));
    lookDirection = TransformForward();
    // A copy is kept in `tankTurnFloat` because `GetTurnFloat` reports that one for as long as
    // `tankTurning` is set.
    tankTurnFloat = turnFloat = intensity;
    tankTurning = true;
}

void Player::TankTurnLeft(float intensity)
{
    TankTurnRight(-intensity);
}

void Player::StopTankTurning()
{
    lookDirection = TransformForward();
    tankTurning = false;
}

void Player::StopBeingLed()
{
    // Unlike `StopTankTurning`, it leaves `lookDirection` alone.
    tankTurning = false;
    if (charState == CharState::Move && !IsOnItsWay()) StartDecelerating();
}

float Player::GetTurnFloat() const
{
    return tankTurning ? tankTurnFloat : NPC::GetTurnFloat();
}

void Player::SetHeadTurnTarget(engine::Transform* newHeadTurnTarget, const engine::Vector3& newOffset, bool isInstant,
                               HeadFacing newHeadFacing)
{
    // A request to face a hotspot is turned into letting go of one, gradually. Targets set by hand
    // still pass.
    if (IsActivePlayer() && newHeadFacing == HeadFacing::Hotspot && LockHotspotHeadTurning)
        return ClearHeadTurnTarget(false, HeadFacing::Hotspot);
    NPC::SetHeadTurnTarget(newHeadTurnTarget, newOffset, isInstant, newHeadFacing);
}

// --- On a path that it can't leave ---

void Player::SetLockedPath(Paths* path, bool canReverse, PathSnapping pathSnapping, int startingNode)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const MovementMethod method = settings->movementMethod;
    if (method != MovementMethod::Direct && method != MovementMethod::FirstPerson)
    {
        return VelDebug::LogWarning("Path-constrained player movement is only available with Direct control.", this);
    }
    // Without a path, a lock that is already there stays in force, as it is released only below.
    if (!path) return;

    // Must come before `lockedType` is stored. Locking to the same path again while it is reversed
    // would otherwise record `ReverseOnly` as its own type.
    ReleasePathLock();
    lockedPath = true;
    pathOfLock = path;
    way.lockedType = path->pathType;
    lockedPathCanReverse = canReverse && method == MovementMethod::Direct;
    isRunning = path->pathSpeed == PathSpeed::Run;

    const engine::Vector3 position = GetTransform().GetPosition();
    const int count = static_cast<int>(path->nodes.size());
    int node = pathSnapping == PathSnapping::SnapToStart ? 0 : startingNode;
    // `None` takes the nearest node too, but only to find its place on the path: the player isn't
    // moved. `startingNode` counts for `SnapToNode` alone.
    if (pathSnapping == PathSnapping::None || pathSnapping == PathSnapping::SnapToNearest)
        node = path->GetNearestNode(position);
    // Also catches a path without nodes, where even node 0 is out of range.
    if (node < 0 || node >= count) return RefusePathLock(*path, "invalid node index " + engine::ToText(node));

    if (pathSnapping != PathSnapping::None)
    {
        engine::Vector3 place = path->nodes[node];
        // Unless the path affects height, the player keeps its own z in a 2D scene and its own y
        // in others.
        if (!path->affectY && SceneSettings::IsEngine2D()) place.z = position.z;
        else if (!path->affectY) place.y = position.y;
        Teleport(place);
    }

    const bool isAtEnd = node == count - 1;
    // With nodes 0 to 3, node 3 has nothing ahead, so it needs the way back. A single node leads
    // nowhere and is refused in either case.
    if (isAtEnd && (!lockedPathCanReverse || count < 2))
    {
        if (count > 1)
        {
            // Though refused, it is left facing along the last stretch, as if it had just arrived.
            SetLookDirection(GetFacing(GetTransform().GetPosition() - path->nodes[node - 1]), true);
        }
        return RefusePathLock(*path, "node index " + engine::ToText(node) +
                                         " is the end of the path, and bi-directional movement is disabled.");
    }
    if (isAtEnd) path->pathType = Vel_PathType::ReverseOnly;

    // With nodes 0 to 3, starting at node 3 it heads for 2, and starting at node 1 it heads for 2
    // as well.
    way.LockTo(*path, isAtEnd ? node - 1 : node + 1, node);
    SetLookDirection(GetFacing(GetTargetPosition() - GetTransform().GetPosition()), true);
    charState = CharState::Idle;
}

void Player::RefusePathLock(const Paths& path, const std::string& reason)
{
    VelDebug::LogWarning("Cannot lock Player to path '" + path.GetName() + "' - " + reason, this);
    // Dropped only if it is the refused path; one that a script set stays.
    if (activePath == &path) activePath = nullptr;
    ReleasePathLock();
}

void Player::ReverseDirectPathDirection()
{
    if (!lockedPath || !lockedPathCanReverse || !activePath || !way.isLocked) return;

    const int count = static_cast<int>(activePath->nodes.size());
    if (count == 0) return;
    switch (activePath->pathType)
    {
    case Vel_PathType::Loop:
    case Vel_PathType::ForwardOnly:
        activePath->pathType = Vel_PathType::ReverseOnly;
        // Between nodes 1 and 2 of four, heading for 2, it turns to (2 + 4 - 1) % 4 = 1. Adding
        // `count` keeps target 0 from becoming -1: it wraps to 3.
        way.targetNode = (way.targetNode + count - 1) % count;
        break;
    case Vel_PathType::ReverseOnly:
        activePath->pathType = Vel_PathType::ForwardOnly;
        way.targetNode = (way.targetNode + 1) % count;
        break;
    // Other types have no single direction to flip, so path and way stay untouched.
    default: return;
    }
    way.SetOutFromHere();
    way.Update();
}

void Player::ReleasePathLock()
{
    // Needs `pathOfLock`, so it comes before that is cleared. A second call finds no lock and
    // changes nothing.
    if (lockedPath && pathOfLock) pathOfLock->pathType = way.lockedType;
    pathOfLock = nullptr;
    lockedPath = false;
}

void Player::EndPath()
{
    // The path gets its type back before the base class ends the way.
    ReleasePathLock();
    NPC::EndPath();
}

// --- Its end ---

void Player::RemoveFromScene(bool immediately)
{
    // Set before the event, so that its listeners already see `IsLeaving` as true.
    isLeaving = true;
    EventManager::Call_OnPlayerRemove(this);
    if (Dialog* dialog = KickStarter::dialog()) dialog->EndSpeechByCharacter(this);

    // A scheduled deletion leaves the object in place for a while, so it is made invisible and,
    // below, stops blocking others at once.
    for (engine::Renderer* renderer : Owner().GetComponentsInChildren<engine::Renderer>())
        renderer->SetEnabled(false);
    for (engine::Collider* collider : Owner().GetComponentsInChildren<engine::Collider>())
    {
        if (!engine::Cast<engine::CharacterController>(collider)) collider->isTrigger = true;
    }

    SceneChanger* scenes = KickStarter::sceneChanger();
    // This destroys the player itself, so nothing after it may use a member.
    if (immediately) engine::DestroyNow(&Owner());
    else scenes->ScheduleForDeletion(&Owner());
}

} // namespace Vel
