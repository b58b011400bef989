/*
 * Exercises the physics reached through bodies, solid and flat: casts and overlaps, falling and
 * resting, forces, joints, triggers and shapes of no extent. A test builds its scene from
 * colliders, adds Body3D or Body2D where something should move, lets time pass with Run and then
 * compares places, velocities or names of hits. Queries need no Run in between, while movement and
 * contact events do. Contacts are heard by Feeler, which writes them into one static log, so a
 * test empties that log before the part it measures. The expected numbers come from half sizes
 * around a centre, gravity of 9.81 and steps of 0.02 seconds.
 */
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/FixedJoint.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/core/Random.h"
#include "engine/graphics/Mesh.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/BoxCollider.h"
#include "engine/shapes/CollisionHandler.h"
#include "engine/shapes/PolygonCollider.h"
#include "tests/support/Rounds.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

using Names = std::vector<std::string>;

/// Writes down what its object meets.
class Feeler : public Component, public CollisionHandler
{
    REFLECT(Feeler, Component)

public:
    // Static, so it outlives the objects and even the test that filled it. Only TakeLog empties
    // it.
    inline static Names log;

protected:
    void OnTriggerEntered(Collider& other) override { Note("entered by ", other); }
    void OnTriggerLeft(Collider& other) override { Note("left by ", other); }
    void OnCollisionEntered(Collider& other) override { Note("hit by ", other); }
    void OnCollisionLeft(Collider& other) override { Note("free of ", other); }

private:
    // The listener's own name comes first: "Floor hit by Crate" means that the Feeler sits on
    // Floor.
    void Note(const std::string& what, const Collider& other)
    {
        log.push_back(GetName() + " " + what + other.GetName());
    }
};

// Keeps the order of the hits, so comparing the result with a list checks the sorting too.
Names NamesOf(const std::vector<BodyHit>& hits)
{
    Names names;
    for (const BodyHit& hit : hits)
        names.push_back(hit.collider->GetName());
    return names;
}

} // namespace

REGISTER_TYPE(Feeler)

class BodiesTest : public SceneTest
{
protected:
    // Without a body the box is fixed scenery. The position is its centre, so a floor of height 1
    // at y -0.5 has its top at exactly 0, a height that many of the expected values build on.
    static BoxCollider3D& AddBox(const std::string& name, Vector3 position, Vector3 size = Vector3::One)
    {
        auto& box = Add<BoxCollider3D>(name);
        box.size = size;
        box.GetTransform().SetPosition(position);
        return box;
    }

    // Collider and body share one object, so the box is the shape of the body. The caller gets the
    // body and reaches the collider through GetComponent.
    static Body3D& AddBodyBox(const std::string& name, Vector3 position, Vector3 size = Vector3::One)
    {
        return AddBox(name, position, size).Owner().AddComponent<Body3D>();
    }

    // Two triangles in the plane y = 0, reaching 50 units to each side. The floor has no volume: a
    // body that gets past the plane within one step finds nothing further down that could push it
    // out again.
    static void AddThinFloor()
    {
        Mesh& floor = resources.Create<Mesh>();
        floor.vertices = {{-50, 0, -50}, {-50, 0, 50}, {50, 0, 50}, {50, 0, -50}};
        floor.triangles = {0, 1, 2, 0, 2, 3};
        Add<MeshCollider>("Floor").mesh = &floor;
    }

    // Hands over the entries and leaves the log empty in one step, so each call gives only what
    // was noted since the one before.
    static Names TakeLog() { return std::exchange(Feeler::log, {}); }
};

// --- Queries ---

