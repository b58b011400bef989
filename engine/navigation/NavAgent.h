#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include <optional>

namespace engine
{

/// Walks its object over the `NavMesh` to a destination, around others of its kind.
class NavAgent : public Component
{
    REFLECT(NavAgent, Component, speed, acceleration, turnSpeed, stoppingDistance, avoidancePriority, radius, height)

public:
    /// After those who tell it where to go.
    static constexpr int callbackOrder = 1000;

    float speed = 3.5f;
    float acceleration = 8;
    float turnSpeed = 120; ///< degrees per second; 0 leaves the turning to others
    float stoppingDistance = 0;
    int avoidancePriority = 50; ///< from 0, who goes around nobody, to 99
    float radius = 0.3f;
    float height = 1.8f;

    void SetDestination(const Vector3& point);
    const std::optional<Vector3>& GetDestination() const { return destination; }
    /// It stays where it is.
    void ResetPath();
    /// By so much at once, sliding along the edges of the mesh.
    void Move(const Vector3& offset);
    /// False when there is no ground near.
    bool Warp(const Vector3& position);

    bool IsOnMesh() const;
    const Vector3& GetVelocity() const { return velocity; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    friend class NavMesh;

    int number = -1; ///< among those who walk; none while it is off the mesh
    std::optional<Vector3> destination;
    Vector3 velocity;

    void Follow(const Vector3& position, const Vector3& newVelocity);
};

} // namespace engine
