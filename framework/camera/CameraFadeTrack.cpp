/*
 * Feeds timeline shots to the main camera as overlay textures. Each shot hands its texture to a
 * behaviour, and the mixer picks one active behaviour in each frame and passes its texture and
 * weight on, until OnStop gives the override back.
 */
#include "camera/CameraFadeTrack.h"
#include "camera/MainCamera.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/timeline/ActiveInputs.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::CameraFadeTrack)
REGISTER_TYPE(Vel::CameraFadeShot)
REGISTER_TYPE(Vel::CameraFadePlayableBehaviour)
REGISTER_TYPE(Vel::CameraFadeMixer)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour> CameraFadeTrack::CreateMixer(engine::TimelineDirector& /*director*/)
{
    return std::make_shared<CameraFadeMixer>();
}

std::shared_ptr<engine::TimelineBehaviour> CameraFadeShot::CreateBehaviour(engine::TimelineDirector& /*director*/)
{
    auto behaviour = std::make_shared<CameraFadePlayableBehaviour>();
    behaviour->overlayTexture = overlayTexture;
    return behaviour;
}

void CameraFadeMixer::ProcessFrame(const engine::TimelineFrame& frame)
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return;

    // With no shot active the override is still set, but with a null texture; it is released only
    // in OnStop.
    const ActiveInputs<CameraFadePlayableBehaviour> active(frame);
    mainCamera->SetTimelineFadeOverride(active.latest ? active.latest->overlayTexture.Get() : nullptr,
                                        active.latestInput.weight);
}

void CameraFadeMixer::OnStop()
{
    if (MainCamera* mainCamera = KickStarter::mainCamera()) mainCamera->ReleaseTimelineFadeOverride();
}

} // namespace Vel
