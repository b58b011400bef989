#include "characters/Char.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/shapes/CircleCollider.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/RuntimeActionList.h"

namespace Vel
{

// --- Setting out ---

void Char::MoveToPoint(const engine::Vector3& point, bool run, bool usePathfinding)
{
    const NavigationManager* navigation = usePathfinding ? KickStarter::navigationManager() : nullptr;
    if (!navigation || !navigation->navigationEngine) return MoveAlongPoints({point}, run, false);
    MoveAlongPoints(navigation->navigationEngine->GetPointsArray(GetTransform().GetPosition(), point, this), run);
}

void Char::MoveAlongPoints(const std::vector<engine::Vector3>& pointData, bool run, bool allowUpdating)
{
    if (pointData.empty()) return;
    if (!ownPath) return VelDebug::LogWarning(GetName() + " cannot pathfind without a Paths component", this);

    ownPath->BuildNavPath(pointData);
    SetPath(ownPath, run ? PathSpeed::Run : PathSpeed::Walk);
    pathfindUpdateTime = allowUpdating ? std::max(PathfindUpdateFrequency(), 0.0f) : -1;
}

void Char::SetPath(Paths* path)
{
    if (!path) return;

    int first = path == ownPath ? 1 : 0;
    if (path->nodes.empty()) first = 0;
    else if (path->pathType == Vel_PathType::ReverseOnly) first = static_cast<int>(path->nodes.size()) - 1;
    SetPath(path, path->pathSpeed, first, 0);
}

void Char::SetPath(Paths* path, PathSpeed speed)
{
    if (!path || path->nodes.empty()) return SetPath(path, speed, 0, 0);

    if (path->nodes.size() == 1 && path->nodes.front() == GetTransform().GetPosition())
    {
        // Already there: what it followed until now has no more nodes.
        if (activePath == path) EndPath();
        return;
    }
    SetPath(path, speed, path == ownPath ? 1 : 0, 0);
}

void Char::SetPath(Paths* path, int newTargetNode, int newPrevNode)
{
    SetPath(path, path ? path->pathSpeed : PathSpeed::Walk, newTargetNode, newPrevNode);
}

void Char::SetPath(Paths* path, int newTargetNode, int newPrevNode, bool affectY)
{
    if (path) path->affectY = affectY;
    SetPath(path, newTargetNode, newPrevNode);
}

void Char::SetPath(Paths* path, PathSpeed speed, int newTargetNode, int newPrevNode)
{
    if (activePath != path)
    {
        pausePath = false;
        nodeActionList = nullptr;
    }
    activePath = path;
    targetNode = newTargetNode;
    prevNode = newPrevNode;

    exactDestination = defaultExactDestination;
    if (path && path->pathType == Vel_PathType::ReverseOnly) exactDestination = path->GetTransform().GetPosition();
    else if (path && !path->nodes.empty()) exactDestination = path->Destination();
    if (CanTurnBeforeMoving()) TurnBeforeWalking();
    if (path) isRunning = speed == PathSpeed::Run;
    if (charState == CharState::Custom) charState = CharState::Idle;
    pathfindUpdateTime = 0;

    if (path) EventManager::Call_OnCharacterSetPath(this, path);
}

// --- Each frame ---

void Char::PathUpdate()
{
    if (!activePath || activePath->nodes.empty()) return;

    if (pausePath)
    {
        const ActionListManager* lists = KickStarter::actionListManager();
        const bool isWaiting =
            nodeActionList ? lists && lists->IsListRunning(nodeActionList) : engine::clock.GetTime() <= pausePathTime;
        if (!isWaiting) SetNextNodes(true);
        return;
    }
    const auto hasTarget = [this]
    { return targetNode >= 0 && targetNode < static_cast<int>(activePath->nodes.size()); };
    if (!hasTarget())
        return VelDebug::LogWarning("Invalid node target - cannot update pathfinding on " + GetName(), this);

    if (pathfindUpdateTime > 0)
    {
        pathfindUpdateTime = std::max(pathfindUpdateTime - engine::clock.GetFrameTime(), 0.0f);
        if (pathfindUpdateTime == 0) RecalculateActivePathfind();
        if (!activePath || !hasTarget()) return;
    }
    Steer();

    const float distance = Distance(GetTransform().GetPosition(), GetSmartPosition(GetTargetPosition()));
    if (isRunning && distance > 0 && distance < runDistanceThreshold && WillStopAtNextNode()) isRunning = false;

    while (HasReachedNode())
    {
        const bool goesOn = IsLedAlongCorners();
        ReachNode();
        if (!goesOn || !IsMovingAlongPath()) return;
        Steer();
    }
}

void Char::Steer()
{
    const engine::Vector3 way = GetTargetPosition() - GetTransform().GetPosition();
    if (!SceneSettings::IsEngine2D())
    {
        SetLookDirection(Flatten3D(way), false);
        if (activePath->affectY) SetMoveDirection(way, false, false);
        else SetMoveDirectionAsForward();
        return;
    }
    const engine::Vector2 across(way);
    freeDistance = across.Length();
    SetLookDirection({way.x, 0, way.y}, false);

    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->alwaysPathfindInSpriteDirection && freeDistance > settings->GetDestinationThreshold(0.1f))
    {
        SetMoveDirectionAsForward();
        return;
    }
    isReversing = false;
    SetMoveDirection(across);
}

