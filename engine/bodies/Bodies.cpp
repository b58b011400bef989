/*
 * Keeps a Bullet world in step with the scene's bodies and colliders, answers ray, sweep and
 * overlap queries from it, and moves the bodies. `Add` and `MarkChanged` only note that something
 * is different; `Rebuild` then compares the actors there are with those wanted and replaces what
 * differs, while `FollowPlaces` brings the actors to their transforms. The public queries call
 * `FollowPlaces` first. A physics step rebuilds, connects joints, runs Bullet between the actors'
 * `BeginStep` and `EndStep`, then breaks overloaded joints and reports contacts. Callbacks get
 * from a Bullet object to its actor through the user pointer.
 */
#include "engine/bodies/Bodies.h"
#include "engine/bodies/BodyActor.h"
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/FixedJoint.h"
#include "engine/scene/Lifecycle.h"
#include "engine/shapes/Collider2D.h"
#include <algorithm>
#include <BulletCollision/CollisionDispatch/btCompoundCollisionAlgorithm.h>
#include <btBulletDynamicsCommon.h>
#include <list>
#include <map>
#include <set>

namespace engine
{

Bodies bodies;

namespace
{

// Only for objects that belong to an actor. The probes of the overlap queries and Bullet's fixed
// body have no user pointer.
BodyActor& ActorOf(const btCollisionObject& object)
{
    return *static_cast<BodyActor*>(object.getUserPointer());
}

btTransform UprightAt(const Vector3& position)
{
    return btTransform(btQuaternion::getIdentity(), ToBullet(position));
}

// Null when the shape carries no collider. The collision filters below take that as no objection.
Collider* ColliderOf(const btCollisionShape* shape)
{
    return static_cast<Collider*>(shape->getUserPointer());
}

bool IsFound(const Collider& collider, LayerMask layers, bool includeTriggers)
{
    const SceneObject& object = collider.Owner();
    return collider.IsEnabled() && object.IsActive() && (Layers::MaskOf(object.layer) & layers) &&
           (includeTriggers || !collider.isTrigger);
}

/// What a query finds.
bool IsSeen(const Collider& collider, LayerMask layers, bool includeTriggers)
{
    return !Cast<Collider2D>(&collider) && !collider.isForOneBody && IsFound(collider, layers, includeTriggers);
}

/// Keeps everything that a ray or a moving shape meets.
struct HitList
{
    // Asked for each hit before it is kept, so what a query rules out can't hide what lies behind
    // it.
    std::function<bool(const Collider&)> accepts;
    Vector3 motion;
    std::vector<BodyHit> hits;

    void Add(const btCollisionObject& object, const btCollisionWorld::LocalShapeInfo* part, const Vector3& point,
             const Vector3& normal, float fraction)
    {
        // For a compound shape Bullet gives the number of the child as triangle index. Without
        // shape info, part 0 is asked for.
        Collider* collider = ActorOf(object).GetCollider(part ? part->m_triangleIndex : 0);
        if (collider && accepts(*collider)) hits.push_back({collider, point, motion.Length() * fraction, normal});
    }

    std::vector<BodyHit> Take()
    {
        // One collider can be hit several times, for instance in several triangles of a mesh.
        // After sorting, the first hit of each collider is its nearest, so the later ones can be
        // dropped.
        std::ranges::stable_sort(hits, {}, &BodyHit::distance);
        std::vector<BodyHit> nearest;
        for (const BodyHit& hit : hits)
        {
            if (std::ranges::find(nearest, hit.collider, &BodyHit::collider) == nearest.end()) nearest.push_back(hit);
        }
        return nearest;
    }
};

struct RayHits : btCollisionWorld::RayResultCallback, HitList
{
    Vector3 origin;

    // Bullet's groups and masks play no part in queries. One object may hold several colliders, so
    // `accepts` decides for each of them.
    bool needsCollision(btBroadphaseProxy*) const override { return true; }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isInWorld) override
    {
        const btCollisionObject& object = *result.m_collisionObject;
        // Bullet may give the normal in the space of the object, and then it has to be turned into
        // the world.
        const btVector3 normal =
            isInWorld ? result.m_hitNormalLocal : object.getWorldTransform().getBasis() * result.m_hitNormalLocal;
        Add(object, result.m_localShapeInfo, origin + motion * result.m_hitFraction, FromBullet(normal),
            result.m_hitFraction);
        // 1 keeps the ray at its full length, so things behind this hit are met too.
        return 1;
    }
};

/// The first thing in the way of a body that stands still, and that it can meet.
struct FirstObstacle : btCollisionWorld::ClosestRayResultCallback
{
    const BodyActor& actor;

