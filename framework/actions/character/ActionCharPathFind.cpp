/*
 * Walks a character to a marker, a hotspot's marker or a position, straight or by the scene's
 * navigation, and may turn it afterwards. The first run fixes `target` and sets the way; later
 * runs check on it until the character arrives, comes within `minDistance` of the marker or runs
 * out of time. Skipping uses the same `Move` and then finishes the way at once. While `isRunning`
 * is set, the target and time found by the first run stay in force, which is why several methods
 * ask for it.
 */
#include "actions/character/ActionCharPathFind.h"
#include "actions/character/WalkingTime.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/Marker.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharPathFind)

namespace Vel
{

std::shared_ptr<ActionCharPathFind> ActionCharPathFind::CreateNew(Char* charToMove, Marker* marker, PathSpeed pathSpeed,
                                                                  bool usePathfinding, bool waitUntilFinish,
                                                                  bool turnToFaceAfter)
{
    const auto step = Action::CreateNew<ActionCharPathFind>();
    step->charToMove = charToMove;
    step->marker = marker;
    step->speed = pathSpeed;
    step->pathFind = usePathfinding;
    step->willWait = waitUntilFinish;
    step->faceAfter = turnToFaceAfter;
    return step;
}

// --- Before it runs ---

void ActionCharPathFind::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer) runtimeChar = AssignPlayer(playerID, parameters, playerParameterID);
    else bind(runtimeChar, charToMove, charToMoveID, charToMoveParameterID);
    runtimeMarker = FindMarker(parameters);
    bind(nodeIndex, nodeIndexParameterID);
    bind(maxTime, maxTimeParameterID);
    bind(positionOffset, positionOffsetParameterID);
    isFacingAfter = false;
}

Marker* ActionCharPathFind::FindMarker(const ActionParameters& parameters) const
{
    // The ID may name a hotspot, whose own marker is then the goal. The empty fallback keeps
    // `marker` out of this first search; it has its turn below.
    const Hotspot* hotspot = AssignFile(parameters, markerParameterID, markerID, engine::Ref<Hotspot>(), false);
    if (hotspot && hotspot->walkToMarker) return hotspot->walkToMarker;
    return AssignFile(parameters, markerParameterID, markerID, marker);
}

engine::Vector3 ActionCharPathFind::GetPlaceOfMarker() const
{
    const auto* path = runtimeMarker->GetComponent<Paths>();
    const int count = path ? static_cast<int>(path->nodes.size()) : 0;
    if (count == 0) return runtimeMarker->Position();

    switch (movePathNode)
    {
    case MovePathNode::Random: return path->nodes[engine::random.Range(0, count)];
    case MovePathNode::Closest: return path->nodes[path->GetNearestNode(runtimeChar->GetTransform().GetPosition())];
    case MovePathNode::Specific:
        if (nodeIndex >= 0 && nodeIndex < count) return path->nodes[nodeIndex];
        break;
    case MovePathNode::First: break;
    }
    return runtimeMarker->Position();
}

std::optional<engine::Vector3> ActionCharPathFind::GetPathPosition() const
{
    // Without a marker the offset is the place itself, so an offset of zero means that no goal was
    // given.
    if (!runtimeMarker && positionOffset == engine::Vector3()) return std::nullopt;

    engine::Vector3 place = runtimeMarker ? GetPlaceOfMarker() : engine::Vector3();
    if (runtimeMarker && SceneSettings::ActInScreenSpace()) place = AdvGame::GetScreenNavMesh(place);
    place += positionOffset;
    return SceneSettings::IsEngine2D() ? runtimeChar->GetSmartPosition(place) : place;
}

// --- Its run ---

float ActionCharPathFind::Run()
{
    if (isRunning)
    {
        isRunning = runtimeChar->IsPathfinding() ? GoesOn() : IsTurningAfter();
        return isRunning ? defaultPauseTime : 0;
    }
    const std::optional<engine::Vector3> place = runtimeChar ? GetPathPosition() : std::nullopt;
    if (!place) return 0;
    if (!runtimeChar->GetComponent<Paths>())
    {
        LogWarning("Cannot move a character with no Paths component", runtimeChar);
        return 0;
    }
    target = *place;
    currentTimer = maxTime;
    wayTime = 0;

    const float distance = Distance(runtimeChar->GetTransform().GetPosition(), target);
    const bool isThere = distance <= KickStarter::settingsManager()->GetDestinationThreshold(0.1f);
    if (!runtimeChar->IsActivePlayer()) runtimeChar->StopFollowing();
    if (isThere) runtimeChar->EndPath();
    else if (distance <= minDistance) return 0;
    else Move();
    isRunning = willWait && (!isThere || faceAfter);
    return isRunning ? defaultPauseTime : 0;
}

bool ActionCharPathFind::CanFinish() const
{
    return IsDriven(runtimeChar);
}

