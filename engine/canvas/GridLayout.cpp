/*
 * Works out how many cells fit in a row, then sizes the children and places them row by row,
 * downwards from the start of the block.
 */
#include "engine/canvas/GridLayout.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::GridLayout)

namespace engine
{

void GridLayout::Arrange()
{
    const std::vector<RectTransform*> children = FindChildren();
    const Vector2 step = cellSize + spacing;
    if (children.empty() || step.x <= 0) return;

    const auto* own = GetComponent<RectTransform>();
    // The last cell needs no spacing after it, so one is added: a width of 320 without padding,
    // cells of 100 and spacing of 10 give 330 / 110 = 3 columns.
    const float room = (own ? own->GetSize().x : 0) - 2 * padding.x + spacing.x;
    const int count = static_cast<int>(children.size());
    // The small addition saves a column when rounding leaves the quotient just below 3.
    const int inRow = std::clamp(columns > 0 ? columns : static_cast<int>(room / step.x + 1e-3f), 1, count);
    const int rows = (count + inRow - 1) / inRow;

    const Vector2 block = step * Vector2(static_cast<float>(inRow), static_cast<float>(rows)) - spacing;
    const Vector2 start = FindStart(block);
    for (int i = 0; i < count; i++)
    {
        if (!(children[i]->GetSize() == cellSize)) children[i]->SetSize(cellSize);
        const auto column = static_cast<float>(i % inRow), row = static_cast<float>(i / inRow);
        Place(*children[i], {start.x + column * step.x, start.y - row * step.y});
    }
}

} // namespace engine
