/*
 * Shifts a layer of the scene according to the main camera, the cursor or a chosen transform. The
 * place it had at initialisation is the base; UpdateOffset reads the source, limits it, and works
 * out a new local position from that base. If a background constrains a limited axis, the layer is
 * placed from the background's edge instead. While enabled it is registered with the state
 * handler.
 */
#include "camera/Parallax2D.h"
#include "camera/GameCamera2D.h"
#include "camera/MainCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"

REGISTER_TYPE(Vel::Parallax2D)

namespace Vel
{

void Parallax2D::OnEnabled()
{
    // OnStarted runs this again, which gives a second chance if there was no state handler at
    // first.
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void Parallax2D::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

void Parallax2D::Initialise()
{
    // The later offsets are added to this and not to the current position, so they don't pile up
    // from frame to frame.
    start = engine::Vector2(GetTransform().GetLocalPosition());
}

void Parallax2D::ReadOffset()
{
    switch (reactsTo)
    {
    case ParallaxReactsTo::Camera:
    {
        const MainCamera* mainCamera = KickStarter::mainCamera();
        auto* camera2D = mainCamera ? engine::Cast<GameCamera2D>(mainCamera->attachedCamera()) : nullptr;
        const engine::Camera* lens = camera2D ? camera2D->Camera() : nullptr;
        const engine::Transform* view = KickStarter::CameraMainTransform();
        // A perspective GameCamera2D shifts its picture through the projection, so its offset is
        // followed rather than the main camera's position.
        if (lens && !lens->isOrthographic) perspectiveOffset = mainCamera->GetPerspectiveOffset();
        else if (view) perspectiveOffset = engine::Vector2(view->GetPosition());
        break;
    }
    case ParallaxReactsTo::Cursor:
        if (const PlayerInput* input = KickStarter::playerInput())
        {
            const engine::Vector2 cursor = input->GetMousePosition(), size = VelScreen::safeArea().Size();
            // Runs from 1 to about -1 across the safe area. With a width of 1000, x = 1 gives 1, x
            // = 501 gives 0 and x = 1000 gives -0.998.
            perspectiveOffset = {(1 - cursor.x) / (size.x / 2) + 1, (1 - cursor.y) / (size.y / 2) + 1};
        }
        break;
    case ParallaxReactsTo::Transform:
        // If the transform is missing, the offset from the last reading stays.
        if (transformToReactTo) perspectiveOffset = engine::Vector2(transformToReactTo->GetPosition());
        break;
    }
    // Limits the source's value, before depth and the layer's own offset come in.
    if (limitX) perspectiveOffset.x = _Camera::ConstrainAxis(perspectiveOffset.x, {minX, maxX}, false);
    if (limitY) perspectiveOffset.y = _Camera::ConstrainAxis(perspectiveOffset.y, {minY, maxY}, false);
}

void Parallax2D::UpdateOffset()
{
    if (!xScroll && !yScroll) return;

    ReadOffset();
    const bool hasBackground = reactsTo == ParallaxReactsTo::Camera && backgroundConstraint;
    const bool isXOnBackground = hasBackground && limitX, isYOnBackground = hasBackground && limitY;
    engine::Vector2 onBackground;
    // Asked for just when a scrolling axis needs it, since it logs a warning without an
    // orthographic camera.
    if ((xScroll && isXOnBackground) || (yScroll && isYOnBackground)) onBackground = FindPlaceOnBackground();

    engine::Vector3 place = GetTransform().GetLocalPosition();
    // With a start of 2, a source at 10, a depth of 0.5 and an offset of 1, the layer lies at 8. A
    // background edge replaces the start too.
    if (xScroll) place.x = isXOnBackground ? onBackground.x : start.x + perspectiveOffset.x * depth + xOffset;
    if (yScroll) place.y = isYOnBackground ? onBackground.y : start.y + perspectiveOffset.y * depth + yOffset;
    GetTransform().SetLocalPosition(place);
}

/// On the edges, and from there on with the view.
engine::Vector2 Parallax2D::FindPlaceOnBackground() const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera || !camera->isOrthographic)
    {
        VelDebug::LogWarning(
            GetName() +
                " cannot use background for parallax constraint unless the Main Camera uses Orthographic projection.",
            this);
        return {};
    }
    const engine::Bounds bounds = backgroundConstraint->GetBounds();
    const engine::Vector3 low = bounds.Min(), high = bounds.Max();
    // The opposite corners of the view in world space, to be compared with the edges of the
    // background.
    const engine::Vector3 viewLow = camera->ViewportToWorld({0, 0, camera->near});
    const engine::Vector3 viewHigh = camera->ViewportToWorld({1, 1, camera->near});

    // Holds the edge until the view has passed it, then follows by the depth. For an edge at 10
    // and a depth of 0.5, a view at 8 gives 10 and one at 14 gives 12. The other function mirrors
    // this for the high edges.
    const auto fromLow = [this](float edge, float view) { return edge + std::max(view - edge, 0.0f) * depth; };
    const auto fromHigh = [this](float edge, float view) { return edge + std::min(view - edge, 0.0f) * depth; };
    const bool isLeft = horizontalConstraint == HorizontalParallaxConstraint::Left;
    const bool isBottom = verticalConstraint == VerticalParallaxConstraint::Bottom;
    return {xOffset + (isLeft ? fromLow(low.x, viewLow.x) : fromHigh(high.x, viewHigh.x)),
            yOffset + (isBottom ? fromLow(low.y, viewLow.y) : fromHigh(high.y, viewHigh.y))};
}

} // namespace Vel
