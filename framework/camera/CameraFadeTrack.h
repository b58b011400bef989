/*
 * Declares the parts of a timeline track that lays textures over the picture: the track makes the
 * mixer, and each shot makes a behaviour that carries its texture. The mixer alone talks to the
 * main camera, setting the override in each processed frame and releasing it when it stops.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/timeline/Timeline.h"

namespace engine
{
class Texture;
}

namespace Vel
{

/// Textures in a timeline that cover the picture.
class CameraFadeTrack : public engine::TimelineTrack
{
    REFLECT(CameraFadeTrack, engine::TimelineTrack)

public:
    std::shared_ptr<engine::TimelineBehaviour> CreateMixer(engine::TimelineDirector& director) override;
};

class CameraFadeShot : public engine::TimelineShot
{
    REFLECT(CameraFadeShot, engine::TimelineShot, overlayTexture)

public:
    engine::Ref<engine::Texture> overlayTexture;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class CameraFadePlayableBehaviour : public engine::TimelineBehaviour
{
    REFLECT(CameraFadePlayableBehaviour, engine::TimelineBehaviour)

public:
    // Filled by CameraFadeShot::CreateBehaviour and read by the mixer.
    engine::Ref<engine::Texture> overlayTexture;

    bool IsValid() const { return overlayTexture.GetObject() != nullptr; }
};

/// Of two that overlap the later one shows alone.
class CameraFadeMixer : public engine::TimelineBehaviour
{
    REFLECT(CameraFadeMixer, engine::TimelineBehaviour)

public:
    void ProcessFrame(const engine::TimelineFrame& frame) override;
    void OnStop() override;
};

} // namespace Vel
