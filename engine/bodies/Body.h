#pragma once
#include "engine/bodies/Axes.h"
#include "engine/core/Ref.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/Component.h"
#include <optional>
#include <vector>

namespace engine
{

class Collider;

/// What a ray or a moving shape meets.
struct BodyHit
{
    Ref<Collider> collider;
    Vector3 point;
    float distance = 0;
    Vector3 normal; ///< towards where it came from
};

/// Makes an object one that moves about, together with the colliders on it and on its children. It is pushed by forces
/// and by other bodies, and stops at what is in its way. Everything happens in the next physics step.
/// Its transform may be set at any time, which moves it there through whatever is between.
class Body : public Component
{
    REFLECT(Body, Component, isKinematic, mass, gravityScale, drag, angularDrag, maxAngularVelocity, frozenPosition,
            frozenRotation)

public:
    /// Moves only as it is told, and pushes others out of its way.
    bool isKinematic = false;
    float mass = 1;
    float gravityScale = 1;
    float drag = 0; ///< the part of its speed that it loses in a second
    float angularDrag = 0.05f;
    float maxAngularVelocity = 7;
    Axes frozenPosition; ///< along these axes of the world it neither moves nor turns
    Axes frozenRotation;

    Vector3 velocity;
    Vector3 angularVelocity; ///< in radians per second about each axis

    /// For the next physics step; to go on, it must come in every step.
    void AddForce(const Vector3& added) { force += added; }
    /// Also turns the body when the point is not its centre.
    void AddForceAt(const Vector3& added, const Vector3& point);
    void AddTorque(const Vector3& added) { torque += added; }
    /// At once, as from a blow.
    void AddImpulse(const Vector3& impulse) { velocity += impulse / std::max(mass, 1e-6f); }

    /// In the next physics step, taking along and pushing what it touches. Its velocity stays as it is.
    void MovePosition(const Vector3& position) { target = position; }
    void MoveRotation(const Quaternion& rotation) { targetRotation = rotation; }

    /// What it would meet on this way, the nearest first. Each collider comes once.
    std::vector<BodyHit> Sweep(const Vector3& direction, float distance, bool includeTriggers = true) const;

    virtual bool IsFlat() const = 0;

    /// A step of one that nothing can be in the way of, as it has no colliders there.
    void MoveFreely(float seconds, const Vector3& gravity);

protected:
    void OnCreated() override;

private:
    friend class BodyActor;

    Vector3 force;
    Vector3 torque;
    std::optional<Vector3> target;
    std::optional<Quaternion> targetRotation;
    Vector3 center; ///< of its colliders, in the world

    /// After a step in which nothing is in its way.
    Vector3 GetNextVelocity(float seconds, const Vector3& gravity) const;
    Vector3 GetNextAngularVelocity(float seconds, const Vector3& acceleration) const;
};

} // namespace engine
