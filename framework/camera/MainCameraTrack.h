#pragma once
#include "engine/core/Ref.h"
#include "engine/timeline/Timeline.h"

namespace Vel
{

class _Camera;

/// Game cameras in a timeline: while their clips play, the player sees through them.
class MainCameraTrack : public engine::TimelineTrack
{
    REFLECT(MainCameraTrack, engine::TimelineTrack, callCustomEvents, setsCameraAfterRunning)

public:
    bool callCustomEvents = false;       ///< tells when the camera changes
    bool setsCameraAfterRunning = false; ///< the last camera stays when its clip is over

    std::shared_ptr<engine::TimelineBehaviour> CreateMixer(engine::TimelineDirector& director) override;
};

/// The view of one game camera.
class MainCameraShot : public engine::TimelineShot
{
    REFLECT(MainCameraShot, engine::TimelineShot, gameCamera, shakeIntensity)

public:
    std::string gameCamera; ///< the name of its object
    float shakeIntensity = 0;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class MainCameraPlayableBehaviour : public engine::TimelineBehaviour
{
    REFLECT(MainCameraPlayableBehaviour, engine::TimelineBehaviour)

public:
    engine::Ref<_Camera> gameCamera;
    float shakeIntensity = 0;

    bool IsValid() const { return gameCamera.GetObject() != nullptr; }
};

class MainCameraMixer : public engine::TimelineBehaviour
{
    REFLECT(MainCameraMixer, engine::TimelineBehaviour)

public:
    bool callCustomEvents = false;
    bool setsCameraAfterRunning = false;

    void ProcessFrame(const engine::TimelineFrame& frame) override;
    void OnStop() override;

private:
    engine::Ref<_Camera> lastFrameCamera; ///< told last

    void Announce(_Camera* camera);
};

} // namespace Vel
