/*
 * Lets timeline clips decide what the main camera shows and how strongly it shakes. The track
 * makes a mixer and passes its two flags on; a shot makes a behaviour with its camera and shake.
 * On a frame the mixer takes up to two active clips, works out a pair of cameras with a weight,
 * and gives them to the main camera as an override. OnStop gives the view back to the attached
 * camera.
 */
#include "camera/MainCameraTrack.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/ActiveInputs.h"
#include "engine/timeline/TimelineDirector.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::MainCameraTrack)
REGISTER_TYPE(Vel::MainCameraShot)
REGISTER_TYPE(Vel::MainCameraPlayableBehaviour)
REGISTER_TYPE(Vel::MainCameraMixer)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour> MainCameraTrack::CreateMixer(engine::TimelineDirector& /*director*/)
{
    auto mixer = std::make_shared<MainCameraMixer>();
    mixer->callCustomEvents = callCustomEvents;
    mixer->setsCameraAfterRunning = setsCameraAfterRunning;
    return mixer;
}

std::shared_ptr<engine::TimelineBehaviour> MainCameraShot::CreateBehaviour(engine::TimelineDirector& director)
{
    auto behaviour = std::make_shared<MainCameraPlayableBehaviour>();
    // The clip has just a name, which the director resolves here. If that fails, the behaviour's
    // camera stays empty and the mixer treats it as none.
    if (const engine::SceneObject* object = director.FindReference(gameCamera))
        behaviour->gameCamera = object->GetComponent<_Camera>();
    behaviour->shakeIntensity = shakeIntensity;
    return behaviour;
}

void MainCameraMixer::ProcessFrame(const engine::TimelineFrame& frame)
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    const ActiveInputs<MainCameraPlayableBehaviour> active(frame);
    const auto *first = active.earlier, *second = active.latest;
    const engine::TimelineInput& input = active.latestInput;
    constexpr float full = 0.9999f; // one that leads up to the next clip falls short of 1
    float weight = !second ? 0 : input.weight >= full ? 1 : input.weight;
    bool isForward = false;
    if (first)
    {
        // Towards the clip that began later
        const engine::TimelineInput& other = active.earlierInput;
        isForward = input.time > other.time || (input.time == other.time && input.duration >= other.duration);
        if (!isForward)
        {
            // Swapping the clips turns the weight round too, so the blend stays the same: 0.3
            // towards one is 0.7 towards the other.
            std::swap(first, second);
            weight = 1 - weight;
        }
    }
    else if (second) isForward = weight >= 1 || input.time < input.duration / 2;

    _Camera* camera1 = first ? first->gameCamera.Get() : nullptr;
    _Camera* camera2 = second ? second->gameCamera.Get() : nullptr;
    // Blended like the view: shakes of 2 and 4 at a weight of 0.25 give 2.5. A lone clip's shake
    // fades with its weight.
    const float shake =
        (first ? first->shakeIntensity : 0) * (1 - weight) + (second ? second->shakeIntensity : 0) * weight;
    // Without a camera in either place this releases the override at once.
    mainCamera->SetTimelineOverride(camera1, camera2, weight, shake);

    _Camera* shown = isForward ? camera2 : camera1;
    if (callCustomEvents) Announce(shown ? shown : mainCamera->attachedCamera());
    // Waits for the full weight, so the switch isn't seen. The check for the attached camera
    // avoids switching anew on each frame.
    if (setsCameraAfterRunning && isForward && weight >= 1 && camera2 && mainCamera->attachedCamera() != camera2)
        mainCamera->SetGameCamera(camera2);
}

void MainCameraMixer::Announce(_Camera* camera)
{
    // ProcessFrame calls this on each frame, so the event goes out just when the camera differs
    // from the one told last.
    if (camera == lastFrameCamera) return;

    _Camera* previous = std::exchange(lastFrameCamera, camera);
    EventManager::Call_OnSwitchCamera(previous, camera, 0);
}

void MainCameraMixer::OnStop()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    // Released first, as the attached camera is then the one in view. Forgetting the last camera
    // lets the next run begin without a previous one.
    mainCamera->ReleaseTimelineOverride();
    if (callCustomEvents) Announce(mainCamera->attachedCamera());
    lastFrameCamera = nullptr;
}

} // namespace Vel
