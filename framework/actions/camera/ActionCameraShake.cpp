/*
 * Starts a shake of the main camera and reports how long the step lasts. AssignValues settles
 * strength and time, then Run starts the shake; Skip goes through the same private method with
 * zeros. The shaking itself is left to the camera, which gets strength, time and curve in one
 * call.
 */
#include "actions/camera/ActionCameraShake.h"
#include "camera/BackgroundImage.h"
#include "camera/GameCamera25D.h"
#include "camera/GameCamera2D.h"
#include "camera/MainCamera.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCameraShake)

namespace Vel
{

std::shared_ptr<ActionCameraShake> ActionCameraShake::CreateNew(int intensity, float duration, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionCameraShake>();
    step->shakeIntensity = intensity;
    step->duration = duration;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionCameraShake::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(shakeIntensity, shakeIntensityParameterID);
    bind(duration, durationParameterID);
    // A parameter may hold a negative time: -2 becomes 0 here, before Run can return it as a wait.
    duration = std::max(duration, 0.0f);
}

float ActionCameraShake::Run()
{
    // The first call sets the flag and starts the shake; a second call, after the wait, clears it
    // and returns 0 to end the step.
    isRunning = !isRunning && KickStarter::mainCamera();
    if (!isRunning) return 0;

    Shake(static_cast<float>(shakeIntensity), duration);
    return willWait ? duration : 0;
}

void ActionCameraShake::Skip()
{
    if (KickStarter::mainCamera()) Shake(0, 0);
}

/// What a step calls 10 is a large shake to a flat scene, and more than enough to a picture of it.
void ActionCameraShake::Shake(float intensity, float seconds) const
{
    MainCamera& mainCamera = *KickStarter::mainCamera();
    const bool isFlat = engine::Cast<GameCamera2D>(mainCamera.attachedCamera());
    // An intensity of 10 becomes about 0.30 with a 2D camera and 0.15 with others.
    mainCamera.Shake(intensity / (isFlat ? 33.0f : 67.0f), seconds, cameraShakeEffect, intensityCurve);

    const auto* camera25D = engine::Cast<GameCamera25D>(mainCamera.attachedCamera());
    // The picture has a scale of its own: 10 becomes about 14.9.
    if (camera25D && camera25D->backgroundImage)
        camera25D->backgroundImage->Shake(intensity / 0.67f, seconds, intensityCurve);
}

} // namespace Vel
