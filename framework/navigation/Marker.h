#pragma once
#include "engine/scene/Component.h"

namespace engine
{
struct Vector3;
}

namespace Vel
{

/// A place and a direction that scripts refer to.
class Marker : public engine::Component
{
    REFLECT(Marker, engine::Component)

public:
    /// In the world.
    virtual engine::Vector3 Position() const;
    /// Across the ground.
    engine::Vector3 ForwardDirection() const;
    /// In degrees; in a 2D scene about the view axis.
    float ForwardAngle() const;
};

} // namespace Vel
