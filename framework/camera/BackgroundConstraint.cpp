/*
 * Works out how far a camera may move before its view leaves a background. It measures half the
 * view and half the background on both screen axes, zooms in or warns where the view is larger,
 * and then writes a range for each axis asked for. The zoom is remembered between calls so that it
 * can be undone.
 */
#include "camera/BackgroundConstraint.h"
#include "camera/_Camera.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"

namespace Vel
{

engine::Vector2 BackgroundConstraint::GetAxes(const engine::Vector3& place)
{
    return {place.x, SceneSettings::IsTopDown() ? place.z : place.y};
}

void BackgroundConstraint::Update(_Camera& camera, const engine::Renderer& background, bool zoomsIn,
                                  engine::Vector2* horizontal, engine::Vector2* vertical)
{
    engine::Camera* lens = camera.Camera();
    if (!lens) return;

    // Measured as it will be shown
    const engine::Rect ownViewport = lens->viewport;
    // The main camera's viewport is borrowed for measuring and given back at the end.
    if (const engine::Camera* main = KickStarter::CameraMain()) lens->viewport = main->viewport;
    // If a size of 6 was reduced to 5 last time and is still 5, it goes back to 6 before
    // measuring. Any other size was set elsewhere and counts as the new starting point.
    if (zoomedSize != 0 && lens->size == zoomedSize) lens->size = sizeBeforeZoom;
    sizeBeforeZoom = lens->size;
    zoomedSize = 0;

    struct Axis
    {
        float engine::Vector2::*part;
        engine::Vector2* range;
        const char* name;
        const char* length;
    };
    const Axis axes[] = {{&engine::Vector2::x, horizontal, "Horizontal", "width"},
                         {&engine::Vector2::y, vertical, "Vertical", "height"}};
    const engine::Bounds bounds = background.GetBounds();
    const engine::Vector2 center = GetAxes(bounds.center), extents = GetAxes(bounds.extents);
    const auto getViewExtents = [&] {
        return GetAxes(lens->ViewportToWorld({1, 1, lens->near}) - lens->ViewportToWorld({0, 0, lens->near})) / 2;
    };

    constexpr float tolerance = 1.0001f;
    const std::string& name = camera.Owner().GetName();
    for (const Axis& axis : axes)
    {
        // Measured anew for each axis, since zooming for the width also shrinks the height. Half a
        // view of 6 against half a background of 5 gives 1.2, and dividing the size by that makes
        // them equal.
        const float ratio = getViewExtents().*axis.part / (extents.*axis.part);
        if (!axis.range || !(ratio > tolerance)) continue;

        if (zoomsIn)
        {
            VelDebug::Log("GameCamera2D '" + name + "' is zoomed out to much to fit the " + axis.name +
                              " background constraint - zooming in to compensate.",
                          &camera);
            lens->size /= ratio;
            zoomedSize = lens->size;
        }
        else
            VelDebug::LogWarning("Cannot properly set " + std::string(axis.name) + " constraint for GameCamera2D '" +
                                     name + "' because the assigned background's " + axis.length +
                                     " is less than the screen's " + axis.length + ".",
                                 &camera);
    }

    const engine::Vector2 viewExtents = getViewExtents();
    for (const Axis& axis : axes)
    {
        if (!axis.range) continue;

        // With center 1, background 8 and view 5, the range is -2 to 4. A view that is too large
        // gives 0, which pins the camera to the center.
        const float play = std::max(extents.*axis.part - viewExtents.*axis.part, 0.0f);
        *axis.range = {center.*axis.part - play, center.*axis.part + play};
    }
    lens->viewport = ownViewport;
}

} // namespace Vel