TEST_F(BodiesTest, ARayMeetsCollidersByDistance)
{
    // The boxes are created in another order than they lie along the ray, so the expected order
    // can't come from the order of creation.
    AddBox("Far", {0, 0, 9});
    AddBox("Near", {0, 0, 3}).isTrigger = true;
    AddBox("Aside", {3, 0, 5});
    BoxCollider3D& middle = AddBox("Middle", {0, 0, 6});
    const Ray ray = {{0, 0, 0}, Vector3::Forward};
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 20)), (Names{"Near", "Middle", "Far"}));
    // A length of 7 reaches the front of Middle at 5.5 but not that of Far at 8.5. The last
    // argument leaves out triggers, and with them Near.
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 7, allLayers, false)), Names{"Middle"});

    const auto hit = bodies.RayCast(ray, 20);
    ASSERT_TRUE(hit);
    // Near is centred at 3 with a half size of 0.5, so its front lies at 2.5. The normal points
    // back against the ray, hence -1. That Near is a trigger doesn't hide it here, as triggers
    // count unless they are refused.
    EXPECT_NEAR(hit->distance, 2.5f, 1e-3f);
    EXPECT_NEAR(hit->point.z, 2.5f, 1e-3f);
    EXPECT_NEAR(hit->normal.z, -1, 1e-3f);

    // Every change counts at once.
    middle.GetTransform().SetPosition({0, 0, 1.5f});
    // The front of middle is now at 1.5 - 0.5 = 1, ahead of Near at 2.5, without a Run since the
    // move.
    EXPECT_EQ(bodies.RayCast(ray, 20)->collider, &middle);
    middle.Owner().layer = 4;
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 20, ~Layers::MaskOf(4))), (Names{"Near", "Far"}));
    middle.SetEnabled(false);
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 20)), (Names{"Near", "Far"}));
    middle.SetEnabled(true);
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 20)).size(), 3u);
    DestroyNow(&middle.Owner());
    EXPECT_EQ(NamesOf(bodies.RayCastAll(ray, 20)), (Names{"Near", "Far"}));
}

TEST_F(BodiesTest, EachKindOfColliderHasItsShape)
{
    auto& mesh = resources.Create<Mesh>();
    mesh.vertices = {{-1, 0, -1}, {1, 0, -1}, {1, 0, 1}, {-1, 0, 1}};
    // The last triangle names the vertices 7 to 9, though the mesh only has 0 to 3. The two valid
    // triangles must still give the floor its shape.
    mesh.triangles = {0, 1, 2, 0, 2, 3, 7, 8, 9};
    auto& floor = Add<MeshCollider>("Floor");
    floor.mesh = &mesh;
    // Stretches the floor from -1..1 to -2..2 in x and z. That is why the ray at 1.9 hits below
    // and the one at 2.1 misses.
    floor.GetTransform().SetLocalScale({2, 1, 2});
    auto& sphere = Add<SphereCollider>("Sphere");
    sphere.GetTransform().SetPosition({10, 0, 0});
    auto& capsule = Add<CapsuleCollider>("Capsule");
    capsule.axis = CapsuleAxis::X;
    // The height includes the round ends: 4 along x around 20 reaches from 18 to 22. With a radius
    // of 0.5 the straight part ends at 21.5, so at 21.4 the top is still at its full 0.5.
    capsule.height = 4;
    capsule.GetTransform().SetPosition({20, 0, 0});

    // Looks down from y 5 and gives the height of the first surface, or -1 for a miss. No surface
    // that these rays can meet lies at -1, so the two can't be confused.
    const auto heightAt = [](float x, float z = 0)
    {
        const auto hit = bodies.RayCast({{x, 5, z}, -Vector3::Up}, 10);
        return hit ? hit->point.y : -1;
    };
    EXPECT_NEAR(heightAt(1.9f, -1.9f), 0, 1e-3f);
    EXPECT_EQ(heightAt(2.1f), -1);
    EXPECT_NEAR(heightAt(10), 0.5f, 1e-3f);
    EXPECT_NEAR(heightAt(21.4f), 0.5f, 1e-3f);
    EXPECT_EQ(heightAt(22.1f), -1);

    // The nearest point is held to the scaled edge at x = 2 and drops to the plane of the floor.
    EXPECT_EQ(floor.ClosestPoint({3, 2, 0}), Vector3(2, 0, 0));
    EXPECT_EQ(sphere.ClosestPoint({10, 3, 0}), Vector3(10, 0.5f, 0));
    EXPECT_EQ(capsule.ClosestPoint({25, 0, 0}), Vector3(22, 0, 0));
    EXPECT_TRUE(capsule.ContainsPoint({21.9f, 0, 0}));
    EXPECT_EQ(capsule.GetBounds().Max(), Vector3(22, 0.5f, 0.5f));

    BoxCollider3D& box = AddBox("Box", {0, 10, 0});
    box.GetTransform().SetEuler({0, 0, 45});
    // Tells the turned box from its upright bounds. A point 0.45 off in both x and y is 0.45 *
    // 1.414 = 0.64 away along one of the box's own axes, beyond the half size of 0.5, though the
    // bounds reach to 0.71. The point 0.6 off in x alone comes to 0.42 on both axes and is inside.
    EXPECT_FALSE(box.ContainsPoint({0.45f, 10.45f, 0}));
    EXPECT_TRUE(box.ContainsPoint({0.6f, 10, 0}));
}

