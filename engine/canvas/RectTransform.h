#pragma once
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/ParentListener.h"
#include <array>
#include <optional>

namespace engine
{

class Camera;

/// Gives an object on a canvas a size, and a place that follows its parent's edges. x runs to the right, y up.
///
/// The anchors are points of the parent, in fractions from its lower left. Where they lie apart, the object is
/// stretched with the parent. The `pivot` is the point of the object that its transform places, turns and scales.
///
/// In designer data an object's "position" counts from its anchors; at run time that is the anchored position, while
/// the transform's local position counts from the parent's pivot as everywhere. Both may be set.
class RectTransform : public Component, public ParentListener
{
    REFLECT(RectTransform, Component, anchorMin, anchorMax, pivot, sizeDelta, anchorPlace)

public:
    /// Before all others, so that they find everything in its place.
    static constexpr int callbackOrder = -1000;

    Vector2 GetAnchoredPosition() const;
    void SetAnchoredPosition(Vector2 position);

    Vector2 GetAnchorMin() const { return anchorMin; }
    Vector2 GetAnchorMax() const { return anchorMax; }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 GetPivot() const { return pivot; }
    /// The picture moves, not the transform.
    void SetPivot(Vector2 newPivot);

    Vector2 GetSize() const;
    void SetSize(Vector2 size);
    /// What the size adds to the distance of the anchors: the size itself where they are one point.
    void SetSizeDelta(Vector2 delta);

    /// From the pivot.
    Rect GetRect() const;
    /// Round from the lower left one. On a canvas over the screen the world's units are pixels from the lower left.
    std::array<Vector3, 4> GetWorldCorners() const;

    // Screen points are in pixels from the lower left. The camera is that of the canvas, none for one over the screen.
    /// None where the camera can't see the point in the rectangle's plane.
    std::optional<Vector2> ScreenToLocal(Vector2 screenPoint, const Camera* camera) const;
    bool ContainsScreenPoint(Vector2 screenPoint, const Camera* camera) const;

    /// Follows the parent's size, with all children. Canvases do so every frame, the setters at once.
    void Arrange();

protected:
    void OnCreated() override { Arrange(); }
    void OnParentChanged() override { Arrange(); }

private:
    friend class Canvas;

    Vector2 anchorMin = {0.5f, 0.5f};
    Vector2 anchorMax = {0.5f, 0.5f};
    Vector2 pivot = {0.5f, 0.5f};
    Vector2 sizeDelta = {100, 100};
    Vector2 anchorPlace; ///< from which the anchored position counts now, from the parent's pivot

    Rect GetParentRect() const;
};

} // namespace engine