    FirstObstacle(const BodyActor& actor, const BodyActor::Way& way)
        : ClosestRayResultCallback(way.from, way.to), actor(actor)
    {
    }

    bool needsCollision(btBroadphaseProxy* proxy) const override
    {
        const BodyActor& other = ActorOf(*static_cast<btCollisionObject*>(proxy->m_clientObject));
        // This sorts out whole actors before the exact test. Pairs of single colliders are judged
        // in `addSingleResult`.
        return !other.IsTrigger() && other.StandsStill() && BodyActor::CanMeet(actor, other);
    }
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool isInWorld) override
    {
        const btCollisionWorld::LocalShapeInfo* part = result.m_localShapeInfo;
        const Collider* other = ActorOf(*result.m_collisionObject).GetCollider(part ? part->m_triangleIndex : 0);
        const Collider* own = actor.GetCoreCollider();
        // Returning the fraction reached so far, without noting a hit, lets the ray go on as if
        // this collider weren't there.
        if (!own || !other || bodies.IsCollisionIgnored(*own, *other)) return m_closestHitFraction;
        return ClosestRayResultCallback::addSingleResult(result, isInWorld);
    }
};

struct SweepHits : btCollisionWorld::ConvexResultCallback, HitList
{
    bool meetsOverlapped = true; ///< what the shape is already in at the start

    bool needsCollision(btBroadphaseProxy*) const override { return true; }
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool isInWorld) override
    {
        // At fraction 0 the shape touches the thing before it has moved at all. `SphereCast`
        // leaves such hits out.
        if (result.m_hitFraction <= 0 && !meetsOverlapped) return 1;

        const btCollisionObject& object = *result.m_hitCollisionObject;
        const btVector3 normal =
            isInWorld ? result.m_hitNormalLocal : object.getWorldTransform().getBasis() * result.m_hitNormalLocal;
        Add(object, result.m_localShapeInfo, FromBullet(result.m_hitPointLocal), FromBullet(normal),
            result.m_hitFraction);
        return 1;
    }
};

/// Calls back for each point where an object touches others.
struct Touches : btCollisionWorld::ContactResultCallback
{
    // Tells which side of a contact is the tested one, since Bullet may pass the two in either
    // order.
    const btCollisionObject* own = nullptr;
    /// The normal leads away from the other collider.
    std::function<void(BodyActor& actor, Collider& other, const Vector3& normal, float depth)> visit;

    bool needsCollision(btBroadphaseProxy*) const override { return true; }
    btScalar addSingleResult(btManifoldPoint& point, const btCollisionObjectWrapper* a, int, int indexOfA,
                             const btCollisionObjectWrapper* b, int, int indexOfB) override
    {
        // Bullet also reports points that are merely close. A positive distance is a gap; -0.02
        // means 0.02 deep.
        if (point.getDistance() > 0) return 0;

        const bool isFirst = a->getCollisionObject() == own;
        BodyActor& other = ActorOf(*(isFirst ? b : a)->getCollisionObject());
        Collider* collider = other.GetCollider(isFirst ? indexOfB : indexOfA);
        // Bullet's normal leads from b to a. If the tested object is a, that is already away from
        // the other; if it is b, the normal has to be turned round.
        const Vector3 normal = FromBullet(point.m_normalWorldOnB);
        if (collider) visit(other, *collider, isFirst ? normal : -normal, -point.getDistance());
        return 0;
    }
};

// Keeps pairs that can't meet out of the broadphase, so no contacts are computed for them. With
// this callback set, Bullet doesn't compare groups and masks.
struct MeetingFilter : btOverlapFilterCallback
{
    bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override
    {
        return BodyActor::CanMeet(ActorOf(*static_cast<btCollisionObject*>(a->m_clientObject)),
                                  ActorOf(*static_cast<btCollisionObject*>(b->m_clientObject)));
    }
};

/// For objects of one shape; those of several ask for each.
void MeetUnlessIgnored(btBroadphasePair& pair, btCollisionDispatcher& dispatcher, const btDispatcherInfo& info)
{
    const auto* a = static_cast<btCollisionObject*>(pair.m_pProxy0->m_clientObject);
    const auto* b = static_cast<btCollisionObject*>(pair.m_pProxy1->m_clientObject);
    const Collider* colliderOfA = ColliderOf(a->getCollisionShape());
    const Collider* colliderOfB = ColliderOf(b->getCollisionShape());
    // Without the default callback the pair gets no new contacts. It stays in the pair cache, so
    // it can collide again as soon as it is no longer ignored.
    if (colliderOfA && colliderOfB && bodies.IsCollisionIgnored(*colliderOfA, *colliderOfB)) return;

    btCollisionDispatcher::defaultNearCallback(pair, dispatcher, info);
}

