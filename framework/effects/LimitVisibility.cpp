/*
 * Turns the renderers of an object on or off by whether the current camera is in a list. The
 * renderers are gathered at creation, and each enabling starts listening for switches of cameras
 * and checks the present camera at once. Each change goes through SetVisibility, which also drops
 * a change still waiting. While the lock is on, switches of cameras are ignored.
 */
#include "effects/LimitVisibility.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/VideoPlayer.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include <algorithm>

REGISTER_TYPE(Vel::LimitVisibility)

namespace Vel
{

void LimitVisibility::OnCreated()
{
    renderers = {GetComponent<engine::Renderer>()};
    if (affectChildren)
    {
        const std::vector<engine::Renderer*> found = Owner().GetComponentsInChildren<engine::Renderer>();
        renderers.assign(found.begin(), found.end());
    }
    if (isLockedOff) SetVisibility(false);
}

void LimitVisibility::OnEnabled()
{
    Upgrade();
    Listen(EventManager::OnSwitchCamera, &LimitVisibility::OnSwitchCamera);

    LookAgain(); // the camera may have changed while the object was inactive
}

void LimitVisibility::LookAgain()
{
    if (isLockedOff) return;
    if (!IsEnabled()) return SetVisibility(true); // it limits nothing

    const MainCamera* mainCamera = KickStarter::mainCamera();
    _Camera* current = mainCamera ? mainCamera->attachedCamera() : nullptr;
    // With no camera to come from and a time of 0, the switch takes effect at once, without the
    // delayed branch.
    if (current && !limitToCameras.empty()) OnSwitchCamera(nullptr, current, 0);
}

void LimitVisibility::Upgrade()
{
    // The single camera joins the list just once and is then cleared, so the call on each enabling
    // adds nothing more.
    if (limitToCamera && !IsListed(limitToCamera)) limitToCameras.push_back(limitToCamera);
    limitToCamera = nullptr;
}

bool LimitVisibility::IsListed(const _Camera* camera) const
{
    return camera && std::ranges::find(limitToCameras, camera, &engine::Ref<_Camera>::Get) != limitToCameras.end();
}

void LimitVisibility::OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime)
{
    if (isLockedOff) return;

    if (IsListed(toCamera)) SetVisibility(!negateEffect);
    else if (IsListed(fromCamera) && transitionTime > 0)
    {
        // It stays in the picture for as long as that is on its way.
        delayedChange.Stop();
        // With negateEffect false, a move of 2 seconds from a listed camera to another one keeps
        // the object visible for those 2 seconds and then hides it.
        delayedChange = StartRoutine(SetVisibilityLater(negateEffect, transitionTime));
    }
    else SetVisibility(negateEffect);
}

engine::Routine LimitVisibility::SetVisibilityLater(bool state, float delay)
{
    co_await engine::Seconds(delay);
    SetVisibility(state);
}

void LimitVisibility::SetVisibility(bool state)
{
    // Without this, a hiding still on its way would take effect after a quick return to a listed
    // camera.
    delayedChange.Stop();
    for (const auto& renderer : renderers)
    {
        if (renderer) renderer->SetEnabled(state);
    }
    if (auto* video = GetComponent<engine::VideoPlayer>()) video->alpha = state ? 1.0f : 0.0f;
}

void LimitVisibility::SetIsLockedOff(bool value)
{
    isLockedOff = value;
    if (isLockedOff) SetVisibility(false);
}

} // namespace Vel