TEST_F(BodiesTest, ASphereIsCastAndACapsuleOverlaps)
{
    AddBox("Wall", {0, 0, 5}, {4, 4, 1});
    const auto hit = bodies.SphereCast({{0, 0, 0}, Vector3::Forward}, 0.5f, 10);
    ASSERT_TRUE(hit);
    // The distance is that of the sphere's centre: the wall's front at 4.5 less the radius of 0.5.
    EXPECT_NEAR(hit->distance, 4, 0.01f);
    // The wall ends at y 2, and the sphere's lower side passes at 2.6 - 0.5 = 2.1.
    EXPECT_FALSE(bodies.SphereCast({{0, 2.6f, 0}, Vector3::Forward}, 0.5f, 10));

    // What it is already in is passed over, whatever it does next.
    AddBox("Crate", {0, 0, 0}, {2, 2, 2});
    // The sphere starts off the crate's centre but wholly within it, so each direction leaves the
    // crate through another place. A crate reported for any of them would be a hit from inside.
    for (int degrees = 0; degrees < 360; degrees += 15)
    {
        const Vector3 way = Quaternion::FromEuler({0, static_cast<float>(degrees), 0}) * Vector3::Forward;
        const auto met = bodies.SphereCast({{0.3f, 0.2f, 0.1f}, way}, 0.2f, 10);
        EXPECT_TRUE(!met || met->collider->GetName() == "Wall") << degrees;
        // Only 0, 15 and 345 degrees give a z of 0.9 or more, and all three lead into the wall, so
        // a miss fails there. For the other directions a miss is as good as the wall.
        EXPECT_TRUE(met || way.z < 0.9f) << degrees;
    }

    // Around z 4.2 a radius of 0.35 reaches to 4.55, just into the wall's front at 4.5. Around z 4
    // it ends at 4.35. The last call touches the wall again, but its mask asks for another layer.
    EXPECT_EQ(bodies.OverlapCapsule({0, 0, 4.2f}, {0, 1, 4.2f}, 0.35f).size(), 1u);
    EXPECT_TRUE(bodies.OverlapCapsule({0, 0, 4}, {0, 1, 4}, 0.35f).empty());
    EXPECT_TRUE(bodies.OverlapCapsule({0, 0, 4.2f}, {0, 1, 4.2f}, 0.35f, Layers::MaskOf(3)).empty());
}

// --- Movement ---

TEST_F(BodiesTest, ABodyFallsAndComesToRest)
{
    AddBox("Floor", {0, -0.5f, 0}, {20, 1, 20}).Owner().AddComponent<Feeler>();
    Body3D& crate = AddBodyBox("Crate", {0, 3, 0});
    TakeLog();
    Run(0.5);
    // Half a second of free fall covers 9.81 * 0.25 / 2 = 1.23, which leaves the crate near 1.77.
    // The tolerance has room for the error of finite steps.
    EXPECT_NEAR(crate.GetTransform().GetPosition().y, 3 - 9.81f * 0.25f / 2, 0.15f);
    Run(3);
    EXPECT_NEAR(crate.GetTransform().GetPosition().y, 0.5f, 0.02f);
    // One entry for the landing and the whole rest after it: lying still is neither a new hit nor
    // a lost contact.
    EXPECT_EQ(TakeLog(), Names{"Floor hit by Crate"});

    // The crate has been at rest for a while, and the impulse must set it moving all the same.
    crate.AddImpulse(Vector3::Up * 5);
    Run(0.2);
    EXPECT_GT(crate.GetTransform().GetPosition().y, 1);
    EXPECT_EQ(TakeLog(), Names{"Floor free of Crate"});
}