// Bullet asks this for the children when a compound shape takes part. That way one part of an
// actor can be ignored while its other parts still collide.
bool CanShapesMeet(const btCollisionShape* a, const btCollisionShape* b)
{
    const Collider* colliderOfA = ColliderOf(a);
    const Collider* colliderOfB = ColliderOf(b);
    return !colliderOfA || !colliderOfB || !bodies.IsCollisionIgnored(*colliderOfA, *colliderOfB);
}

} // namespace

// The Bullet world and what the scene has in it. Members are destroyed from last to first, so the
// order counts: constraints go before the actors whose bodies they hold, and `dynamics` goes
// before the solver, broadphase and dispatcher that it points to.
struct Bodies::World
{
    struct Joint
    {
        Ref<FixedJoint> joint;
        std::unique_ptr<btFixedConstraint> constraint;
        btJointFeedback feedback;
    };

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld dynamics{&dispatcher, &broadphase, &solver, &configuration};
    MeetingFilter filter;

    // A reference turns empty when its body is gone; each step sweeps those out, as `Rebuild` does
    // for the colliders.
    std::vector<Ref<Body>> bodies;
    std::vector<Ref<Collider3D>> colliders;
    std::map<std::uint64_t, std::unique_ptr<BodyActor>> actors; ///< by the creation of the body or the lone collider
    std::set<std::pair<std::uint64_t, std::uint64_t>> ignored;
    std::list<Joint> joints; ///< They stay where they are, since the feedback is written into them.
    Shapes::Contacts contacts;
    // The transform stamp that the actors were last placed for.
    std::uint64_t latestStamp = 0;
    // Makes the next `FollowPlaces` rebuild. A physics step rebuilds in any case.
    bool isOutdated = false;
    bool hasFlatBodies = false; ///< Flat colliders are of no use here before one has to be moved or swept.

    World()
    {
        // With the usual numbers a pile of ten boxes trembles until it falls.
        btContactSolverInfo& solving = dynamics.getSolverInfo();
        solving.m_numIterations = 30;
        solving.m_sor = 0.8f;

        // By its own size, a key would forget the floor within a millimetre.
        dispatcher.setDispatcherFlags(dispatcher.getDispatcherFlags() &
                                      ~btCollisionDispatcher::CD_USE_RELATIVE_CONTACT_BREAKING_THRESHOLD);
        dispatcher.setNearCallback(MeetUnlessIgnored);
        // This is a global of Bullet's, not a setting of this world.
        gCompoundChildShapePairCallback = CanShapesMeet;
        broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&filter);
    }

    ~World()
    {
        // Takes every object and its constraints out while `dynamics` still exists. Otherwise it
        // would be left with pointers to destroyed actors.
        for (auto& [creation, actor] : actors)
            Remove(*actor);
    }

    /// What rests near it may no longer have anything to rest on, or is pushed away.
    void WakeAround(BodyActor& actor)
    {
        struct Waker : btBroadphaseAabbCallback
        {
            bool process(const btBroadphaseProxy* proxy) override
            {
                static_cast<btCollisionObject*>(proxy->m_clientObject)->activate();
                return true;
            }
        } waker;
        // Bullet lets resting bodies sleep, and a sleeping one wouldn't notice that its support is
        // gone. The box tested is the one last stored in the broadphase, made 0.1 larger on each
        // side to reach what only lies close.
        const btBroadphaseProxy& proxy = *actor.GetObject().getBroadphaseHandle();
        const btVector3 margin(0.1f, 0.1f, 0.1f);
        broadphase.aabbTest(proxy.m_aabbMin - margin, proxy.m_aabbMax + margin, waker);
    }

    /// Once its middle is through a thin floor, a small thing would be pushed out below.
    void KeepFromPassing(BodyActor& actor)
    {
        const std::optional<BodyActor::Way> way = actor.GetFreeWay();
        if (!way) return;

        // The ray follows the way of the actor and sees only things that stand still. This runs
        // before `EndStep`, so that works with an actor that has been stopped already.
        FirstObstacle obstacle(actor, *way);
        dynamics.rayTest(way->from, way->to, obstacle);
        if (obstacle.hasHit()) actor.StopBefore(obstacle.m_hitPointWorld, obstacle.m_hitNormalWorld);
    }

    void Remove(BodyActor& actor)
    {
        btRigidBody& object = actor.GetObject();
        // This has to come first: waking needs the broadphase handle, which is gone once the body
        // is removed.
        WakeAround(actor);
        // The joints are made anew with what comes in its place.
        for (Joint& joint : joints)
        {
            if (!joint.constraint) continue;
            // A joint to the world has Bullet's fixed body on one side, so only its other side can
            // match.
            if (&joint.constraint->getRigidBodyA() != &object && &joint.constraint->getRigidBodyB() != &object)
                continue;
            Disconnect(joint);
        }
        dynamics.removeRigidBody(&object);
    }

    void Disconnect(Joint& joint)
    {
        if (!joint.constraint) return;

        // A sleeping body would hang in the air although nothing holds it any more.
        joint.constraint->getRigidBodyA().activate();
        joint.constraint->getRigidBodyB().activate();
        // `dynamics` keeps a plain pointer, so the constraint leaves the world before it is
        // destroyed. Its entry in `joints` stays, and `ConnectJoints` can make a new one for it.
        dynamics.removeConstraint(joint.constraint.get());
        joint.constraint = nullptr;
    }
};

