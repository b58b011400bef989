#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// Cuts off the children of its object at the edges of its rectangle, for the eye and for the pointer. The edges stay
/// upright even if the object is turned.
class ClipArea : public Component
{
    REFLECT(ClipArea, Component)
};

} // namespace engine