/// A way that it has found leads closely around corners. Those it passes exactly, and cuts none of them.
bool Char::IsLedAlongCorners() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return SceneSettings::IsEngine2D() && IsPathfinding() && !WillStopAtNextNode() &&
           !settings->alwaysPathfindInSpriteDirection;
}

bool Char::HasReachedNode() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isRetro = retroPathfinding && motionControl == MotionControl::Automatic && !_characterController;
    float threshold = isRetro ? 0.01f : settings->GetDestinationThreshold(0.1f);
    if (IsLedAlongCorners()) threshold = 1e-5f;

    const engine::Vector3 way = GetTargetPosition() - GetTransform().GetPosition();
    if (SceneSettings::IsEngine2D()) return engine::Vector2(way).Length() < threshold;
    return (activePath->affectY ? way : Flatten3D(way)).Length() < threshold;
}

void Char::ReachNode()
{
    const engine::Ref<Paths> path = activePath;
    const int node = targetNode;
    EventManager::Call_OnCharacterReachNode(this, path, node);
    if (!activePath || activePath != path || targetNode != node) return;

    if (node < static_cast<int>(path->nodeCommands.size()))
    {
        const NodeCommand command = path->nodeCommands[node];
        const bool isInScene = path->commandSource == ActionListSource::InScene;
        command.SetParameter(path->commandSource, &Owner());
        if (!activePath || activePath != path || targetNode != node) return;

        if (command.pausesCharacter && isInScene && command.cutscene)
            return PausePath(path->nodePause, command.cutscene);
        if (command.pausesCharacter && !isInScene && command.actionListAsset)
            return PausePath(path->nodePause, command.actionListAsset);
    }
    if (path->nodePause > 0) PausePath(path->nodePause);
    else SetNextNodes(false);
}

void Char::SetNextNodes(bool justResumedPath)
{
    const auto* player = engine::Cast<Player>(this);
    const StateHandler* state = KickStarter::stateHandler();
    const bool playerControlled =
        player && player->IsActivePlayer() && player->lockedPath && !IsPathfinding() && state->IsInGameplay();
    for (;;)
    {
        lastDist = unknownDistance;
        pausePath = false;
        nodeActionList = nullptr;
        lockedEndIndex = -1;

        const int reached = targetNode;
        targetNode = activePath->GetNextNode(targetNode, prevNode, playerControlled, lockedPathType);
        prevNode = reached;
        if (targetNode == -1 && playerControlled)
        {
            targetNode = lockedEndIndex = reached;
            return;
        }
        if (targetNode == -1) return EndPath();

        const bool jumps = targetNode == 0 && activePath->pathType == Vel_PathType::Loop && activePath->teleportToStart;
        if (!jumps) break;

        const engine::Ref<Paths> path = activePath;
        Teleport(path->GetTransform().GetPosition());
        if (activePath != path) return;
        if (path->nodes.size() < 2) break;
        const engine::Vector3 way = path->nodes[1] - path->nodes[0];
        SetLookDirection(GetFacing(way), true);
        justResumedPath = false;
    }
    if (justResumedPath && turnBeforeWalking) TurnBeforeWalking();
}

bool Char::WillStopAtNextNode() const
{
    return activePath && activePath->WillStopAtNextNode(targetNode);
}

engine::Vector3 Char::GetTargetPosition(bool wantFinalDestination) const
{
    const int count = activePath ? static_cast<int>(activePath->nodes.size()) : 0;
    const int node = wantFinalDestination ? count - 1 : targetNode;
    return node >= 0 && node < count ? activePath->nodes[node] : GetTransform().GetPosition();
}

// --- Waiting at a node ---

void Char::PausePath(float pauseTime)
{
    StopAtNode();
    pausePathTime = engine::clock.GetTime() + pauseTime;
}

void Char::PausePath(float pauseTime, Cutscene* pauseCutscene)
{
    PausePath(pauseTime, pauseCutscene, nullptr);
}

void Char::PausePath(float pauseTime, ActionListAsset* pauseAsset)
{
    PausePath(pauseTime, nullptr, pauseAsset);
}

void Char::PausePath(float pauseTime, engine::Ref<Cutscene> pauseCutscene, engine::Ref<ActionListAsset> pauseAsset)
{
    StopAtNode();
    // The second more lets the list begin before anybody asks whether it is over.
    pausePathTime = pauseTime > 0 ? engine::clock.GetTime() + pauseTime + 1 : 0;
    StartRoutine(RunNodeList(pauseTime, pauseCutscene, pauseAsset));
}

void Char::StopAtNode()
{
    StartDecelerating();
    pausePath = true;
    nodeActionList = nullptr;
}