Bodies::Bodies() = default;
Bodies::~Bodies() = default;

void Bodies::Clear()
{
    // Ignored pairs, contacts and joints go with the world. What shall be in the next one has to
    // be added again.
    world = nullptr;
    gravity = {0, -9.81f, 0};
}

// --- What there is ---

Bodies::World& Bodies::Open()
{
    // The first call makes the world; later ones return the same one until `Clear`.
    if (!world) world = std::make_unique<World>();
    return *world;
}

void Bodies::Add(Collider3D& collider)
{
    Open().colliders.emplace_back(&collider);
    MarkChanged();
}

void Bodies::Add(FixedJoint& joint)
{
    // This needs no `MarkChanged`: a joint isn't part of any actor, and `ConnectJoints` goes
    // through all joints in each step.
    Open().joints.emplace_back().joint = &joint;
}

void Bodies::Add(Body& body)
{
    Open().bodies.emplace_back(&body);
    MarkChanged();
}

void Bodies::MarkChanged()
{
    Open().isOutdated = true;
}

std::pair<std::uint64_t, std::uint64_t> Bodies::PairOf(const Collider& a, const Collider& b)
{
    // The smaller number comes first, so both orders name the same pair: (7, 3) and (3, 7) become
    // (3, 7).
    return std::minmax({Shapes::GetCreation(a), Shapes::GetCreation(b)});
}

void Bodies::IgnoreCollision(const Collider& a, const Collider& b, bool ignore)
{
    // Setting what holds already must not wake anything or throw contacts away.
    if (&a == &b || ignore == IsCollisionIgnored(a, b)) return;

    World& own = Open();
    if (ignore) own.ignored.insert(PairOf(a, b));
    else own.ignored.erase(PairOf(a, b));

    // What they had in common until now is forgotten.
    for (auto& [creation, actor] : own.actors)
    {
        const auto isOfA = [&](const BodyActor::Part& part) { return part.collider == &a; };
        // It is enough to treat the actors that hold `a`, because each pair with `b` is a pair of
        // theirs too. Their contacts with others go as well and are found again in the next step.
        // What rested on an ignored collider has to wake, or it would go on sleeping in the air.
        if (std::ranges::none_of(actor->GetParts(), isOfA)) continue;
        own.WakeAround(*actor);
        own.broadphase.getOverlappingPairCache()->cleanProxyFromPairs(actor->GetObject().getBroadphaseHandle(),
                                                                      &own.dispatcher);
    }
}

bool Bodies::IsCollisionIgnored(const Collider& a, const Collider& b) const
{
    // A collider for one body ignores the others without any entry in `ignored`. Therefore
    // `IgnoreCollision` with false can't make them meet.
    if (a.isForOneBody && !a.ExistsFor(FindBody(b))) return true;
    if (b.isForOneBody && !b.ExistsFor(FindBody(a))) return true;
    return world && !world->ignored.empty() && world->ignored.contains(PairOf(a, b));
}

void Bodies::FollowPlaces()
{
    if (!world) return;
    // `Rebuild` calls this again at its end, with the flag cleared, so the places are followed in
    // this case too.
    if (world->isOutdated) return Rebuild();
    // An equal stamp counts as no transform having changed, so several queries in a row cost
    // little.
    if (world->latestStamp == Transform::GetLatestStamp()) return;

    world->latestStamp = Transform::GetLatestStamp();
    for (auto& [creation, actor] : world->actors)
    {
        const bool hasMoved = actor->Place();
        // Waking happens twice because the broadphase box only moves with `updateSingleAabb`. The
        // first call reaches what rested on the actor at its old place, the second what it comes
        // upon at the new one.
        if (hasMoved) world->WakeAround(*actor);
        world->dynamics.updateSingleAabb(&actor->GetObject());
        if (hasMoved) world->WakeAround(*actor);
    }
}