TEST_F(BodiesTest, SmallThingsDontFallThroughAThinFloor)
{
    AddThinFloor();
    std::vector<SceneObject*> keys;
    for (const float height : {0.5f, 1.7f, 3.1f, 20.0f})
    {
        for (const float thickness : {0.005f, 0.02f, 0.08f})
        {
            // The number of keys so far gives the place, so the twelve keys stand one unit apart
            // from x = -6 to 5 and don't fall onto each other.
            const Vector3 place(static_cast<float>(keys.size()) - 6, height, 0);
            BoxCollider3D& key = AddBox("Key", place, {0.08f, thickness, 0.03f});
            key.Owner().AddComponent<Body3D>().isKinematic = false;
            keys.push_back(&key.Owner());
        }
    }
    // From a height of 20 the fall takes about 2 seconds and ends at nearly 20 units per second.
    // That is 0.4 per step, eighty times the thickness of the thinnest key, so checking for
    // overlap after each step would miss the floor.
    Run(6);
    // A key may lie on any of its sides, so its centre ends at most 0.04 above the floor, well
    // within the range of -0.03 to 0.07. The printed x tells which key failed.
    for (const SceneObject* key : keys)
        EXPECT_NEAR(key->transform.GetPosition().y, 0.02f, 0.05f) << key->transform.GetPosition().x;
}

TEST_F(BodiesTest, KeysAndBooksThatTumbleOntoAThinFloorComeToRestThere)
{
    AddThinFloor();
    Random chance(FirstSeed());
    // The braces matter: they draw the three numbers from left to right. With parentheses the
    // order would be up to the compiler, and one seed could give different throws.
    const auto any = [&](float most) {
        return Vector3{chance.Range(-most, most), chance.Range(-most, most), chance.Range(-most, most)};
    };
    std::vector<Body3D*> things;
    for (int i = 0; i < Rounds(60); i++)
    {
        // Fills a grid 2 units apart, 40 places along x before the next row in z. Thing 45 gets x
        // = 5 * 2 - 40 = -30 and z = 1 * 2 - 40 = -38. No place is beyond 40, which leaves 10
        // units of floor around the grid. From thing 1600 on the places repeat.
        const Vector3 place(static_cast<float>(i % 40 * 2 - 40), 0.9f, static_cast<float>(i / 40 % 40 * 2 - 40));
        Body3D& thing = AddBodyBox("Thing", place, i % 2 ? Vector3(0.08f, 0.02f, 0.03f) : Vector3(0.2f, 0.03f, 0.15f));
        thing.GetTransform().SetEuler(any(180));
        thing.velocity = any(1);
        thing.angularVelocity = any(4);
        things.push_back(&thing);
    }
    Run(5);
    const auto isLost = [](const Body3D* thing) { return thing->GetTransform().GetPosition().y < 0; };
    EXPECT_EQ(std::ranges::count_if(things, isLost), 0);
    const auto moves = [](const Body3D* thing) { return thing->velocity.Length() > 0.05f; };
    // None may be lost, but one in twenty may still be moving: 3 of 60. The division rounds down,
    // so with fewer than 20 things none may move.
    EXPECT_LE(std::ranges::count_if(things, moves), std::ssize(things) / 20);
}

TEST_F(BodiesTest, AKeyStaysOnALooseBoard)
{
    // The legs end at -0.53 + 0.5 = -0.03, just where the underside of the board lies, and the
    // board's top is at 0. A key below 0 has therefore sunk into the board or slipped through it.
    AddBox("Left leg", {-1, -0.53f, 0}, {0.2f, 1, 1});
    AddBox("Right leg", {1, -0.53f, 0}, {0.2f, 1, 1});
    AddBodyBox("Board", {0, -0.015f, 0}, {2.2f, 0.03f, 1}).mass = 20;
    for (int i = 0; i < 5; i++)
    {
        // The keys land between the legs, from x -0.6 to 0.6, and each starts 0.3 higher than the
        // last, up to 2.1. Even that fall takes only about 0.65 seconds, so the one second of Run
        // also covers the time after the landing.
        const Vector3 place(0.3f * static_cast<float>(i - 2), 0.9f + 0.3f * static_cast<float>(i), 0);
        const Body3D& key = AddBodyBox("Key", place, {0.08f, 0.02f, 0.03f});
        Run(1);
        EXPECT_GT(key.GetTransform().GetPosition().y, 0) << i;
    }
}

