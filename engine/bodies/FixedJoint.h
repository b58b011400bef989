#pragma once
#include "engine/bodies/Body.h"
#include "engine/core/Event.h"
#include <limits>

namespace engine
{

/// Holds the object's body to another one as they are, or to its place in the world.
class FixedJoint : public Component
{
    REFLECT(FixedJoint, Component, connectedBody, breakForce)

public:
    Ref<Body> connectedBody; ///< none for the world
    float breakForce = std::numeric_limits<float>::infinity();

    /// With the force that was too much. The joint is destroyed afterwards.
    Event<void(float force)> broken;

protected:
    void OnEnabled() override;
};

} // namespace engine
