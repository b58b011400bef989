#pragma once
#include "engine/scene/Component.h"

namespace engine
{
struct Quaternion;
struct Vector3;
} // namespace engine

namespace Vel
{

/// A place and a direction that scripts refer to. What shows it to the designers is hidden in the game.
class Marker : public engine::Component
{
    REFLECT(Marker, engine::Component)

public:
    // In the world
    virtual engine::Vector3 Position() const;
    virtual void SetPosition(const engine::Vector3& position);

    /// In degrees; in a 2D scene about the view axis.
    float ForwardAngle() const;
    /// As characters have it.
    engine::Quaternion Rotation() const;
    /// Across the ground.
    engine::Vector3 ForwardDirection() const;

protected:
    void OnCreated() override;
};

} // namespace Vel
