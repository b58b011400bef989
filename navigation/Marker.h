#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// A place and a direction that scripts refer to.
class Marker : public engine::Component
{
    REFLECT(Marker, engine::Component)
};

} // namespace Vel
