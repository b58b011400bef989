#include "engine/canvas/VerticalLayout.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::VerticalLayout)

namespace engine
{

void VerticalLayout::Arrange()
{
    const std::vector<RectTransform*> children = FindChildren();
    if (children.empty()) return;

    Vector2 block;
    block.y = spacing.y * static_cast<float>(children.size() - 1);
    for (const RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        block.y += size.y;
        block.x = std::max(block.x, size.x);
    }

    Vector2 corner = FindStart(block);
    for (RectTransform* child : children)
    {
        const Vector2 size = child->GetSize();
        Place(*child, {corner.x + (block.x - size.x) * ShareOf(alignment).x, corner.y});
        corner.y -= size.y + spacing.y;
    }
}

} // namespace engine
