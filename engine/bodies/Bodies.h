#pragma once
#include "engine/bodies/Body.h"
#include "engine/math/Ray.h"
#include "engine/scene/Layers.h"
#include "engine/shapes/Shapes.h"
#include <functional>
#include <memory>

class btConvexShape;
class btTransform;

namespace engine
{

class Collider3D;
class FixedJoint;

/// Moves the bodies, and finds solid colliders that are enabled on active objects. Flat ones are found by `Shapes`.
/// Places, layers and flags count in the very next query, another size or centre from the next physics step on.
class Bodies
{
public:
    Bodies();
    ~Bodies();

    Vector3 gravity = {0, -9.81f, 0};

    // Queries. A ray or a sphere doesn't hit what it begins in.

    std::optional<BodyHit> RayCast(const Ray& ray, float length, LayerMask layers = allLayers,
                                   bool includeTriggers = true);
    /// The nearest first. Each collider comes once.
    std::vector<BodyHit> RayCastAll(const Ray& ray, float length, LayerMask layers = allLayers,
                                    bool includeTriggers = true);
    /// The distance is how far the sphere's centre gets.
    std::optional<BodyHit> SphereCast(const Ray& ray, float radius, float length, LayerMask layers = allLayers,
                                      bool includeTriggers = true);
    /// From the centre of one round end to that of the other.
    std::vector<Collider*> OverlapCapsule(const Vector3& from, const Vector3& to, float radius,
                                          LayerMask layers = allLayers, bool includeTriggers = true);

    /// Lets the two through each other, or no longer.
    void IgnoreCollision(const Collider& a, const Collider& b, bool ignore = true);
    bool IsCollisionIgnored(const Collider& a, const Collider& b) const;

    /// Moves the bodies and tells components what touches. Two colliders touch only when one belongs to a `Body` or is
    /// a `CharacterController`.
    void RunPhysicsStep(float seconds);
    void Clear();

    // For the components themselves

    void Add(Collider3D& collider);
    void Add(FixedJoint& joint);
    void Add(Body& body);
    void MarkChanged();
    std::vector<BodyHit> Sweep(const Body& body, const Vector3& direction, float distance, bool includeTriggers);
    /// An upright capsule's way; the collider itself is passed over, and so is what it ignores.
    std::optional<BodyHit> SweepCapsule(const Collider& own, const Vector3& center, float radius, float halfLine,
                                        const Vector3& motion);
    /// How to get it out of what it stands in.
    Vector3 FindWayOut(const Collider& own, const Vector3& center, float radius, float halfLine);

private:
    struct World;
    std::unique_ptr<World> world; ///< none before the first collider or body

    World& Open();
    void FollowPlaces();
    void Rebuild();
    std::vector<BodyHit> SweepShape(const btConvexShape& shape, const btTransform& from, const Vector3& motion,
                                    const std::function<bool(const Collider&)>& accepts, bool meetsOverlapped = true);
    std::vector<Shapes::Contacts::Pair> FindPairs();
    void LookAhead(float seconds);
    void ConnectJoints();
    void BreakJoints();

    static Body* FindBody(const Collider& collider);
    static std::pair<std::uint64_t, std::uint64_t> PairOf(const Collider& a, const Collider& b);
};

extern Bodies bodies;

} // namespace engine
