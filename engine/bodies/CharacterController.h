#pragma once
#include "engine/bodies/Collider3D.h"

namespace engine
{

struct BodyHit;

/// An upright capsule that walks: it slides along walls, climbs steps and stands on slopes, but never tips over.
/// Bodies give way to it.
class CharacterController : public Collider3D
{
    REFLECT(CharacterController, Collider3D, radius, height, stepOffset, slopeLimit)

public:
    // In the object's own units
    float radius = 0.5f;
    float height = 2;
    float stepOffset = 0.3f;
    float slopeLimit = 45; ///< the steepest ground that it stands on, in degrees

    /// At once, as far as there is room. Nothing happens while it is disabled.
    void Move(const Vector3& motion);
    /// Whether the last move ended on the ground.
    bool IsGrounded() const { return isGrounded; }
    /// Of the last move.
    const Vector3& GetVelocity() const { return velocity; }

    float GetWorldRadius() const;
    float GetWorldHeight() const;

    Bounds GetBounds() const override;
    Vector3 ClosestPoint(const Vector3& point) const override;

private:
    bool isGrounded = false;
    Vector3 velocity;

    float GetHalfLine() const;
    Vector3 Slide(Vector3 position, Vector3 motion);
    bool IsGround(const BodyHit& hit) const;
    bool CanStandOn(const Vector3& normal) const;
};

} // namespace engine