TEST_F(BodiesTest, ARingFallsOverAPeg)
{
    AddThinFloor();
    AddBox("Peg", {0, 0.25f, 0}, {0.05f, 0.5f, 0.05f});
    SceneObject& ring = AddObject("Ring");
    ring.transform.SetPosition({0, 1, 0});
    // Four bars of one body around a hole from -0.18 to 0.18, wide enough for the peg of 0.05. The
    // bars must stay separate shapes: if they were joined into one without a hole, the ring would
    // stop on the peg's top at 0.5 rather than lie on the floor at half its thickness, 0.02.
    for (const Vector3& side : {Vector3::Right, -Vector3::Right, Vector3::Forward, -Vector3::Forward})
    {
        auto& box = ring.AddComponent<BoxCollider3D>();
        box.center = side * 0.2f;
        box.size = side.x == 0 ? Vector3(0.4f, 0.04f, 0.04f) : Vector3(0.04f, 0.04f, 0.4f);
    }
    ring.AddComponent<Body3D>();
    Run(2);
    EXPECT_NEAR(ring.transform.GetPosition().y, 0.02f, 0.02f);
}

TEST_F(BodiesTest, APileRestsUntilSomethingChanges)
{
    // One way to disturb a pile at rest. The change gets the floor and the lowest crate and
    // reaches everything else through bodies and the scene. The name is printed with a failure.
    struct Case
    {
        const char* name;
        std::function<void(Collider& floor, Body3D& lowest)> change;
    };
    const Case cases[] = {
        {"the floor goes", [](Collider& floor, Body3D&) { DestroyNow(&floor.Owner()); }},
        {"the floor is switched off", [](Collider& floor, Body3D&) { floor.SetEnabled(false); }},
        {"the floor sinks",
         [](Collider& floor, Body3D&) {
             floor.GetTransform().SetPosition({0, -3, 0});
         }},
        {"the floor lets them through",
         [](Collider& floor, Body3D& lowest) { bodies.IgnoreCollision(floor, *lowest.GetComponent<Collider>()); }},
        {"gravity turns",
         [](Collider&, Body3D&) {
             bodies.gravity = {3, -20, 0};
         }},
        {"the lowest is pushed",
         [](Collider&, Body3D& lowest) {
             lowest.AddImpulse({300, 0, 0});
         }},
        {"the lowest is taken away", [](Collider&, Body3D& lowest) { DestroyNow(&lowest.Owner()); }},
        {"something falls on it",
         [](Collider&, Body3D&) {
             AddBodyBox("Ball", {0.4f, 9, 0}).velocity = {0, -20, 0};
         }},
        {"a wall runs into it",
         [](Collider&, Body3D&)
         {
             // The wall's front goes from -2.5 to 0.2, through the place of the crates, whose
             // sides are near -0.5. It spans y 0.5 to 3.5 and so meets several of them.
             Body3D& wall = AddBodyBox("Moving wall", {-3, 2, 0}, {1, 3, 3});
             wall.isKinematic = true;
             wall.MovePosition({-0.3f, 2, 0});
         }},
    };
    for (const Case& change : cases)
    {
        // One of the cases turns gravity, so each round sets it again before it builds its pile.
        bodies.gravity = {0, -9.81f, 0};
        BoxCollider3D& floor = AddBox("Floor", {0, -0.5f, 0}, {20, 1, 20});
        // One case destroys the lowest crate while the pile still lists it. After the change only
        // the last crate is read.
        std::vector<Ref<Body3D>> pile;
        for (int i = 0; i < 4; i++)
        {
            // The centres are 1.02 apart for crates of height 1, so small gaps close at the start.
            // Shifts and turns make the pile uneven, which gives it a reason to creep. Once
            // settled, the fourth centre is at 3 + 0.5 = 3.5.
            pile.push_back(&AddBodyBox("Crate", {0.05f * (i % 2), 0.5f + 1.02f * i, 0.04f * (i % 3)}));
            pile.back()->GetTransform().SetEuler({0, 11.0f * i, 0});
        }
        Run(4);
        const Vector3 place = pile.back()->GetTransform().GetPosition();
        const Quaternion rotation = pile.back()->GetTransform().GetRotation();
        EXPECT_NEAR(place.y, 3.5f, 0.1f);
        Run(5);
        // The pile had 4 seconds to settle. From then on it may not creep at all, so place and
        // rotation are compared without a tolerance here.
        EXPECT_EQ(pile.back()->GetTransform().GetPosition(), place) << change.name;
        EXPECT_EQ(pile.back()->GetTransform().GetRotation(), rotation);

        change.change(floor, *pile.front());
        Run(1);
        // The top crate is measured even where only the floor or the lowest crate was changed, so
        // the change has to make its way up through the whole resting pile.
        EXPECT_GT(Distance(pile.back()->GetTransform().GetPosition(), place), 0.02f) << change.name;
        // Goes by name because there are several crates, and a case may have added or destroyed
        // objects. The inner loop ends once no object of that name is left.
        for (const char* name : {"Crate", "Floor", "Ball", "Moving wall"})
            while (SceneObject* object = scenes.FindObject(name))
                DestroyNow(object);
    }
}