/// Makes those anew that are no longer what they were.
void Bodies::Rebuild()
{
    std::vector<Collider*> colliders;
    std::erase_if(world->colliders, [](const Ref<Collider3D>& collider) { return !collider; });
    for (const Ref<Collider3D>& collider : world->colliders)
        colliders.push_back(collider);
    // Flat colliders join only as solid things; flat triggers stay out of this world.
    if (world->hasFlatBodies)
        for (Collider2D* collider : shapes.GetColliders())
            if (!collider->isTrigger) colliders.push_back(collider);

    // What an actor shall consist of. `mover` is the nearest body above the colliders, if there is
    // one; `body` is the same, but null when the collider gets an actor to itself.
    struct Wanted
    {
        std::vector<BodyActor::Part> parts;
        Body* body = nullptr;
        Body* mover = nullptr;
    };
    // Sorted by creation number, so new actors enter the world in that order and not by their
    // addresses.
    std::map<std::uint64_t, Wanted> wanted;
    for (Collider* collider : colliders)
    {
        // Layers and triggers don't matter yet, as each query narrows them down itself. A disabled
        // collider drops out here, and the actor that had it is removed below.
        if (!IsFound(*collider, allLayers, true)) continue;

        Body* mover = FindBody(*collider);
        // A body with two solid boxes and a trigger gives two actors: one with both boxes under
        // the number of the body, and one for the trigger under its own.
        const bool isAlone = !mover || collider->isTrigger || Cast<CharacterController>(collider);
        Wanted& owner = wanted[Shapes::GetCreation(isAlone ? static_cast<Component&>(*collider) : *mover)];
        owner.body = isAlone ? nullptr : mover;
        owner.mover = mover;
        owner.parts.emplace_back(*collider, owner.body);
    }

    // An actor that still fits stays in the world and keeps its contacts and motion. Making all of
    // them anew would lose that in each step.
    std::erase_if(world->actors,
                  [&](const auto& entry)
                  {
                      const auto place = wanted.find(entry.first);
                      // The first part speaks for all: a trigger has an actor to itself, and an
                      // entry in `wanted` has at least one part.
                      const bool isSame = place != wanted.end() && place->second.parts == entry.second->GetParts() &&
                                          place->second.mover == entry.second->GetMover() &&
                                          place->second.parts.front().collider->isTrigger == entry.second->IsTrigger();
                      // Out of the world first, since `erase_if` destroys the actor once this
                      // returns true.
                      if (!isSame) world->Remove(*entry.second);
                      return !isSame;
                  });
    for (auto& [creation, owner] : wanted)
    {
        // For a number without an actor this adds an empty pointer, which is filled below.
        std::unique_ptr<BodyActor>& actor = world->actors[creation];
        if (actor) continue;

        actor = std::make_unique<BodyActor>(std::move(owner.parts), owner.body, owner.mover);
        // All bits are set in group and mask, since `MeetingFilter` decides who meets.
        world->dynamics.addRigidBody(&actor->GetObject(), -1, -1);
    }
    // Cleared before the call below, which would otherwise come back here without end.
    world->isOutdated = false;
    // Forgets the stamp, so that `FollowPlaces` goes through the actors even if no transform has
    // changed since.
    world->latestStamp = 0;
    FollowPlaces();
}

Body* Bodies::FindBody(const Collider& collider)
{
    const bool isFlat = Cast<Collider2D>(&collider);
    // Goes up from the collider's own object, so the nearest body wins. A flat collider passes
    // over bodies that aren't flat, and the other way round.
    for (const SceneObject* object = &collider.Owner(); object; object = object->GetParent())
    {
        for (Body* body : object->GetComponents<Body>())
            if (body->IsFlat() == isFlat) return body;
    }
    return nullptr;
}

// --- Queries ---

std::vector<BodyHit> Bodies::RayCastAll(const Ray& ray, float length, LayerMask layers, bool includeTriggers)
{
    FollowPlaces();
    // An endless ray needs an end.
    constexpr float longest = 1e5f;
    // Written this way round, it turns away NaN as well as 0 and negative lengths.
    if (!world || !(length > 0)) return {};

    RayHits list;
    list.accepts = [=](const Collider& collider) { return IsSeen(collider, layers, includeTriggers); };
    list.origin = ray.origin;
    list.motion = ray.direction.Normalized() * std::min(length, longest);
    world->dynamics.rayTest(ToBullet(ray.origin), ToBullet(ray.origin + list.motion), list);
    return list.Take();
}

