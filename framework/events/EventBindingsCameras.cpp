/*
 * Runs action lists when the camera shakes, when the active camera changes and when a split-screen
 * effect starts or stops. Listen ties the events to a reaction, which tests the camera filter,
 * where there is one to test, and passes the values to Run in the order of GetParameterReferences.
 * A null camera object leaves the receiving parameter unchanged.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventChoices.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"

namespace Vel
{

class EventCameraShake : public EventBase
{
    REFLECT(EventCameraShake, EventBase, camera)

    engine::Ref<_Camera> camera;

    std::vector<Variant> Variants() const override { return {{"Camera/Shake", "OnShakeCamera"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Float, "Duration"}};
    }

    std::string ConditionHelp() const override
    {
        return "Whenever " + Describe("camera", camera, "the active camera") + " is shaken.";
    }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnShakeCamera); }

    // The parameters must be those of the event, even the unused intensity, since the handler
    // casts the method to the event's signature.
    void React(float /*intensity*/, float duration)
    {
        const MainCamera* mainCamera = KickStarter::mainCamera();
        // The event doesn't name a camera, so the filter is compared with the one attached to the
        // main camera at this moment. Without a main camera, just an empty filter passes.
        if (Accepts(camera, mainCamera ? mainCamera->attachedCamera() : nullptr)) Run({duration});
    }
};

class EventCameraSplitScreen : public EventBase
{
    REFLECT(EventCameraSplitScreen, EventBase, camera, startStop)

    engine::Ref<_Camera> camera; ///< only named to designers: the binding runs for every camera
    StartStop startStop = StartStop::Start;

    std::vector<Variant> Variants() const override
    {
        return {{"Camera/Split-screen/Start", "OnCameraSplitScreenStart"},
                {"Camera/Split-screen/Stop", "OnCameraSplitScreenStop"}};
    }
    // Start must be 0 and Stop 1, the places of their entries in Variants.
    int Choice() const override { return static_cast<int>(startStop); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Camera"}};
    }

    std::string ConditionHelp() const override
    {
        const std::string whose = camera ? "camera '" + camera->GetName() + "'s" : "a camera's";
        return "Whenever " + whose + " split-screen effect " + Word(startStop) + "s.";
    }

    void Listen(bool on) override
    {
        // The two events have different signatures, so they need separate calls, with their places
        // in Variants given by hand.
        Hear<&Self::OnStart, 0>(on, EventManager::OnCameraSplitScreenStart);
        Hear<&Self::OnStop, 1>(on, EventManager::OnCameraSplitScreenStop);
    }

    void OnStart(_Camera* splitCamera, CameraSplitOrientation, float, float, bool) { OnStop(splitCamera); }
    void OnStop(_Camera* splitCamera) { Run({ObjectOf(splitCamera)}); }
};

class EventCameraSwitch : public EventBase
{
    REFLECT(EventCameraSwitch, EventBase, camera)

    engine::Ref<_Camera> camera;

    std::vector<Variant> Variants() const override { return {{"Camera/Switch", "OnSwitchCamera"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Camera"}, {ParameterType::Float, "Transition time"}};
    }

    std::string ConditionHelp() const override
    {
        // Reads "changed to 'Hall'." with a camera and "changed." without one.
        return "Whenever the active camera is changed" + Describe(" to", camera, "") + ".";
    }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnSwitchCamera); }

    void React(_Camera* /*fromCamera*/, _Camera* toCamera, float transitionTime)
    {
        // The filter looks at the camera being switched to, not at the one being left.
        if (Accepts(camera, toCamera)) Run({ObjectOf(toCamera), transitionTime});
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventCameraShake)
REGISTER_TYPE(Vel::EventCameraSplitScreen)
REGISTER_TYPE(Vel::EventCameraSwitch)