TEST_F(BodiesTest, WhatDriftsSlowlyGoesOn)
{
    Body3D& balloon = AddBodyBox("Balloon", {0, 5, 0});
    balloon.gravityScale = 0;
    balloon.velocity = {0.02f, 0, 0};
    // 0.02 per second for 10 seconds makes 0.2. A body this slow must not be taken for one at rest
    // and stopped.
    Run(10);
    EXPECT_NEAR(balloon.GetTransform().GetPosition().x, 0.2f, 0.01f);
}

TEST_F(BodiesTest, ForcesDragAndFrozenAxesDecideTheMovement)
{
    Body3D& body = AddBodyBox("Body", {0, 0, 0});
    body.gravityScale = 0;
    body.mass = 2;
    body.frozenPosition = {false, true, false};
    body.AddForce({100, 100, 0});
    Run(0.05);
    // A force acts for a single step: 100 / 2 * 0.02 = 1. The 0.05 seconds hold more than one
    // step, so a force that stayed on would give a higher speed. The equal push along y is lost to
    // the frozen axis.
    EXPECT_NEAR(body.velocity.x, 100 / 2.0f * 0.02f, 1e-4f);
    EXPECT_EQ(body.velocity.y, 0);

    body.drag = 20;
    Run(1);
    EXPECT_LT(body.velocity.Length(), 1e-3f);

    // Pushing along z at a point one unit to the right turns the body around y: (1, 0, 0) x (0, 0,
    // 50) = (0, -50, 0), hence the negative sign below.
    body.AddForceAt({0, 0, 50}, body.GetTransform().GetPosition() + Vector3::Right);
    Run(0.05);
    EXPECT_LT(body.angularVelocity.y, 0);
    // Set while the body is turning: freezing has to end a spin, not just prevent one.
    body.frozenRotation = Axes::All;
    Run(0.05);
    EXPECT_EQ(body.angularVelocity, Vector3());
}

TEST_F(BodiesTest, ABodyIsMovedToAPlaceAndStopsAtAWall)
{
    AddBox("Wall", {3, 0, 0}, {1, 5, 5});
    Body3D& pusher = AddBodyBox("Pusher", {0, 0, 0});
    pusher.gravityScale = 0;
    pusher.MovePosition({1, 0, 0});
    pusher.MoveRotation(Quaternion::AngleAxis(90, Vector3::Up));
    Run(0.1);
    EXPECT_NEAR(pusher.GetTransform().GetPosition().x, 1, 1e-3f);
    EXPECT_NEAR(pusher.GetTransform().GetEuler().y, 90, 0.1f);
    // Being moved to a place leaves no speed behind, otherwise the pusher would drift on.
    EXPECT_EQ(pusher.velocity, Vector3());

    // The pusher's side is at 1.5 and the wall's at 2.5. The gap of 1 is within a sweep of 5 but
    // not within one of 0.9.
    EXPECT_EQ(NamesOf(pusher.Sweep(Vector3::Right, 5)), Names{"Wall"});
    EXPECT_TRUE(pusher.Sweep(Vector3::Right, 0.9f).empty());
    // Asks for places up to x = 3, the very centre of the wall. Contact is at 2.5 - 0.5 = 2, and
    // the limit of 2.2 allows for a little give.
    for (int step = 1; step <= 20; ++step)
    {
        pusher.MovePosition({1 + 0.1f * static_cast<float>(step), 0, 0});
        Run(0.02);
    }
    EXPECT_LT(pusher.GetTransform().GetPosition().x, 2.2f);
}

TEST_F(BodiesTest, IgnoredPairsPassThroughEachOther)
{
    BoxCollider3D& floor = AddBox("Floor", {0, -0.5f, 0}, {20, 1, 20});
    Body3D& stone = AddBodyBox("Stone", {0, 0.6f, 0});
    Run(1);
    EXPECT_GT(stone.GetTransform().GetPosition().y, 0.4f);
    // Names the stone first, while the pile's test names the floor first: the order within a pair
    // doesn't matter. The stone already lies on the floor, so an existing contact has to end as
    // well.
    bodies.IgnoreCollision(*stone.GetComponent<Collider>(), floor);
    Run(1);
    EXPECT_LT(stone.GetTransform().GetPosition().y, -1);
}