engine::Routine Char::RunNodeList(float delay, engine::Ref<Cutscene> cutscene, engine::Ref<ActionListAsset> asset)
{
    const engine::Ref<Paths> path = activePath;
    const int node = targetNode;
    if (delay > 0) co_await engine::Seconds(delay);
    // It may have been sent elsewhere meanwhile.
    if (!pausePath || activePath != path || targetNode != node) co_return;

    pausePathTime = 0;
    if (cutscene)
    {
        nodeActionList = cutscene;
        cutscene->Interact();
    }
    else if (asset) nodeActionList = AdvGame::RunActionListAsset(asset);
}

// --- The path that was interrupted ---

void Char::ResumeLastPath()
{
    const bool isOver = lastPathTargetNode < 0;
    if (lastPathActivePath && !isOver) SetPath(lastPathActivePath, lastPathTargetNode, lastPathPrevNode);
}

void Char::SetLastPath(Paths* path, int newTargetNode, int newPrevNode)
{
    lastPathActivePath = path;
    lastPathTargetNode = newTargetNode;
    lastPathPrevNode = newPrevNode;
}

// --- A better way ---

float Char::PathfindUpdateFrequency() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return pathfindUpdateFrequency >= 0 ? pathfindUpdateFrequency : settings->pathfindUpdateFrequency;
}

void Char::RecalculateActivePathfind()
{
    if (!IsPathfinding() || pausePath || pathfindUpdateTime < 0 || ownPath->nodes.empty()) return;

    engine::Vector3 destination = ownPath->Destination();
    EventManager::Call_OnCharacterRecalculatePathfind(this, destination);
    MoveToPoint(destination, isRunning, true);
    if (IsPathfinding() && ownPath->nodes.size() == 1 && ownPath->nodes.front() == GetTransform().GetPosition())
        EndPath();
}

// --- Turning first ---

bool Char::CanTurnBeforeMoving() const
{
    if (!turnBeforeWalking || !IsPathfinding() || targetNode > 1 || activePath->nodes.size() < 2) return false;
    return charState != CharState::Move || PathfindUpdateFrequency() <= 0;
}

void Char::TurnBeforeWalking()
{
    if (retroPathfinding && (charState == CharState::Move || charState == CharState::Decelerate))
        charState = CharState::Idle;

    const engine::Vector3 way = GetTargetPosition() - GetTransform().GetPosition();
    SetLookDirection(SceneSettings::IsEngine2D() ? engine::Vector3(way.x, 0, way.y) : Flatten3D(way), false);
    isTurningBeforeWalking = true;
    Turn(false);
}

bool Char::IsTurningBeforeWalking()
{
    if (isTurningBeforeWalking && (turnSpeed == 0 || !IsTurning())) isTurningBeforeWalking = false;
    return isTurningBeforeWalking;
}

// --- Making way ---

/// Walks around the circles of other characters, each seen as a diamond.
void Char::UpdatePushChars()
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    NavigationMesh* area = settings ? settings->navMesh : nullptr;
    const StateHandler* state = KickStarter::stateHandler();
    if (!area || !IsPathfinding() || area->characterEvasion == CharacterEvasion::None ||
        area->characterEvasionMethod != CharacterEvasionMethod::Push)
        return;

    for (const Char* other : state->Characters())
    {
        if (other == this || !other->CircleCollider()) continue;
        const bool onlyStationary = area->characterEvasion == CharacterEvasion::OnlyStationaryCharacters;
        if (onlyStationary && other->IsMovingAlongPath()) continue;

        const engine::Vector2 center(other->GetTransform().ToWorld(other->CircleCollider()->GetOffset()));
        const float radius = other->CircleCollider()->GetRadius() * other->GetTransform().GetLocalScale().x;
        const float slope = radius * area->characterEvasionYScale;
        if ((engine::Vector2(GetTargetPosition()) - center).LengthSquared() < radius * radius || slope <= 0) continue;

        const engine::Vector3 position = GetTransform().GetPosition();
        const engine::Vector2 offset = engine::Vector2(position) - center;
        const engine::Vector2 distance{std::abs(offset.x), std::abs(offset.y)};
        const float extent = slope * (radius - distance.x);
        if (distance.x > radius || distance.y >= extent) continue;

        // Out of the diamond's quadrant, upwards or sideways as it goes
        const engine::Vector2 side{offset.x < 0 ? -1.0f : 1.0f, offset.y < 0 ? -1.0f : 1.0f};
        const engine::Vector2 motion = engine::Vector2(moveDirection).Normalized();
        const bool isVertical = side.x * motion.x < side.y * motion.y;
        const engine::Vector3 push = isVertical ? engine::Vector3(0, side.y * extent)
                                                : engine::Vector3(side.x * (radius - distance.y / slope), 0);
        if (area->IsOnFloor(engine::Vector2(position + push)) || !area->IsOnFloor(engine::Vector2(position)))
            GetTransform().SetPosition(position + push);
    }
}

} // namespace Vel
