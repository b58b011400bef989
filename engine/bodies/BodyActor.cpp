/*
 * Carries places and speeds between the scene and Bullet, with one rigid body for a lone collider
 * or for all the colliders of a body. `Place` takes over a transform set from outside, `BeginStep`
 * turns forces, speeds and targets into Bullet's terms, and `EndStep` writes the result back and
 * clears the requests. `placeInStep`, noted at the beginning, is what movement is measured against
 * until the end. A body's object sits at the middle of its colliders, and `center` leads there
 * from the body's own origin.
 */
#include "engine/bodies/BodyActor.h"
#include "engine/bodies/CharacterController.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider2D.h"
#include <BulletCollision/CollisionShapes/btConvexShape.h>

namespace engine
{

namespace
{

/// What a body may do: a flat one stays in its plane.
btVector3 FreedomOf(const Axes& frozen, const Vector3& possible)
{
    return ToBullet(frozen.RemoveFrom(possible));
}

/// A point well within it, which the middle of its box need not be.
btVector3 MiddleOf(const btCollisionShape& shape)
{
    btVector3 middle(0, 0, 0);
    if (!shape.isConvex()) return middle;

    // The mean of the furthest points along the eight diagonals lies within a convex shape. For a
    // box these are the corners, which cancel out to its middle.
    for (const float x : {-1.0f, 1.0f})
        for (const float y : {-1.0f, 1.0f})
            for (const float z : {-1.0f, 1.0f})
                middle += static_cast<const btConvexShape&>(shape).localGetSupportingVertex({x, y, z}) / 8;
    return middle;
}

} // namespace

BodyActor::Part::Part(Collider& collider, const Body* body) : collider(&collider), form(collider)
{
    if (!body) return;

    // The collider's place as seen from the body: with an unturned body at x = 5, a collider at x
    // = 7 gets 2.
    const btTransform place = PlaceOf(body->GetTransform(), body->IsFlat()).inverse() * PlaceOf(collider);
    position = FromBullet(place.getOrigin());
    rotation = FromBullet(place.getRotation());
}

bool BodyActor::Part::operator==(const Part& other) const
{
    // A quaternion and its negative are the same turn, hence the absolute value. The bound lets a
    // difference of up to about 0.16 degrees pass.
    const bool isTurnedAlike = std::abs(Dot(rotation, other.rotation)) > 0.999999f;
    return collider == other.collider && form == other.form && position == other.position && isTurnedAlike;
}

BodyActor::BodyActor(std::vector<Part> newParts, Body* body, Body* mover)
    : parts(std::move(newParts)),
      body(body),
      mover(mover),
      isFlat(Cast<Collider2D>(parts.front().collider.Get())),
      isTrigger(parts.front().collider->isTrigger),
      isWalking(Cast<CharacterController>(parts.front().collider.Get()))
{
    for (const Part& part : parts)
    {
        shapes.push_back(MakeBodyShape(*part.collider, body || isTrigger));
        shapes.back().shape->setUserPointer(part.collider.Get());
    }
    if (body) BuildBody();

    btCollisionShape* shape = body ? &compound : shapes.front().shape.get();
    // Bullet keeps bare pointers to the shape and, below, to this actor, so the actor must stay at
    // its address.
    object = std::make_unique<btRigidBody>(btRigidBody::btRigidBodyConstructionInfo(mover || isWalking ? 1 : 0, nullptr,
                                                                                    shape)); // with a mass it may move
    object->setUserPointer(this);
    // Gravity comes in through `GetNextVelocity`, with the body's own scale. Bullet's would be
    // added on top.
    object->setFlags(BT_DISABLE_WORLD_GRAVITY);
    if (isTrigger) object->setCollisionFlags(object->getCollisionFlags() | btCollisionObject::CF_NO_CONTACT_RESPONSE);
    constexpr float slowest = 0.1f, slowestTurn = 0.25f; // in units and radians a second
    object->setSleepingThresholds(slowest, slowestTurn);
    if (mover || isWalking) SetKinematic();
    Place();
}

/// A body turns about the middle of its colliders.
void BodyActor::BuildBody()
{
    btVector3 min(BT_LARGE_FLOAT, BT_LARGE_FLOAT, BT_LARGE_FLOAT), max = -min;
    std::vector<btTransform> places;
    for (std::size_t index = 0; index < parts.size(); ++index)
    {
        places.emplace_back(ToBullet(parts[index].rotation), ToBullet(parts[index].position));
        btVector3 partMin, partMax;
        shapes[index].shape->getAabb(places.back(), partMin, partMax);
        min.setMin(partMin);
        max.setMax(partMax);
    }
    // The middle of the box around all parts: parts from 0 to 1 and from 3 to 4 give 2.
    center.setOrigin((min + max) / 2);
    // Bullet turns an object about its origin, so the parts are shifted to make the middle that
    // origin.
    for (std::size_t index = 0; index < parts.size(); ++index)
        compound.addChildShape(center.inverse() * places[index], shapes[index].shape.get());
    const btVector3 size = max - min;
    thickness = size[size.minAxis()];
    FindCore();
}

void BodyActor::FindCore()
{
    for (int index = 0; index < compound.getNumChildShapes(); ++index)
    {
        const btVector3 middle = compound.getChildTransform(index) * MiddleOf(*compound.getChildShape(index));
        // The first part is taken in any case, since `core` starts at zero and nothing could be
        // nearer than that.
        if (index > 0 && middle.length2() >= core.length2()) continue;
        core = middle;
        corePart = index;
    }
}

Collider* BodyActor::GetCollider(int shapeIndex) const
{
    const std::size_t index = body ? static_cast<std::size_t>(shapeIndex) : 0;
    return index < parts.size() ? parts[index].collider.Get() : nullptr;
}

std::vector<std::pair<const btCollisionShape*, btTransform>> BodyActor::GetShapes() const
{
    const btTransform& place = object->getWorldTransform();
    // The shapes still belong to this actor, so the pointers last no longer than it does.
    if (!body) return {{shapes.front().shape.get(), place}};

    std::vector<std::pair<const btCollisionShape*, btTransform>> placed;
    for (int index = 0; index < compound.getNumChildShapes(); ++index)
        placed.emplace_back(compound.getChildShape(index), place * compound.getChildTransform(index));
    return placed;
}

bool BodyActor::CanMeet(const BodyActor& a, const BodyActor& b)
{
    const bool isOneMoved = a.mover || b.mover || a.isWalking || b.isWalking;
    // Two characters without a body both have an empty mover. Without the first test they would
    // count as one thing and never meet.
    const bool areOne = a.mover && a.mover == b.mover;
    return a.isFlat == b.isFlat && isOneMoved && !areOne;
}

// --- Movement ---

bool BodyActor::Place()
{
    const Collider* first = parts.front().collider;
    if (body ? !body : !first) return false;

    const Transform& transform = body ? body->GetTransform() : first->GetTransform();
    // `EndStep` notes the stamp of its own movement too, so a different one means a change from
    // elsewhere.
    if (stamp == transform.GetStamp()) return false;

    stamp = transform.GetStamp();
    const btTransform place = body ? PlaceOf(transform, isFlat) * center : PlaceOf(*first);
    object->setWorldTransform(place);
    // Bullet takes a kinematic object's speed from the difference between these two places.
    // Setting both makes this a jump without speed.
    object->setInterpolationWorldTransform(place);
    if (body) body->center = FromBullet(place.getOrigin());
    return true;
}

void BodyActor::BeginStep(float seconds, const Vector3& gravity)
{
    placeInStep = object->getWorldTransform();
    // A body that is disabled or on an inactive object is treated as a kinematic one: it follows
    // targets, but no forces.
    const bool isFree = body && !body->isKinematic && body->IsActiveAndEnabled();
    if (isFree) return BeginFreeStep(seconds, gravity);

    if (body) MoveAsTold();
    if (mover || isWalking) RestWhileStill();
}

/// It isn't pushed, so it goes straight there.
void BodyActor::MoveAsTold()
{
    SetKinematic();
    // Targets are meant for the body's own origin, so the shift to the middle is taken off here
    // and put back at the end.
    btTransform place = placeInStep * center.inverse();
    if (body->target) place.setOrigin(ToBullet(*body->target));
    if (body->targetRotation) place.setRotation(ToBullet(*body->targetRotation));
    if (isFlat) place.getOrigin().setZ(0);
    // Without a target the place stays untouched, as rounding on the way out and back could pass
    // for movement in the exact comparisons.
    if (body->target || body->targetRotation) object->setWorldTransform(place * center);
}

/// What it touches can only come to rest while it rests itself.
void BodyActor::RestWhileStill()
{
    // One more step takes its speed from it.
    const bool isStill = object->getWorldTransform() == lastPlace;
    // After a step with movement, the first still one keeps it awake and the second lets it sleep.
    object->forceActivationState(isStill && wasStill ? ISLAND_SLEEPING : DISABLE_DEACTIVATION);
    wasStill = isStill;
    lastPlace = object->getWorldTransform();
}

void BodyActor::SetKinematic()
{
    object->setMassProps(0, {0, 0, 0});
    // A mass of 0 makes Bullet mark the object as static, so that flag can only be taken off after
    // the mass is set.
    const int flags = object->getCollisionFlags() & ~btCollisionObject::CF_STATIC_OBJECT;
    object->setCollisionFlags(flags | btCollisionObject::CF_KINEMATIC_OBJECT);
}

bool BodyActor::StaysAtRest(const Vector3& gravity)
{
    const Conditions now = {gravity * body->gravityScale, body->frozenPosition, body->frozenRotation};
    // Stores the new conditions while comparing the old ones, so a change of gravity or of a
    // frozen axis ends the rest once.
    const bool isSame = std::exchange(conditions, now) == now;
    const bool isPushed = body->velocity != Vector3() || body->angularVelocity != Vector3() ||
                          body->force != Vector3() || body->torque != Vector3() || body->target || body->targetRotation;
    return isSame && !isPushed && !object->isActive();
}

void BodyActor::BeginFreeStep(float seconds, const Vector3& gravity)
{
    // Having been kinematic, it may be asleep or barred from sleeping. Forcing it active ends
    // both, and keeps the next line from returning while the kinematic flag is still set.
    if (object->isKinematicObject()) object->forceActivationState(ACTIVE_TAG);
    if (StaysAtRest(gravity)) return;

    if (!object->isActive()) object->activate();
    // Without weight it doesn't lie on anything, but may drift slowly.
    if (conditions.weight == Vector3()) object->setDeactivationTime(0);
    object->setCollisionFlags(object->getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT);
    // Bullet takes a mass of 0 for something immovable, so a tiny one is the least.
    const float mass = std::max(body->mass, 1e-4f);
    btVector3 inertia;
    compound.calculateLocalInertia(mass, inertia);
    object->setMassProps(mass, inertia);
    // The inertia in world axes, which the torque needs below, isn't renewed by setting the mass.
    object->updateInertiaTensor();
    object->setLinearFactor(FreedomOf(body->frozenPosition, isFlat ? Vector3(1, 1, 0) : Vector3::One));
    object->setAngularFactor(FreedomOf(body->frozenRotation, isFlat ? Vector3(0, 0, 1) : Vector3::One));

    velocityBefore = body->GetNextVelocity(seconds, gravity);
    const Vector3 spin = FromBullet(object->getInvInertiaTensorWorld() * ToBullet(body->torque));
    object->setAngularVelocity(ToBullet(body->GetNextAngularVelocity(seconds, spin)));

    // A target is reached by a speed that lasts for this step alone.
    btTransform place = placeInStep * center.inverse();
    // The turn is made at once and about the body's own origin, so the middle may shift with it.
    // The way to the target is measured from that origin.
    if (body->targetRotation) place.setRotation(ToBullet(*body->targetRotation));
    if (body->targetRotation) object->setWorldTransform(place * center);
    const Vector3 toTarget = body->target ? *body->target - FromBullet(place.getOrigin()) : Vector3();
    // A target 0.5 units away in a step of 0.02 seconds takes a speed of 25.
    object->setLinearVelocity(ToBullet(body->target ? toTarget / seconds : velocityBefore));
}

bool BodyActor::StandsStill() const
{
    return object->isStaticOrKinematicObject() && object->getWorldTransform() == placeInStep;
}

std::optional<BodyActor::Way> BodyActor::GetFreeWay() const
{
    // Only movement by its own speed counts, not a way that it was told to go.
    if (!body || body->target || object->isKinematicObject()) return std::nullopt;

    const Way way = {placeInStep * core, object->getWorldTransform() * core};
    return (way.to - way.from).fuzzyZero() ? std::nullopt : std::optional(way);
}

void BodyActor::StopBefore(const btVector3& point, const btVector3& normal)
{
    // It must touch there, or it would fall the rest again and again.
    const float gap = std::min(0.01f, thickness / 2);
    btTransform& place = object->getWorldTransform();
    const btVector3& freedom = object->getLinearFactor();
    // Frozen axes, and the depth of a flat body, have a factor of 0 and so aren't corrected.
    place.getOrigin() += (point + normal * gap - place * core) * freedom;
    const btVector3 velocity = object->getLinearVelocity();
    // Only speed into the surface goes: against a floor with the normal (0, 1, 0), (3, -4, 0)
    // becomes (3, 0, 0), while (3, 2, 0) stays.
    object->setLinearVelocity(velocity - normal * std::min(velocity.dot(normal), 0.0f) * freedom);
}

void BodyActor::EndStep()
{
    if (!body) return;

    if (!object->isKinematicObject())
    {
        // The speed towards a target was made up for this step, so the body gets back the one
        // worked out before it.
        body->velocity = body->target ? velocityBefore : FromBullet(object->getLinearVelocity());
        body->angularVelocity = FromBullet(object->getAngularVelocity());
    }
    // This has to be read before the targets are cleared.
    const bool hasTurned = body->targetRotation || body->angularVelocity.LengthSquared() > 0;
    StopAtReach();
    body->force = body->torque = {};
    body->target = {};
    body->targetRotation = {};

    const btTransform& place = object->getWorldTransform();
    // The transform of a body that hasn't moved isn't written, so its stamp stays the same.
    if (place == placeInStep) return;

    MoveBody(place * center.inverse(), hasTurned);
    body->center = FromBullet(place.getOrigin());
    // Taken after the transform is written, or the next `Place` would mistake this movement for
    // one from outside.
    stamp = body->GetTransform().GetStamp();
}

void BodyActor::StopAtReach()
{
    // The limit is lifted as it is read, so it holds for one step.
    const float longest = std::exchange(reach, std::numeric_limits<float>::infinity());
    btTransform& place = object->getWorldTransform();
    const btVector3 way = place.getOrigin() - placeInStep.getOrigin();
    // With a reach of 2, a way of 5 is cut to 2 in the same direction. The speed isn't touched.
    if (way.length() > longest) place.setOrigin(placeInStep.getOrigin() + way.normalized() * longest);
}

void BodyActor::MoveBody(const btTransform& place, bool hasTurned)
{
    Transform& transform = body->GetTransform();
    const Vector3 position = FromBullet(place.getOrigin());
    transform.SetPosition({position.x, position.y, isFlat ? transform.GetPosition().z : position.z});
    // Leaving the rotation unwritten keeps rounding from creeping into it step by step.
    if (!hasTurned) return;

    const Quaternion rotation = FromBullet(place.getRotation());
    if (!isFlat) return transform.SetRotation(rotation);

    // A flat body may be tilted in the scene, so just its angle about z is replaced.
    const Vector3 angles = transform.GetEuler();
    transform.SetEuler({angles.x, angles.y, rotation.ToEuler().z});
}

} // namespace engine
