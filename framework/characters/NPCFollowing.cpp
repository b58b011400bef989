// Following somebody, and making way for the player
#include "characters/NPC.h"
#include "characters/Player.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "navigation/Paths.h"
#include "scripting/AdvGame.h"

namespace Vel
{

namespace
{

// Null when there is no manager or it has no engine; callers then do without a search for the way.
NavigationEngine* GetNavigation()
{
    const NavigationManager* manager = KickStarter::navigationManager();
    return manager ? manager->navigationEngine.Get() : nullptr;
}

} // namespace

std::vector<engine::Vector3> NPC::FindWay(const engine::Vector3& goal) const
{
    NavigationEngine* navigation = GetNavigation();
    return navigation ? navigation->GetPointsArray(GetTransform().GetPosition(), goal, this)
                      : std::vector<engine::Vector3>();
}

// --- Following ---

void NPC::FollowAssign(Char* newFollowTarget, bool isPlayer, float frequency, float distance, float distanceMax,
                       bool faceWhenIdle, bool randomDirection, bool acrossScenes)
{
    // The active player replaces whatever target was passed, so callers may pass null here.
    if (isPlayer) newFollowTarget = KickStarter::player();

    // Names the first fault in this order. Any of them also ends a following that was already
    // going on.
    const char* fault = !newFollowTarget   ? "no target was set"
                        : frequency <= 0   ? "frequency was zero"
                        : distance <= 0    ? "distance was zero"
                        : distanceMax <= 0 ? "max distance was zero"
                                           : nullptr;
    if (fault)
    {
        StopFollowing();
        VelDebug::LogWarning("NPC " + GetName() + " cannot follow because " + fault + ".", this);
        return;
    }
    followTarget = newFollowTarget;
    followTargetIsPlayer = isPlayer;
    // The first search comes after one full period, unless the distance calls for another pace
    // sooner.
    followFrequency = followUpdateTimer = frequency;
    followDistance = distance;
    followDistanceMax = distanceMax;
    // Keeps the pace from flickering. With distances of 2 and 6 this is 4: it starts to run beyond
    // 6 and goes on running until it is nearer than 4.
    followDistanceMed = (distance + distanceMax) / 2;
    followFaceWhenIdle = faceWhenIdle;
    followRandomDirection = randomDirection;
    // IsPlayer is asked before the cast, which is valid only for a Player.
    followAcrossScenes =
        acrossScenes && newFollowTarget->IsActivePlayer() && IsPlayer() && static_cast<Player*>(this)->ID() >= -1;
}

void NPC::StopFollowing()
{
    // Has to come before the target is cleared, since FollowStop ends the path only while there is
    // one.
    FollowStop();
    followTarget = nullptr;
    followTargetIsPlayer = false;
    followFrequency = 0;
    followDistance = 0;
}

void NPC::FollowStop()
{
    if (followTarget) EndPath();
}

// Measures the way to the target and, when near enough, ends the path and may turn to face it.
// While the NPC evades the player it only measures, or the evasion would be cut short at once. The
// result is the distance from before any of this, and followTarget may be null afterwards.
float NPC::FollowCheckDistance()
{
    const engine::Vector3 way = followTarget->GetTransform().GetPosition() - GetTransform().GetPosition();
    const float distance = way.Length();
    if (distance >= followDistance || isEvadingPlayer) return distance;

    const engine::Ref<Char> target = followTarget;
    // A path to a random point near the target is walked to its end, even when it leads close by.
    if (!followRandomDirection) EndPath();
    // Who hears of the end may have stopped the following.
    if (followTarget == target && !activePath && followFaceWhenIdle) SetLookDirection(GetFacing(way), false);
    return distance;
}

// Checks the distance in each frame with a path, so a change of pace needn't wait for the timer.
void NPC::FollowCheckDistanceMax()
{
    const float distance = FollowCheckDistance();
    if (!followTarget) return;
    const bool wantsOtherPace = isRunning ? distance < followDistanceMed : distance > followDistanceMax;
    if (wantsOtherPace) FollowUpdate();
}

void NPC::FollowUpdate()
{
    // Set first, so an early call for a change of pace also starts the wait afresh.
    followUpdateTimer = followFrequency;
    const float distance = FollowCheckDistance();
    if (!followTarget || distance <= followDistance) return;

    if (!way.own)
    {
        VelDebug::LogWarning("Cannot move a character with no Paths component", &Owner());
        return;
    }
    way.own->pathType = Vel_PathType::ForwardOnly;
    way.own->affectY = true;

    engine::Vector3 goal = followTarget->GetTransform().GetPosition();
    if (SceneSettings::ActInScreenSpace()) goal = AdvGame::GetScreenNavMesh(goal);
    NavigationEngine* navigation = GetNavigation();
    // Picks a point around the target, between the two distances, instead of the target's own
    // position.
    if (navigation && followRandomDirection) goal = navigation->GetPointNear(goal, followDistance, followDistanceMax);

    // With distances of 2 and 6, a distance of 5 goes on running if it already runs but doesn't
    // start a run.
    const bool run = distance > followDistanceMax || (isRunning && distance >= followDistanceMed);
    // Without a navigation engine it goes straight to the goal.
    MoveAlongPoints(navigation ? FindWay(goal) : std::vector{goal}, run, true);
    isEvadingPlayer = false;
}

// --- Making way for the player ---

void NPC::StayAwayFromPlayer()
{
    const Player* player = KickStarter::player();
    if (!player || player == this) return;

    engine::Vector3 away = GetTransform().GetPosition() - player->GetTransform().GetPosition();
    if (away.Length() >= minPlayerDistance) return;
    // On the very same spot there is no direction to normalise, so a tiny step along x stands in.
    if (away == engine::Vector3::Zero) away = {0.01f, 0, 0};

    // Away from the player, to one of the sides, or past him
    const float distance = away.Length();
    // In 2D the axis points into the screen, so that the cross product gives a side within the
    // picture plane.
    const engine::Vector3 up = SceneSettings::IsEngine2D() ? engine::Vector3::Forward : GetTransform().GetUp();
    const engine::Vector3 side = Cross(up, away.Normalized());
    // The first direction with a long enough way wins; if none has one, the NPC stays where it is.
    for (const engine::Vector3& direction : {away, side, -side, -away})
    {
        const std::vector<engine::Vector3> points = TryNavPoint(direction, distance);
        if (points.empty()) continue;

        MoveAlongPoints(points, false, true);
        isEvadingPlayer = true;
        // Puts off the next search for the target by a full period, so that it doesn't undo the
        // evasion straight away.
        followUpdateTimer = followFrequency;
        return;
    }
}

std::vector<engine::Vector3> NPC::TryNavPoint(const engine::Vector3& direction, float currentDistance) const
{
    const engine::Vector3 position = GetTransform().GetPosition();
    // Makes up the missing distance and a fifth more: with a minimum of 1 and the player 0.25
    // away, the goal is 0.9 from here.
    engine::Vector3 goal = position + direction.Normalized() * (minPlayerDistance - currentDistance) * 1.2f;
    if (SceneSettings::ActInScreenSpace()) goal = AdvGame::GetScreenNavMesh(goal);
    else if (SceneSettings::CameraPerspective() == CameraPerspective::ThreeD) goal.y = position.y;

    const std::vector<engine::Vector3> points = FindWay(goal);
    // The way may end short of the goal, at a wall for instance. It counts when its end is at
    // least 0.6 of the minimum distance from where the NPC stands now.
    const bool isFarEnough = !points.empty() && Distance(points.back(), position) >= minPlayerDistance * 0.6f;
    return isFarEnough ? points : std::vector<engine::Vector3>();
}

} // namespace Vel
