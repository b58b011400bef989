/*
 * Plays a clip on a camera, either by itself or frame by frame according to how far the target has
 * come along a path. For the path, OnStarted has to measure pathLength first: GetProgress divides
 * by it and gives 0 while it isn't positive. Both ways share the ClipPlayer that Animation finds
 * and keeps.
 */
#include "camera/GameCameraAnimated.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::GameCameraAnimated)

namespace Vel
{

void GameCameraAnimated::OnStarted()
{
    CursorInfluenceCamera::OnStarted();
    if (animatedCameraType == AnimatedCameraType::PlayWhenActive)
    {
        if (playOnStart) PlayClip();
        return;
    }
    if (!pathToFollow) return;

    pathLength = pathToFollow->GetTotalLength();
    ResetTarget();
    if (target) MoveCameraInstant();
}

engine::ClipPlayer* GameCameraAnimated::Animation()
{
    // Looked up once and then kept. As long as none is found, each call searches and warns again,
    // and returns null.
    if (!clipPlayer) clipPlayer = GetComponent<engine::ClipPlayer>();
    if (!clipPlayer)
        VelDebug::LogWarning("Cannot play animation on " + GetName() + " - no Animation component is attached.", this);
    return clipPlayer;
}

void GameCameraAnimated::PlayClip()
{
    if (!clip || animatedCameraType != AnimatedCameraType::PlayWhenActive) return;

    AdvGame::PlayAnimClip(Animation(), 0, clip, engine::ClipBlend::Blend,
                          loopClip ? engine::ClipWrap::Loop : engine::ClipWrap::Once);
}

bool GameCameraAnimated::IsPlaying()
{
    // Without a clip the player isn't even looked up, so asking causes no warning.
    engine::ClipPlayer* animation = clip ? Animation() : nullptr;
    const engine::PlayedClip* played = animation ? animation->Find(clip->GetName()) : nullptr;
    return played && played->isEnabled;
}

void GameCameraAnimated::MoveCamera()
{
    if (!target || !clip || animatedCameraType != AnimatedCameraType::SyncWithTargetMovement) return;

    AdvGame::PlayAnimClipFrame(Animation(), 0, clip, engine::ClipBlend::Blend, engine::ClipWrap::Once, nullptr,
                               GetProgress());
}

float GameCameraAnimated::GetProgress() const
{
    if (!target || !pathToFollow || pathToFollow->nodes.size() < 2 || pathLength <= 0) return 0;

    // As long as the path comes nearer to the target, on the ground
    const auto flatten = [](const engine::Vector3& point) { return engine::Vector2(point.x, point.z); };
    const engine::Vector2 place = flatten(target->GetPosition());
    float nearestDistance = std::numeric_limits<float>::infinity(), length = 0, progress = 0;
    // Of two segments 4 and 6 long, a target halfway along the second gives (4 + 3) / 10, or 0.7.
    for (std::size_t i = 0; i + 1 < pathToFollow->nodes.size(); i++)
    {
        const engine::Vector3 &from = pathToFollow->nodes[i], &to = pathToFollow->nodes[i + 1];
        const engine::Vector2 start = flatten(from), way = flatten(to) - start;
        const float groundLength = way.LengthSquared();
        // A segment that goes straight up has no length on the ground, so its start stands for it
        // and nothing is divided by 0.
        const float part = groundLength > 0 ? engine::Clamp01(Dot(place - start, way) / groundLength) : 0;
        const float distance = Distance(place, start + way * part);
        // Stops at the first segment that is farther away than the one before. A later stretch
        // that passes close to the target therefore can't make the clip jump ahead.
        if (distance > nearestDistance) break;

        // The nearest point is sought on the ground, but the length counts height too, so slopes
        // take their full share of the clip.
        const float segmentLength = Distance(from, to);
        if (distance < nearestDistance) progress = (length + segmentLength * part) / pathLength;
        nearestDistance = distance;
        length += segmentLength;
    }
    return progress;
}

} // namespace Vel