TEST_F(BodiesTest, AColliderForOneBodyIsNotThereForOthers)
{
    BoxCollider3D& shelf = AddBox("Shelf", {0, 0, 0}, {10, 1, 1});
    Body3D& vase = AddBodyBox("Vase", {-3, 1.1f, 0});
    Body3D& stone = AddBodyBox("Stone", {3, 1.1f, 0});
    // The flag and the body are separate, which is what lets the shelf be for nobody once its body
    // is destroyed, instead of for everybody.
    shelf.isForOneBody = true;
    shelf.onlyBody = &vase;
    // Both bodies hang 0.1 above the shelf's top at 0.5, so the same sweep differs only in who
    // asks.
    EXPECT_FALSE(vase.Sweep(-Vector3::Up, 1, true).empty());
    EXPECT_TRUE(stone.Sweep(-Vector3::Up, 1, true).empty());
    Run(1);
    EXPECT_NEAR(vase.GetTransform().GetPosition().y, 1, 0.05f);
    EXPECT_LT(stone.GetTransform().GetPosition().y, -1);

    const Ray down = {{0, 3, 0}, -Vector3::Up};
    // Queries that belong to no body don't see the shelf either. They look at x = 0, clear of the
    // vase and the stone.
    const auto expectNothing = [&]
    {
        EXPECT_FALSE(bodies.RayCast(down, 9));
        EXPECT_FALSE(bodies.SphereCast(down, 0.5f, 9));
        EXPECT_TRUE(bodies.OverlapCapsule({0, 1, 0}, {0, -1, 0}, 0.5f).empty());
    };
    expectNothing();

    // And once the body is gone, for nobody
    DestroyNow(&vase.Owner());
    expectNothing();
    const Body3D& next = AddBodyBox("Next", {0, 1.1f, 0});
    Run(1);
    EXPECT_LT(next.GetTransform().GetPosition().y, -1);
}

TEST_F(BodiesTest, ATriggerNoticesABody)
{
    BoxCollider3D& door = AddBox("Door", {0, 0, 0});
    door.isTrigger = true;
    door.Owner().AddComponent<Feeler>();
    // Fills the door completely, yet the log stays empty until the visitor comes: a collider
    // without a body doesn't set off the trigger.
    AddBox("Wall", {0, 0, 0});
    Body3D& visitor = AddBodyBox("Visitor", {5, 0, 0});
    visitor.isKinematic = true;
    TakeLog();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Names{});
    visitor.GetTransform().SetPosition({0.5f, 0, 0});
    Run(0.1);
    EXPECT_EQ(TakeLog(), Names{"Door entered by Visitor"});
    // Switching the visitor off inside the door counts as leaving, though it never moved out.
    visitor.Owner().SetActive(false);
    Run(0.1);
    EXPECT_EQ(TakeLog(), Names{"Door left by Visitor"});
}

TEST_F(BodiesTest, FlatBodiesStayInTheirPlane)
{
    auto& floor = Add<BoxCollider>("Floor");
    floor.SetSize({20, 1});
    // The floor is at z 7 and the ball at z 3. Flat things meet whatever their z, and each keeps
    // its own.
    floor.GetTransform().SetPosition({0, -0.5f, 7});
    auto& ball = Add<BoxCollider>("Ball");
    ball.GetTransform().SetPosition({0, 2, 3});
    auto& body = ball.Owner().AddComponent<Body2D>();
    // Lies in the ball's way with its top at 1.5. If it counted for flat bodies, the ball would
    // stay at 2 and never reach 0.5.
    AddBox("Solid", {0, 1, 3}); // another world
    Run(0.5);
    EXPECT_EQ(ball.GetTransform().GetPosition().y, 2); // kinematic at first

    body.isKinematic = false;
    Run(3);
    EXPECT_NEAR(ball.GetTransform().GetPosition().y, 0.5f, 0.03f);
    EXPECT_EQ(ball.GetTransform().GetPosition().z, 3);
    EXPECT_EQ(NamesOf(body.Sweep({0, -1, 0}, 1)), Names{"Floor"});
}

