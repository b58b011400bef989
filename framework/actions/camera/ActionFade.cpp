/*
 * Fades the main camera in or out and, if asked, waits until the fade is over. Run starts the fade
 * on its first call and then polls the camera on later ones, returning a pause until the camera
 * reports that it is done. Run and Skip share the private Fade, which does nothing without a main
 * camera.
 */
#include "actions/camera/ActionFade.h"
#include "camera/MainCamera.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionFade)

namespace Vel
{

std::shared_ptr<ActionFade> ActionFade::CreateNew(FadeType fadeType, float transitionTime, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionFade>();
    step->fadeType = fadeType;
    step->fadeSpeed = transitionTime;
    // A negative time asks for an instant fade: -1 stays in fadeSpeed, but Fade then uses 0
    // seconds. A time of 0 leaves the flag off, and Run still does not wait.
    step->isInstant = transitionTime < 0;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionFade::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(tempTexture, tempTextureParameterID);
    bind(fadeSpeed, fadeSpeedParameterID);
}

float ActionFade::Run()
{
    if (isRunning) isRunning = KickStarter::mainCamera()->isFading();
    else
    {
        Fade(fadeSpeed);
        isRunning = willWait && fadeSpeed > 0 && !isInstant;
    }
    return isRunning ? defaultPauseTime : 0;
}

bool ActionFade::CanFinish() const
{
    return IsDriven(KickStarter::mainCamera());
}

void ActionFade::Fade(float seconds) const
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    // Ends a crossfade before either kind of fade begins.
    mainCamera->StopCrossfade();
    if (isInstant) seconds = 0;
    if (fadeType == FadeType::fadeIn)
        mainCamera->FadeIn(seconds, forceCompleteTransition, cameraFadePauseBehaviour, fadeCurve);
    else
        mainCamera->FadeOut(seconds, setTexture ? tempTexture.Get() : nullptr, forceCompleteTransition,
                            cameraFadePauseBehaviour, fadeCurve);
}

} // namespace Vel
