/*
 * Plays the save logo's animation on a SaveEvent and keeps its canvas on the main camera. The
 * camera is taken at the start and again on each SetMainCamera event, since the canvas keeps the
 * one it was given.
 */
#include "game/services/utility/SaveLogoModule.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Tinmoor2::Utility::SaveLogoModule)

namespace Tinmoor2::Utility
{

void SaveLogoModule::OnEnabled()
{
    EventAggregator::Subscribe(this, &SaveLogoModule::ShowLogo);
    EventAggregator::Subscribe(this, &SaveLogoModule::SetLogoCamera);
}

void SaveLogoModule::OnDisabled()
{
    // Each handler subscribed in OnEnabled needs its counterpart here.
    EventAggregator::Unsubscribe(this, &SaveLogoModule::ShowLogo);
    EventAggregator::Unsubscribe(this, &SaveLogoModule::SetLogoCamera);
}

void SaveLogoModule::FollowMainCamera()
{
    // The camera may be null when there is no main camera.
    if (logoCanvas) logoCanvas->camera = Vel::KickStarter::CameraMain();
}

void SaveLogoModule::ShowLogo(engine::Object* /*sender*/, const SaveLogo::SaveEvent& /*event*/)
{
    if (saveLogoAnimator) saveLogoAnimator->SetTrigger("show");
}

void SaveLogoModule::SetLogoCamera(engine::Object* /*sender*/, const SaveLogo::SetMainCamera& /*event*/)
{
    FollowMainCamera();
}

} // namespace Tinmoor2::Utility
