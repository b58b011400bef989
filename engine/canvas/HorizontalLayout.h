#pragma once
#include "engine/canvas/LayoutGroup.h"

namespace engine
{

/// Places the children next to each other, from left to right.
class HorizontalLayout : public LayoutGroup
{
    REFLECT(HorizontalLayout, LayoutGroup)

public:
    void Arrange() override { ArrangeInLine(&Vector2::x, &Vector2::y); }
};

} // namespace engine
