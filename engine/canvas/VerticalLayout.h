#pragma once
#include "engine/canvas/LayoutGroup.h"

namespace engine
{

/// Places the children below each other, from top to bottom.
class VerticalLayout : public LayoutGroup
{
    REFLECT(VerticalLayout, LayoutGroup)

public:
    void Arrange() override { ArrangeInLine(&Vector2::y, &Vector2::x); }
};

} // namespace engine