TEST_F(BodiesTest, WhatNothingCanStopMovesAsWell)
{
    // The only body of its scene, as it is by default
    auto& cart = Add<Body2D>("Cart");
    cart.GetTransform().SetPosition({0, 0, 3});
    // The z of 8 is dropped: a flat body goes to the given x and y and stays at its depth of 3.
    // The cart also has no collider, so it moves without any shape.
    cart.MovePosition({1, 2, 8});
    Run(0.1);
    EXPECT_EQ(cart.GetTransform().GetPosition(), Vector3(1, 2, 3));

    auto& ghost = Add<BoxCollider>("Ghost");
    ghost.isTrigger = true;
    auto& free = ghost.Owner().AddComponent<Body2D>();
    free.isKinematic = false;
    free.gravityScale = 0;
    free.velocity = {2, 0, 0};
    Run(1);
    EXPECT_NEAR(ghost.GetTransform().GetPosition().x, 2, 0.05f);
}

TEST_F(BodiesTest, AJointHoldsUntilItBreaks)
{
    Body3D& lamp = AddBodyBox("Lamp", {0, 0, 0});
    auto& joint = lamp.Owner().AddComponent<FixedJoint>();
    joint.breakForce = 100;
    // Static because the handler can't capture: the plus turns the lambda into a plain function
    // pointer. It is set to 0 separately, since the initial value would only count for the first
    // run in a process.
    static float force;
    force = 0;
    joint.broken.Add(+[](float with) { force = with; });
    Run(1);
    EXPECT_NEAR(lamp.GetTransform().GetPosition().y, 0, 0.05f);
    EXPECT_EQ(force, 0);

    lamp.AddForce({0, -1000, 0});
    Run(0.5);
    // The handler is told the force that broke the joint, which has to lie above the limit. The
    // joint then removes itself from the object, and the lamp falls.
    EXPECT_GT(force, 100);
    EXPECT_FALSE(lamp.GetComponent<FixedJoint>());
    EXPECT_LT(lamp.GetTransform().GetPosition().y, -0.5f);
}

TEST_F(BodiesTest, WhatHasNoExtentTouchesNothing)
{
    // Each case adds something whose shape has no width, no points or no triangles. The two
    // ordinary bodies that follow must then fall as if it weren't there.
    const std::vector<std::pair<std::string, std::function<void()>>> cases = {
        {"a flat box in the middle of a flip",
         []
         {
             auto& box = Add<BoxCollider>();
             box.GetTransform().SetLocalScale({0, 1, 1});
         }},
        {"a polygon without points", [] { Add<PolygonCollider>().Owner().AddComponent<Body2D>().isKinematic = false; }},
        {"a polygon of one point",
         []
         {
             auto& polygon = Add<PolygonCollider>();
             polygon.SetPathCount(1);
             polygon.SetPath(0, {{1, 1}});
             polygon.Owner().AddComponent<Body2D>().isKinematic = false;
         }},
        {"an empty mesh",
         []
         {
             auto& mesh = Add<MeshCollider>();
             mesh.mesh = &resources.Create<Mesh>();
             mesh.Owner().AddComponent<Body3D>();
         }},
        {"an empty trigger",
         []
         {
             auto& mesh = Add<MeshCollider>();
             mesh.mesh = &resources.Create<Mesh>();
             mesh.isTrigger = true;
         }},
        {"solid things of no size",
         []
         {
             // The list needs its type spelled out, as the three pointers have different types and
             // only share their base.
             for (Collider3D* collider : std::initializer_list<Collider3D*>{
                      &Add<BoxCollider3D>(), &Add<SphereCollider>(), &Add<CapsuleCollider>()})
             {
                 collider->GetTransform().SetLocalScale(Vector3::Zero);
                 collider->Owner().AddComponent<Body3D>();
             }
         }},
    };
    for (const auto& [name, add] : cases)
    {
        Start();
        add();
        auto& flat = Add<BoxCollider>().Owner().AddComponent<Body2D>();
        flat.isKinematic = false;
        Body3D& solid = AddBodyBox("Solid", {0, 0, 0});
        Run(0.5);
        // Free fall again gives about 1.23 in half a second, so being held or pushed would show.
        // The two bodies also start at one place without touching, since flat and solid things
        // don't meet.
        EXPECT_NEAR(flat.GetTransform().GetPosition().y, -1.2f, 0.2f) << name;
        EXPECT_NEAR(solid.GetTransform().GetPosition().y, -1.2f, 0.2f) << name;
        EXPECT_EQ(flat.Sweep(Vector3::Right, 5).size(), 0u) << name;
    }
}
