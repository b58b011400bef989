/*
 * Converts points between world, viewport and screen, builds the matrices for it and checks
 * cameras in loaded data. World points pass through `GetWorldToCamera` and `GetProjection` to the
 * viewport and through `GetPixelRect` to pixels; the way back inverts the same matrices. The
 * screen methods only chain the viewport ones. In all of them z stays the distance ahead of the
 * camera, not a projected depth.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Renderers.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/DataReader.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Transform.h"
#include <algorithm>

REGISTER_TYPE(engine::Camera)

namespace engine
{

namespace
{

void CheckCamera(const Camera& camera, const DataReader::ReportFault& report)
{
    if (camera.isOrthographic && camera.size <= 0) report("'size' must be above 0");
    // The negated range also reports NaN, which fails every comparison.
    if (!camera.isOrthographic && !(camera.fieldOfView > 0 && camera.fieldOfView < 180))
        report("'fieldOfView' must be between 0 and 180");
}

bool CanSee(const Camera& camera, const SpriteRenderer* picture)
{
    // The view looks along -z, so the sign is turned to get the distance ahead. Only depth is
    // tested, not whether the picture lies off to one side. With the picture at z 0, an unturned
    // camera at z 0 gets 0, which is nearer than a `near` of 0.3; at z -10 it gets 10.
    const float distance = -camera.GetWorldToCamera().MultiplyPoint(picture->GetTransform().GetPosition()).z;
    return distance >= camera.near && distance <= camera.far;
}

void CheckWhatCamerasSee(const Scene& scene, const DataReader::ReportFault& report)
{
    if (!scenes.FindAllIn<MeshRenderer>(scene, true).empty()) return; // they may be all that a camera is to see

    const std::vector<SpriteRenderer*> pictures = scenes.FindAllIn<SpriteRenderer>(scene, true);
    const std::vector<Camera*> cameras = scenes.FindAllIn<Camera>(scene, true);
    for (const Camera* camera : cameras)
    {
        // The main camera may take over the place of another one.
        const bool isElsewhere = camera->Owner().tag == "MainCamera" && cameras.size() > 1;
        // A camera with fewer layers or its own target may rightly have none of these pictures
        // ahead, so it isn't reported.
        const bool seesAll = camera->visibleLayers == allLayers && !camera->target;
        const auto isSeen = [&](const SpriteRenderer* picture) { return CanSee(*camera, picture); };
        if (pictures.empty() || isElsewhere || !seesAll || std::ranges::any_of(pictures, isSeen)) continue;

        report("the camera '" + camera->GetName() + "' has no picture in front of it; it looks along z, so its " +
               "'position' should be [0, 0, -10] or so");
    }
}

// The constant exists for its initializer, which registers the checks during static
// initialization.
const bool areCamerasChecked = DataReader::AddCheck(CheckCamera) && DataReader::AddCheck(CheckWhatCamerasSee);

} // namespace

Camera* Camera::GetMain()
{
    return renderers.FindMainCamera();
}

void Camera::OnEnabled()
{
    renderers.Add(*this);
}

Rect Camera::GetPixelRect() const
{
    const auto width = static_cast<float>(target ? target->GetWidth() : painter.GetWidth());
    const auto height = static_cast<float>(target ? target->GetHeight() : painter.GetHeight());
    return {viewport.x * width, viewport.y * height, viewport.width * width, viewport.height * height};
}

float Camera::GetAspect() const
{
    const Rect rect = GetPixelRect();
    // An empty area gives 1, which keeps a division by zero out of the projection.
    return rect.width > 0 && rect.height > 0 ? rect.width / rect.height : 1;
}

Matrix4 Camera::GetProjection() const
{
    if (ownProjection) return *ownProjection;

    const float aspect = GetAspect();
    // `size` is half the height, so half the width is `size * aspect`: a size of 5 at an aspect of
    // 2 shows 20 by 10 units.
    Matrix4 projection = isOrthographic ? Matrix4::Orthographic(-size * aspect, size * aspect, -size, size, near, far)
                                        : Matrix4::Perspective(fieldOfView, aspect, near, far);
    if (isPhysical && !isOrthographic)
    {
        // The third column is multiplied by z and then divided by w, which is -z in perspective,
        // so the shift is the same at every distance. The view spans 2 units from -1 to 1, hence
        // the factor: a shift of 0.5 moves the picture by half its width.
        projection(0, 2) = 2 * lensShift.x;
        projection(1, 2) = 2 * lensShift.y;
    }
    return projection;
}

Matrix4 Camera::GetWorldToCamera() const
{
    const Transform& transform = GetTransform();
    // The object's own scale is left out, so scaling it doesn't change the view. The -1 turns the
    // forward axis into the view's -z.
    return Matrix4::TRS(transform.GetPosition(), transform.GetRotation(), {1, 1, -1}).Inverse();
}

Vector3 Camera::WorldToViewport(const Vector3& point) const
{
    const Vector3 seen = GetWorldToCamera().MultiplyPoint(point);
    const Vector3 projected = GetProjection().MultiplyPointProjective(seen);
    return {(projected.x + 1) / 2, (projected.y + 1) / 2, -seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& point) const
{
    // Finds the point on the near and on the far plane, then goes along the line between them to
    // the wanted distance. With near 1, far 11 and a distance of 6, `way` is (-6 + 1) / (-11 + 1)
    // = 0.5. It is unclamped, so distances outside the planes work too.
    const Matrix4 toCamera = GetProjection().Inverse();
    const Vector3 start = toCamera.MultiplyPointProjective({point.x * 2 - 1, point.y * 2 - 1, -1});
    const Vector3 end = toCamera.MultiplyPointProjective({point.x * 2 - 1, point.y * 2 - 1, 1});
    // Without any depth between the ends, `way` would divide by zero.
    if (start.z == end.z) return GetTransform().GetPosition();

    const float way = (-point.z - start.z) / (end.z - start.z);
    return GetWorldToCamera().Inverse().MultiplyPoint(LerpUnclamped(start, end, way));
}

Vector3 Camera::ScreenToViewport(const Vector3& point) const
{
    const Rect rect = GetPixelRect();
    if (rect.width == 0 || rect.height == 0) return {0, 0, point.z};
    return {(point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height, point.z};
}

Vector3 Camera::ViewportToScreen(const Vector3& point) const
{
    const Rect rect = GetPixelRect();
    return {rect.x + point.x * rect.width, rect.y + point.y * rect.height, point.z};
}

Vector3 Camera::WorldToScreen(const Vector3& point) const
{
    return ViewportToScreen(WorldToViewport(point));
}

Vector3 Camera::ScreenToWorld(const Vector3& point) const
{
    return ViewportToWorld(ScreenToViewport(point));
}

Ray Camera::GetViewportRay(Vector2 point) const
{
    // Going through two points at different distances suits both lenses: the rays come out
    // parallel in orthographic views and spread in perspective.
    const Vector3 start = ViewportToWorld({point.x, point.y, near});
    return {start, (ViewportToWorld({point.x, point.y, far}) - start).Normalized()};
}

} // namespace engine