void ActionCharPathFind::Move()
{
    std::vector<engine::Vector3> way{target};
    const engine::Vector3 start = runtimeChar->GetTransform().GetPosition();
    const NavigationManager* navigation = pathFind ? KickStarter::navigationManager() : nullptr;
    if (navigation && navigation->navigationEngine)
        way = navigation->navigationEngine->GetPointsArray(start, target, runtimeChar);
    for (std::size_t point = 0; point < way.size(); ++point)
    {
        // The first leg that comes within `minDistance` is cut short there and later points are
        // dropped. The new size also ends the loop.
        const std::optional<engine::Vector3> end = FindNearPlace(point == 0 ? start : way[point - 1], way[point]);
        if (!end) continue;
        way[point] = *end;
        way.resize(point + 1);
    }
    runtimeChar->MoveAlongPoints(way, speed == PathSpeed::Run, pathFind);
    // Remembered so that `HasMetMarker` can tell whether the character has since been given
    // another goal.
    wayEnd = runtimeChar->GetTargetPosition(true);
    if (runtimeChar->IsPathfinding()) runtimeChar->GetPath()->affectY = !pathFind && doFloat;
    // A skip in mid-walk comes through here too, and the time found at the start has to stand.
    if (isRunning) return;
    wayTime = GetWalkingTime(*runtimeChar);
    if (doTimeLimit) wayTime = std::min(wayTime, maxTime);
}

std::optional<engine::Vector3> ActionCharPathFind::FindNearPlace(const engine::Vector3& from,
                                                                 const engine::Vector3& to) const
{
    const engine::Vector3 way = to - from;
    const float length = way.Length();
    if (minDistance <= 0 || length <= 0) return std::nullopt;

    // It enters the sphere around the target before it is nearest to its centre.
    const float nearest = Dot(target - from, way) / length;
    const float distance = Distance(from + way * (nearest / length), target);
    if (distance > minDistance) return std::nullopt;
    // Half the chord is taken off the nearest point. With a leg from (0, 0, 0) to (10, 0, 0), a
    // target at (6, 3, 0) and `minDistance` 5, `nearest` is 6, `distance` 3 and `entry` 6 - 4 = 2,
    // so it stops at (2, 0, 0).
    const float entry = nearest - std::sqrt(minDistance * minDistance - distance * distance);
    // Below 0 the line enters the sphere before this leg begins; beyond its length, only after it
    // ends.
    if (entry < 0 || entry > length) return std::nullopt;
    return from + way * (entry / length);
}

/// It may be on somebody who walks. Who was sent elsewhere meanwhile passes by.
bool ActionCharPathFind::HasMetMarker() const
{
    constexpr float hair = 0.01f;
    // A marker with a path is left out, as `GetPathPosition` could pick a different node each time
    // it is asked.
    const bool isMarkerGoal = runtimeMarker && !runtimeMarker->GetComponent<Paths>();
    if (minDistance <= 0 || !isMarkerGoal || Distance(runtimeChar->GetTargetPosition(true), wayEnd) > hair)
        return false;
    // Asked anew rather than taken from `target`, since the marker may have moved.
    return Distance(runtimeChar->GetTransform().GetPosition(), *GetPathPosition()) <= minDistance;
}

bool ActionCharPathFind::GoesOn()
{
    if (HasMetMarker())
    {
        runtimeChar->EndPath();
        return IsTurningAfter();
    }
    currentTimer -= engine::clock.GetFrameTime();
    if (!doTimeLimit || currentTimer > 0) return true;

    // `isRunning` is still set until this method returns, so `Skip` keeps the stored target.
    if (onReachTimeLimit == OnReachTimeLimit::TeleportToDestination) Skip();
    else runtimeChar->EndPath();
    return false;
}

bool ActionCharPathFind::IsTurningAfter()
{
    if (!runtimeMarker || !faceAfter) return false;
    // The first call starts the turn, and the ones after it only report on it.
    if (std::exchange(isFacingAfter, true)) return runtimeChar->IsTurning();

    runtimeChar->SetLookDirection(runtimeMarker->ForwardDirection(), false);
    return true;
}

/// By the same way, to where it ends.
void ActionCharPathFind::Skip()
{
    if (!runtimeChar) return;

    if (!isRunning) wayTime = 0;
    // A walk under way keeps its target, as a new look could pick another random node.
    const std::optional<engine::Vector3> place = isRunning ? target : GetPathPosition();
    if (!place) return;
    target = *place;

    if (!runtimeChar->IsActivePlayer()) runtimeChar->StopFollowing();
    const float distance = Distance(runtimeChar->GetTransform().GetPosition(), target);
    const bool isThere = distance <= KickStarter::settingsManager()->GetDestinationThreshold(0.1f);
    if (!isRunning && !isThere && distance <= minDistance) return;

    runtimeChar->EndPath();
    // Who has stopped at the edge of the sphere may be a trace outside it through rounding, and
    // shouldn't be moved again.
    constexpr float tolerance = 1e-3f;
    if (distance > minDistance + tolerance)
    {
        Move();
        runtimeChar->FinishWay();
    }
    // Without waiting, a run doesn't get to the turn, so skipping leaves it out as well.
    if (faceAfter && willWait && runtimeMarker) runtimeChar->SetLookDirection(runtimeMarker->ForwardDirection(), true);
}

} // namespace Vel
