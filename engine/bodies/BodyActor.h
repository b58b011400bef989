#pragma once
#include "engine/bodies/Body.h"
#include "engine/bodies/BodyShapes.h"
#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>
#include <limits>

namespace engine
{

/// One thing in the physics: a `Body` with all its colliders, or a collider by itself. Triggers and
/// `CharacterController`s always are by themselves.
class BodyActor
{
public:
    struct Part
    {
        Ref<Collider> collider;
        BodyForm form;
        Vector3 position; ///< in the body
        Quaternion rotation;

        Part(Collider& collider, const Body* body);
        bool operator==(const Part& other) const;
    };

    struct Way
    {
        btVector3 from, to;
    };

    /// The first part tells what it is.
    BodyActor(std::vector<Part> parts, Body* body, Body* mover);

    const std::vector<Part>& GetParts() const { return parts; }
    Body* GetBody() const { return body; }
    /// The body that it belongs to, also as a trigger.
    Body* GetMover() const { return mover; }
    btRigidBody& GetObject() { return *object; }
    bool IsFlat() const { return isFlat; }
    bool IsTrigger() const { return isTrigger; }
    /// By the part's place among the shapes; a lone collider answers for each. None when it is gone.
    Collider* GetCollider(int shapeIndex) const;
    /// The shapes with their places in the world.
    std::vector<std::pair<const btCollisionShape*, btTransform>> GetShapes() const;

    /// Whether the two can touch at all.
    static bool CanMeet(const BodyActor& a, const BodyActor& b);

    /// To where the transform is now; false when nobody else has moved it.
    bool Place();
    void BeginStep(float seconds, const Vector3& gravity);
    void EndStep();

    // Between the beginning and the end of a step

    /// Nothing pushes it, and it has not been moved.
    bool StandsStill() const;
    /// Of its core; none unless it has moved by itself.
    std::optional<Way> GetFreeWay() const;
    Collider* GetCoreCollider() const { return GetCollider(corePart); }
    /// Puts its core back before a surface, and takes away its speed into that.
    void StopBefore(const btVector3& point, const btVector3& normal);

    /// Whether a body goes so far in a step that it could pass through something.
    bool IsFast(float distance) const { return body && !body->isKinematic && distance > thickness / 2; }
    /// It goes no further in the next step, but keeps its speed, by which it then meets what is there.
    void SetReach(float distance) { reach = distance; }

private:
    std::vector<Part> parts;
    Ref<Body> body;
    Ref<Body> mover;
    bool isFlat;
    bool isTrigger;
    bool isWalking; ///< a `CharacterController`
    std::uint64_t stamp = ~std::uint64_t(0);
    btTransform placeInStep;
    btTransform lastPlace = btTransform::getIdentity(); ///< while it moves as it is told
    bool wasStill = false;

    /// What decides whether a body stays where it has come to rest.
    struct Conditions
    {
        Vector3 weight;
        Axes frozenPosition, frozenRotation;

        bool operator==(const Conditions&) const = default;
    };
    Conditions conditions;
    Vector3 velocityBefore;

    std::vector<BodyShape> shapes;
    btCompoundShape compound;
    btTransform center = btTransform::getIdentity(); ///< of the body's mass, in the body
    std::unique_ptr<btRigidBody> object;

    /// The middle of the part that is nearest to its own middle, which may be hollow.
    btVector3 core = {0, 0, 0};
    int corePart = 0;
    float thickness = 0;
    float reach = std::numeric_limits<float>::infinity();

    void BuildBody();
    void FindCore();
    void StopAtReach();
    void SetKinematic();
    void MoveAsTold();
    void RestWhileStill();
    bool StaysAtRest(const Vector3& gravity);
    void BeginFreeStep(float seconds, const Vector3& gravity);
    void MoveBody(const btTransform& place, bool hasTurned);
};

} // namespace engine
