#pragma once
#include "camera/CursorInfluenceCamera.h"

namespace engine
{
class AnimationClip;
class ClipPlayer;
} // namespace engine

namespace Vel
{

class Paths;

enum class AnimatedCameraType
{
    PlayWhenActive,
    SyncWithTargetMovement ///< shows as much of the clip as the target has gone of the path
};
ENUM_NAMES(AnimatedCameraType, PlayWhenActive, SyncWithTargetMovement)

/// A camera that a clip moves.
class GameCameraAnimated : public CursorInfluenceCamera
{
    REFLECT(GameCameraAnimated, CursorInfluenceCamera, clip, loopClip, playOnStart, animatedCameraType, pathToFollow)

public:
    engine::Ref<engine::AnimationClip> clip;
    bool loopClip = false;
    bool playOnStart = false;
    AnimatedCameraType animatedCameraType = AnimatedCameraType::PlayWhenActive;
    engine::Ref<Paths> pathToFollow;

    void _Update() override { MoveCamera(); }
    void MoveCameraInstant() override { MoveCamera(); }
    void PlayClip();
    bool IsPlaying();
    /// Of the path, from 0 to 1.
    float GetProgress() const;

protected:
    void OnStarted() override;

private:
    engine::Ref<engine::ClipPlayer> clipPlayer;
    float pathLength = 0;

    engine::ClipPlayer* Animation();
    void MoveCamera();
};

} // namespace Vel
