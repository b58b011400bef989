#pragma once
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/TextStyle.h"
#include <vector>

namespace engine
{

/// Places the active children of its object in their order. They keep their sizes. It does so before each frame is
/// drawn, and at once when `Arrange` is called.
class LayoutGroup : public Component
{
    REFLECT(LayoutGroup, Component, padding, spacing, alignment)

public:
    Vector2 padding; ///< between the children and the edges, to the sides and above and below
    Vector2 spacing; ///< between the children
    TextAnchor alignment = TextAnchor::TopLeft; ///< where the children lie together

    virtual void Arrange() = 0;

protected:
    /// The children that take part.
    std::vector<RectTransform*> FindChildren() const;
    /// One after the other along one axis: to the right or down.
    void ArrangeInLine(float Vector2::*along, float Vector2::*across) const;
    /// The upper left corner of a block of this size.
    Vector2 FindStart(Vector2 blockSize) const;
    /// Puts the child's upper left corner there.
    static void Place(RectTransform& child, Vector2 corner);
};

} // namespace engine
