#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// The root of a tree of controls that are drawn over the scene or within it.
class Canvas : public Component
{
    REFLECT(Canvas, Component, order)

public:
    int order = 0; ///< what has more lies in front
};

} // namespace engine
