#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelScreen.h"

REGISTER_TYPE(Vel::MainCamera)

namespace Vel
{

bool MainCamera::IsOrthographic() const
{
    const engine::Camera* camera = GetComponent<engine::Camera>();
    return camera && camera->isOrthographic;
}

bool MainCamera::IsPointInCamera(const engine::Vector2& point) const
{
    const engine::Camera* camera = GetComponent<engine::Camera>();
    return camera && camera->GetPixelRect().Contains(point);
}

void MainCamera::SetGameCamera(_Camera* newCamera)
{
    _attachedCamera = newCamera;
}

void MainCamera::_LateUpdate()
{
    if (overlayFrames > 0) overlayFrames--;
}

engine::Rect MainCamera::GetPlayableScreenArea(bool relativeToScreenSize, bool /*invertY*/) const
{
    if (relativeToScreenSize) return {0, 0, 1, 1};
    return {0, 0, static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height())};
}

float MainCamera::PlayableScreenDiagonalLength() const
{
    return GetPlayableScreenArea(false, false).Size().Length();
}

} // namespace Vel
