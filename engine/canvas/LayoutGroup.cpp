/*
 * Places children by their upper left corners, for subclasses to use in `Arrange`. `ArrangeInLine`
 * measures all children as one block, finds where the alignment puts it and walks along it; the
 * two member pointers choose between row and column.
 */
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::LayoutGroup)

namespace engine
{

std::vector<RectTransform*> LayoutGroup::FindChildren() const
{
    std::vector<RectTransform*> found;
    for (const auto& child : Owner().GetChildren())
    {
        const auto* element = child->GetComponent<LayoutElement>();
        const bool takesPart = child->IsActive() && !(element && element->IsEnabled() && element->ignoresLayout);
        auto* rect = takesPart ? child->GetComponent<RectTransform>() : nullptr;
        if (rect) found.push_back(rect);
    }
    return found;
}

void LayoutGroup::ArrangeInLine(float Vector2::*along, float Vector2::*across) const
{
    const std::vector<RectTransform*> children = FindChildren();
    // This must come before the count minus one below, which is unsigned and would wrap around.
    if (children.empty()) return;

    Vector2 block;
    block.*along = spacing.*along * static_cast<float>(children.size() - 1);
    for (const RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        block.*along += size.*along;
        block.*across = std::max(block.*across, size.*across);
    }

    constexpr Vector2 forward(1, -1);
    const Vector2 share = ShareOf(alignment);
    Vector2 corner = FindStart(block);
    for (RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        Vector2 place = corner;
        place.*across += forward.*across * (block.*across - size.*across) * share.*across;
        Place(*child, place);
        corner.*along += forward.*along * (size.*along + spacing.*along);
    }
}

Vector2 LayoutGroup::FindStart(Vector2 blockSize) const
{
    const auto* own = GetComponent<RectTransform>();
    const Rect rect = own ? own->GetRect() : Rect();
    const Vector2 free = rect.Size() - padding * 2 - blockSize;
    const Vector2 share = ShareOf(alignment);
    // With a width of 200, a padding of 10 and a block of 100, 80 are free; a share of 0.5 starts
    // the block 50 from the left edge.
    return {rect.XMin() + padding.x + free.x * share.x, rect.YMax() - padding.y - free.y * share.y};
}

void LayoutGroup::Place(RectTransform& child, Vector2 corner)
{
    const Rect rect = child.GetRect();
    const Transform& transform = child.GetTransform();
    // The transform places the pivot, not the corner. A child of 100 by 40 with a centred pivot
    // has its corner at (-50, 20), so it goes to (50, -20) for a corner at (0, 0).
    const Vector3 place(corner.x - rect.XMin(), corner.y - rect.YMax(), transform.GetLocalPosition().z);
    if (!(transform.GetLocalPosition() == place)) child.GetTransform().SetLocalPosition(place);
}

} // namespace engine
