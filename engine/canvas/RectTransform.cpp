/*
 * Computes sizes from the parent's rectangle and moves the transform when the anchors' place
 * changes. `anchorPlace` remembers the place that the local position was last based on; the
 * difference of the two is the anchored position, which `Arrange` preserves. Setters that change
 * anchors, pivot or size call `Arrange`, which works from parent to children because each size may
 * depend on the one above.
 */
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::RectTransform)

namespace engine
{

Vector2 RectTransform::GetAnchoredPosition() const
{
    return Vector2(GetTransform().GetLocalPosition()) - anchorPlace;
}

void RectTransform::SetAnchoredPosition(Vector2 position)
{
    // Brings `anchorPlace` up to date first, or the position would count from where the parent's
    // edges used to be.
    Arrange();
    const Vector2 place = anchorPlace + position;
    GetTransform().SetLocalPosition({place.x, place.y, GetTransform().GetLocalPosition().z});
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max)
{
    anchorMin = min;
    anchorMax = max;
    Arrange();
}

void RectTransform::SetPivot(Vector2 newPivot)
{
    pivot = newPivot;
    Arrange();
}

Rect RectTransform::GetParentRect() const
{
    const SceneObject* parent = Owner().GetParent();
    const RectTransform* rect = parent ? parent->GetComponent<RectTransform>() : nullptr;
    return rect ? rect->GetRect() : Rect();
}

Vector2 RectTransform::GetSize() const
{
    const bool isStretched = anchorMin.x != anchorMax.x || anchorMin.y != anchorMax.y;
    return isStretched ? GetParentRect().Size() * (anchorMax - anchorMin) + sizeDelta : sizeDelta;
}

void RectTransform::SetSize(Vector2 size)
{
    // The bracket is the part that comes from stretching. Under a parent 400 wide with anchors at
    // 0 and 1, a width of 300 needs a delta of -100.
    SetSizeDelta(size - (GetSize() - sizeDelta));
}

void RectTransform::SetSizeDelta(Vector2 delta)
{
    sizeDelta = delta;
    Arrange();
}

Rect RectTransform::GetRect() const
{
    const Vector2 size = GetSize();
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

std::array<Vector3, 4> RectTransform::GetWorldCorners() const
{
    const Rect rect = GetRect();
    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    return {toWorld.MultiplyPoint({rect.XMin(), rect.YMin(), 0}), toWorld.MultiplyPoint({rect.XMax(), rect.YMin(), 0}),
            toWorld.MultiplyPoint({rect.XMax(), rect.YMax(), 0}), toWorld.MultiplyPoint({rect.XMin(), rect.YMax(), 0})};
}

std::optional<Vector2> RectTransform::ScreenToLocal(Vector2 screenPoint, const Camera* camera) const
{
    const Ray ray = camera ? camera->GetScreenRay(screenPoint) : Ray{{screenPoint.x, screenPoint.y, -1000}, {0, 0, 1}};
    const Vector3 forward = GetTransform().GetForward();
    const float slope = Dot(ray.direction, forward);
    if (std::abs(slope) < 1e-6f) return std::nullopt;

    const float distance = Dot(GetTransform().GetPosition() - ray.origin, forward) / slope;
    // Behind a camera nothing can be seen. Without one the ray only carries the point along z, so
    // a plane on either side of its origin will do.
    if (camera && distance < 0) return std::nullopt;
    return Vector2(GetTransform().ToLocal(ray.origin + ray.direction * distance));
}

bool RectTransform::ContainsScreenPoint(Vector2 screenPoint, const Camera* camera) const
{
    const std::optional<Vector2> point = ScreenToLocal(screenPoint, camera);
    return point && GetRect().Contains(*point);
}

void RectTransform::Arrange()
{
    // An anchor between the two, where the pivot lies between the edges
    const Rect parent = GetParentRect();
    const Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
    const Vector2 newPlace = parent.Position() + parent.Size() * anchor;
    if (newPlace.x != anchorPlace.x || newPlace.y != anchorPlace.y)
    {
        // The old `anchorPlace` is still needed here, so it is replaced last. With a local x of 30
        // and an anchor going from 10 to 50, the offset of 20 is kept and x becomes 70.
        const Vector2 place = GetAnchoredPosition() + newPlace;
        GetTransform().SetLocalPosition({place.x, place.y, GetTransform().GetLocalPosition().z});
        anchorPlace = newPlace;
    }

    for (const auto& child : Owner().GetChildren())
    {
        if (auto* rect = child->GetComponent<RectTransform>()) rect->Arrange();
    }
}

} // namespace engine