std::optional<BodyHit> Bodies::RayCast(const Ray& ray, float length, LayerMask layers, bool includeTriggers)
{
    // The hits come sorted by distance, so the first is the nearest.
    const std::vector<BodyHit> hits = RayCastAll(ray, length, layers, includeTriggers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

// Doesn't bring the world up to date itself; the caller has to do that before.
std::vector<BodyHit> Bodies::SweepShape(const btConvexShape& shape, const btTransform& from, const Vector3& motion,
                                        const std::function<bool(const Collider&)>& accepts, bool meetsOverlapped)
{
    SweepHits list;
    list.meetsOverlapped = meetsOverlapped;
    list.accepts = accepts;
    list.motion = motion;
    // Only the origin moves, so the shape keeps its rotation all the way.
    btTransform to = from;
    to.getOrigin() += ToBullet(motion);
    world->dynamics.convexSweepTest(&shape, from, to, list);
    return list.Take();
}

std::optional<BodyHit> Bodies::SphereCast(const Ray& ray, float radius, float length, LayerMask layers,
                                          bool includeTriggers)
{
    FollowPlaces();
    if (!world) return std::nullopt;

    const btSphereShape sphere(radius);
    const std::vector<BodyHit> hits = SweepShape(
        sphere, UprightAt(ray.origin), ray.direction.Normalized() * length,
        [=](const Collider& collider) { return IsSeen(collider, layers, includeTriggers); }, false);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<BodyHit> Bodies::Sweep(const Body& body, const Vector3& direction, float distance, bool includeTriggers)
{
    // The first sweep of a flat body brings the flat colliders in: with `isOutdated` set, the call
    // below rebuilds with them. `Open` has made the world by then.
    if (body.IsFlat() && !Open().hasFlatBodies) world->hasFlatBodies = world->isOutdated = true;
    FollowPlaces();
    // Without a world there is no iterator to ask for, so an empty one fills the place. It is
    // never compared, because the next line looks at the world first.
    const auto own = world ? world->actors.find(Shapes::GetCreation(body)) : decltype(world->actors.end())();
    if (!world || own == world->actors.end()) return {};

    // Each shape is swept by itself. Gathered here, a collider that two of them meet counts once,
    // at the smaller distance.
    HitList all;
    for (const auto& [shape, place] : own->second->GetShapes())
    {
        // Bullet can only sweep convex shapes, so others find nothing.
        if (!shape->isConvex()) continue;

        const Collider* moved = ColliderOf(shape);
        const auto accepts = [&](const Collider& other)
        {
            // Flat things meet only flat ones. Asking `FindBody` also leaves out the body's own
            // triggers, although they have actors of their own.
            return static_cast<bool>(Cast<Collider2D>(&other)) == body.IsFlat() && FindBody(other) != &body &&
                   IsFound(other, allLayers, includeTriggers) && !IsCollisionIgnored(*moved, other);
        };
        // These hits have been accepted and have their distance already, so they go in directly
        // and not through `Add`.
        for (const BodyHit& hit :
             SweepShape(static_cast<const btConvexShape&>(*shape), place, direction.Normalized() * distance, accepts))
            all.hits.push_back(hit);
    }
    return all.Take();
}

std::optional<BodyHit> Bodies::SweepCapsule(const Collider& own, const Vector3& center, float radius, float halfLine,
                                            const Vector3& motion)
{
    FollowPlaces();
    const btCapsuleShape capsule(radius, halfLine * 2);
    const std::vector<BodyHit> hits =
        SweepShape(capsule, UprightAt(center), motion,
                   [&](const Collider& other)
                   {
                       // The collider itself and those on children of its object are left out, so
                       // it isn't blocked by what it carries along.
                       return &other != &own && !Cast<Collider2D>(&other) && !other.Owner().IsChildOf(own.Owner()) &&
                              IsFound(other, allLayers, false) && !IsCollisionIgnored(own, other);
                   });
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::vector<Collider*> Bodies::OverlapCapsule(const Vector3& from, const Vector3& to, float radius, LayerMask layers,
                                              bool includeTriggers)
{
    FollowPlaces();
    if (!world) return {};

    const btCapsuleShape capsule(radius, Distance(from, to));
    // The probe never enters the world; `contactTest` only compares it with what is there.
    btCollisionObject probe;
    probe.setCollisionShape(const_cast<btCapsuleShape*>(&capsule));
    // Bullet's capsule stands along y, so it has to be turned to the line and put at its middle.
    // From (0, 0, 0) to (4, 0, 0) it lies along x around (2, 0, 0).
    const Quaternion rotation = Quaternion::FromToRotation(Vector3::Up, to - from);
    probe.setWorldTransform(btTransform(ToBullet(rotation), ToBullet((from + to) / 2)));

    std::vector<Collider*> found;
    Touches touches;
    touches.own = &probe;
    touches.visit = [&](BodyActor&, Collider& other, const Vector3&, float)
    {
        // `visit` is called for each point of contact, so the same collider can come several
        // times.
        const bool isKnown = std::ranges::find(found, &other) != found.end();
        if (!isKnown && IsSeen(other, layers, includeTriggers)) found.push_back(&other);
    };
    world->dynamics.contactTest(&probe, touches);
    return found;
}

Vector3 Bodies::FindWayOut(const Collider& own, const Vector3& center, float radius, float halfLine)
{
    FollowPlaces();
    const btCapsuleShape capsule(radius, halfLine * 2);
    btCollisionObject probe;
    probe.setCollisionShape(const_cast<btCapsuleShape*>(&capsule));
    probe.setWorldTransform(UprightAt(center));

    Vector3 way;
    Touches touches;
    touches.own = &probe;
    touches.visit = [&](BodyActor& actor, Collider& other, const Vector3& normal, float depth)
    {
        // A body that physics moves doesn't push the capsule out. Kinematic bodies and colliders
        // without a body do.
        const bool givesWay = actor.GetBody() && !actor.GetBody()->isKinematic;
        if (&other == &own || actor.IsFlat() || givesWay || other.Owner().IsChildOf(own.Owner())) return;
        if (!IsFound(other, allLayers, false) || IsCollisionIgnored(own, other)) return;

        // Several points of one wall count once.
        const float missing = depth - Dot(way, normal);
        // With points 0.3 and 0.2 deep in one wall, the first adds 0.3 along the normal; the
        // second then lacks 0.2 - 0.3, less than nothing, and adds no more. A floor at a right
        // angle to the wall still adds its whole depth.
        if (missing > 0) way += normal * missing;
    };
    world->dynamics.contactTest(&probe, touches);
    return way;
}

// --- Movement ---

void Bodies::RunPhysicsStep(float seconds)
{
    if (!world) return;

    std::erase_if(world->bodies, [](const Ref<Body>& body) { return !body; });
    // One active flat body that isn't kinematic is enough to bring the flat colliders in. They
    // stay as long as the world does, since the flag is only ever set.
    for (const Ref<Body>& body : world->bodies)
        world->hasFlatBodies |= body->IsFlat() && !body->isKinematic && body->Owner().IsActive();
    // Done in each step without asking `isOutdated`, so changes that nobody marked take effect
    // here at the latest.
    Rebuild();
    // Joints need the objects of the present actors, and `Rebuild` may just have replaced some.
    ConnectJoints();
    for (const Ref<Body>& body : world->bodies)
    {
        // A body without an actor, for instance one without colliders, is unknown to Bullet and
        // has to move by itself.
        const bool isMet = world->actors.contains(Shapes::GetCreation(*body));
        if (!isMet && body->IsActiveAndEnabled()) body->MoveFreely(seconds, gravity);
    }

    // Sweeps from the places before the step, so it has to run before Bullet moves anything.
    LookAhead(seconds);
    for (auto& [creation, actor] : world->actors)
        actor->BeginStep(seconds, gravity);
    // With 0 substeps Bullet takes the whole time as one step, instead of cutting it into fixed
    // ones and carrying a rest over.
    world->dynamics.stepSimulation(seconds, 0);
    // A loop of its own, so that no `EndStep` runs while another actor still has to be stopped.
    for (auto& [creation, actor] : world->actors)
        world->KeepFromPassing(*actor);
    for (auto& [creation, actor] : world->actors)
        actor->EndStep();
    // Transforms that changed during the step count as followed, so the next query doesn't place
    // all actors again because of them.
    world->latestStamp = Transform::GetLatestStamp();

    // After the loops over the actors, since `broken` may lead into the game, which can then
    // change bodies and colliders.
    BreakJoints();
    world->contacts.Report(FindPairs());
}

/// Small things would fall through what is thin, also where that moves or gives way.
void Bodies::LookAhead(float seconds)
{
    for (const Ref<Body>& body : world->bodies)
    {
        const auto own = world->actors.find(Shapes::GetCreation(*body));
        // How far speed and gravity can take it in this step. A speed of 10, gravity of 10 and
        // 0.02 seconds give (10 + 0.2) * 0.02 = 0.204.
        const float distance = (body->velocity.Length() + gravity.Length() * seconds) * seconds;
        if (own == world->actors.end() || !own->second->IsFast(distance)) continue;

        const Vector3 direction = body->velocity.Normalized();
        // The nearest hit comes first. Head-on, the dot product below is -1, and along a wall it
        // is 0; the first hit at -0.1 or less sets the reach and ends the search.
        for (const BodyHit& hit : Sweep(*body, direction, distance, false))
        {
            // What it slides along doesn't stop it.
            if (Dot(hit.normal, direction) > -0.1f) continue;

            own->second->SetReach(hit.distance);
            break;
        }
    }
}

std::vector<Shapes::Contacts::Pair> Bodies::FindPairs()
{
    std::vector<Shapes::Contacts::Pair> found;
    for (int index = 0; index < world->dispatcher.getNumManifolds(); ++index)
    {
        const btPersistentManifold& manifold = *world->dispatcher.getManifoldByIndexInternal(index);
        const BodyActor& a = ActorOf(*manifold.getBody0());
        const BodyActor& b = ActorOf(*manifold.getBody1());
        const bool isTrigger = a.IsTrigger() || b.IsTrigger();
        for (int point = 0; point < manifold.getNumContacts(); ++point)
        {
            const btManifoldPoint& contact = manifold.getContactPoint(point);
            // What lies on something hovers by a hair.
            if (isTrigger && contact.getDistance() > 0) continue;

            // As in the queries, the index of a contact tells which part of the actor was touched.
            Collider* first = a.GetCollider(contact.m_index0);
            Collider* second = b.GetCollider(contact.m_index1);
            // There is an entry for each point: a box that stands on four corners gives the same
            // pair four times.
            if (first && second) found.emplace_back(*first, *second);
        }
    }
    return found;
}

void Bodies::ConnectJoints()
{
    // A joint that is gone or disabled leaves the list, and only `Add` brings it back. Its
    // constraint has to be out of the world before the entry is destroyed.
    std::erase_if(world->joints,
                  [&](World::Joint& joint)
                  {
                      const bool isOver = !joint.joint || !joint.joint->IsActiveAndEnabled();
                      if (isOver) world->Disconnect(joint);
                      return isOver;
                  });
    // Null both for no body and for one that has no actor at present.
    const auto find = [&](const Body* body) -> btRigidBody*
    {
        const auto place = body ? world->actors.find(Shapes::GetCreation(*body)) : world->actors.end();
        return place == world->actors.end() ? nullptr : &place->second->GetObject();
    };
    for (World::Joint& joint : world->joints)
    {
        btRigidBody* own = find(joint.joint->GetComponent<Body>());
        btRigidBody* other = find(joint.joint->connectedBody);
        // A constraint that exists is kept. When a connected body is named but has no actor, the
        // joint waits, as it would otherwise be fixed to the world instead.
        if (joint.constraint || !own || (joint.joint->connectedBody && !other)) continue;

        btRigidBody& held = other ? *other : btTypedConstraint::getFixedBody();
        // Both frames mark the middle of the own body as it is now, so the joint holds the two as
        // they stand and doesn't pull them together. With the own body at x = 5 and the other at
        // 3, both unturned, the frame in the other is at x = 2.
        const btTransform middle = own->getWorldTransform();
        joint.constraint = std::make_unique<btFixedConstraint>(*own, held, btTransform::getIdentity(),
                                                               held.getWorldTransform().inverse() * middle);
        // Only with this does Bullet write down the forces that `BreakJoints` reads.
        joint.constraint->setJointFeedback(&joint.feedback);
        // With `true` the two bodies don't collide with each other while they are joined.
        world->dynamics.addConstraint(joint.constraint.get(), true);
    }
}

void Bodies::BreakJoints()
{
    // Gathered first, because `broken` may lead to code that adds joints or clears the world
    // during the loop.
    std::vector<std::pair<Ref<FixedJoint>, float>> broken;
    for (const World::Joint& joint : world->joints)
    {
        // Only the force on the joint's own body counts, not the torque.
        const float force = joint.constraint ? joint.feedback.m_appliedForceBodyA.length() : 0;
        if (joint.joint && force > joint.joint->breakForce) broken.emplace_back(joint.joint, force);
    }
    for (const auto& [joint, force] : broken)
    {
        // Each use checks the reference again, since the call before may have ended the joint.
        if (joint) joint->broken(force);
        Destroy(joint);
        // If it still exists after `Destroy`, being disabled makes the next `ConnectJoints` drop
        // it, so it can't break twice.
        if (joint) joint->SetEnabled(false);
    }
}

} // namespace engine
