#pragma once
#include "engine/canvas/LayoutGroup.h"

namespace engine
{

/// Places the children in rows of equal cells, from the upper left on.
class GridLayout : public LayoutGroup
{
    REFLECT(GridLayout, LayoutGroup, cellSize, columns)

public:
    Vector2 cellSize = {100, 100}; ///< which the children take on
    int columns = 0;               ///< as many as there is room for when 0

    void Arrange() override;
};

} // namespace engine
