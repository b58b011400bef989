/*
 * Fits a canvas to its screen or camera, and turns the objects below it into a flat list of
 * graphics in drawing order. Arranging sets the size and transform of the root before the layout
 * groups run. Drawing walks the tree anew, hands alpha, pointer blocking and clip down from parent
 * to child, and passes the result to a CanvasPainter. The list is a buffer that the next call of
 * FindElements overwrites, so a caller must be done with it by then.
 */
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/ClipArea.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Screen.h"
#include "engine/math/Overlap.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::Canvas)

namespace engine
{
namespace
{

Rect GetScreenRect()
{
    return {0, 0, static_cast<float>(Screen::GetWidth()), static_cast<float>(Screen::GetHeight())};
}

/// Around the rectangle, as the camera sees it.
Rect FindScreenBounds(const RectTransform& rect, const engine::Camera* camera)
{
    // Starts inside out, so that the first corner sets both ends. Without a camera, world units
    // count as pixels.
    Vector2 min(INFINITY, INFINITY), max = -min;
    for (const Vector3& corner : rect.GetWorldCorners())
    {
        const Vector2 point(camera ? camera->WorldToScreen(corner) : corner);
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    return {min.x, min.y, max.x - min.x, max.y - min.y};
}

} // namespace

void Canvas::OnCreated()
{
    if (!GetComponent<RectTransform>()) Owner().AddComponent<RectTransform>();
}

void Canvas::OnEnabled()
{
    Renderer::OnEnabled();
    canvases.Add(*this);
    Arrange();
}

engine::Camera* Canvas::GetCamera() const
{
    if (IsOverlay()) return nullptr;
    return camera ? camera.Get() : engine::Camera::GetMain();
}

float Canvas::GetScaleFactor() const
{
    const auto* scaler = GetComponent<CanvasScaler>();
    return scaler && mode != CanvasMode::World ? scaler->GetScale() : 1;
}

bool Canvas::IsWithinAnother() const
{
    const SceneObject* parent = Owner().GetParent();
    return parent && parent->GetComponentInParents<Canvas>();
}

// --- Layout ---

void Canvas::Arrange()
{
    auto* rect = GetComponent<RectTransform>();
    if (!rect) return;

    FitScreen();
    rect->Arrange();
    for (LayoutGroup* group : Owner().GetComponentsInChildren<LayoutGroup>())
        group->Arrange();
}

void Canvas::FitScreen()
{
    if (mode == CanvasMode::World || IsWithinAnother()) return;

    const float scale = GetScaleFactor();
    // A screen without width or height can make the scale 0, and the size below is divided by it.
    if (scale <= 0) return;

    Vector2 pixels = GetScreenRect().Size();
    Vector3 middle(pixels.x / 2, pixels.y / 2, 0);
    Vector3 euler;
    float unitsPerPixel = 1;
    if (const engine::Camera* seenBy = IsOverlay() ? nullptr : camera.Get())
    {
        pixels = seenBy->GetPixelRect().Size();
        if (pixels.y <= 0) return;

        middle = seenBy->ViewportToWorld({0.5f, 0.5f, planeDistance});
        const Vector3 top = seenBy->ViewportToWorld({0.5f, 1, planeDistance});
        // From the middle to the top is half the height seen at this distance. If that is 5 units
        // and the view is 1000 pixels high, a pixel is 2 * 5 / 1000 = 0.01 units.
        unitsPerPixel = 2 * Distance(middle, top) / pixels.y;
        euler = seenBy->GetTransform().GetEuler();
    }

    // An overlay of 1920 by 1080 pixels with a scale of 1.5 gets a size of 1280 by 720 units, its
    // middle at (960, 540, 0) and a transform scaled by 1.5.
    GetComponent<RectTransform>()->sizeDelta = pixels / scale;
    const float size = unitsPerPixel * scale;
    Transform& transform = GetTransform();
    const bool isInPlace = transform.GetPosition() == middle && transform.GetEuler() == euler &&
                           transform.GetLocalScale() == Vector3(size, size, size);
    if (isInPlace) return;

    transform.SetPosition(middle);
    transform.SetEuler(euler);
    transform.SetLocalScale({size, size, size});
}

// --- Drawing ---

const std::vector<Canvas::Element>& Canvas::FindElements() const
{
    elements.clear();
    fronts.clear();
    Collect(Owner(), {nullptr, 1, takesPointer, GetScreenRect()});
    while (!fronts.empty())
    {
        // The lowest order goes next, and among equals the one found first. It is copied and
        // erased before it is collected, since collecting may add further fronts and move the
        // vector's memory.
        const auto next = std::ranges::min_element(fronts, {}, &Front::order);
        const Front front = *next;
        fronts.erase(next);
        Collect(*front.object, front.around, true);
    }
    return elements;
}

// The state around it comes as a copy, so what an object changes reaches its children but not its
// siblings.
void Canvas::Collect(const SceneObject& object, Element around, bool isFront) const
{
    if (!object.IsActive()) return;

    Graphic* graphic = nullptr;
    bool clipsChildren = false;
    for (const auto& component : object.GetComponents())
    {
        if (const auto* canvas = Cast<Canvas>(component.get()); canvas && canvas != this)
        {
            // A canvas that is switched off hides its whole branch, while a disabled component of
            // another kind is merely passed over.
            if (!canvas->IsActiveAndEnabled()) return;
            // Put off until the rest is collected. On the second visit isFront lets it through;
            // its children get false again, so that a front within a front is put off in its turn.
            if (canvas->order > 0 && !isFront)
            {
                // Nothing around it cuts it off.
                around.clip = GetScreenRect();
                fronts.push_back({&object, canvas->order, around});
                return;
            }
        }
        if (!component->IsActiveAndEnabled()) continue;
        if (auto* found = Cast<Graphic>(component.get())) graphic = found;
        else if (const auto* group = Cast<CanvasGroup>(component.get()))
        {
            around.alpha *= Clamp01(group->alpha);
            around.blocksRaycasts &= group->blocksRaycasts;
        }
        else if (Cast<ClipArea>(component.get())) clipsChildren = true;
    }
    // Added before the children, and before its own ClipArea narrows the clip, which holds for the
    // children alone.
    if (graphic) elements.push_back({graphic, around.alpha, around.blocksRaycasts, around.clip});
    if (clipsChildren)
    {
        const auto* rect = object.GetComponent<RectTransform>();
        if (rect) around.clip = Intersect(around.clip, FindScreenBounds(*rect, GetCamera()));
    }
    for (const auto& child : object.GetChildren())
        Collect(*child, around);
}

void Canvas::Draw() const
{
    Draw(CanvasPainter());
}

void Canvas::Draw(const CameraView& view) const
{
    // In the world, any view that asks may draw it; in front of a camera, only the view of that
    // very camera.
    const bool isSeen = mode == CanvasMode::World || (!IsOverlay() && &view.GetCamera() == camera.Get());
    if (isSeen) Draw(CanvasPainter(&view));
}

void Canvas::Draw(CanvasPainter painter) const
{
    for (const Element& element : FindElements())
    {
        const Color& color = element.graphic->tint;
        if (element.alpha * color.a * element.graphic->color.a <= 0 || element.clip.width <= 0) continue;

        painter.SetClip(element.clip);
        painter.Begin(element.graphic->GetRectTransform(), color.WithAlpha(color.a * element.alpha));
        element.graphic->Draw(painter);
    }
    painter.EndClip();
}

Bounds Canvas::GetBounds() const
{
    const auto* rect = GetComponent<RectTransform>();
    Bounds bounds{GetTransform().GetPosition(), {}};
    if (!rect) return bounds;

    for (const Vector3& corner : rect->GetWorldCorners())
        bounds.Encapsulate(corner);
    return bounds;
}

} // namespace engine
