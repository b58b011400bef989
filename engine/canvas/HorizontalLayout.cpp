#include "engine/canvas/HorizontalLayout.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::HorizontalLayout)

namespace engine
{

void HorizontalLayout::Arrange()
{
    const std::vector<RectTransform*> children = FindChildren();
    if (children.empty()) return;

    Vector2 block;
    block.x = spacing.x * static_cast<float>(children.size() - 1);
    for (const RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        block.x += size.x;
        block.y = std::max(block.y, size.y);
    }

    Vector2 corner = FindStart(block);
    for (RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        Place(*child, {corner.x, corner.y - (block.y - size.y) * ShareOf(alignment).y});
        corner.x += size.x + spacing.x;
    }
}

} // namespace engine
