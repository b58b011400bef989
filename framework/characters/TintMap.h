#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Colours the characters of a scene by where they are.
class TintMap : public engine::Component
{
    REFLECT(TintMap, engine::Component)
};

} // namespace Vel
