/*
 * Checks the queries for colliders and the callbacks of triggers. Colliders are placed in a scene
 * and looked up by point, circle or ray, with the names of the hits compared in order. A query
 * must reflect each change made before it, with no step between. Triggers report during a physics
 * step: Guard components write their meetings into one shared log, which Step clears, fills by
 * running one step and returns. A collider sets off a trigger in these tests when it belongs to a
 * body.
 */
#include "engine/shapes/Shapes.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "engine/bodies/Body2D.h"
#include "engine/shapes/BoxCollider.h"
#include "engine/shapes/CircleCollider.h"
#include "engine/shapes/PolygonCollider.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

std::vector<std::string> NamesAt(Vector2 point, LayerMask layers = allLayers, bool includeTriggers = true)
{
    // Room for 16 hits, more than these tests ever stack on one point.
    std::array<Ref<Collider>, 16> found;
    const int count = shapes.OverlapPoint(point, found, layers, includeTriggers);
    std::vector<std::string> names;
    for (int index = 0; index < count; ++index)
        names.push_back(found[static_cast<std::size_t>(index)]->GetName());
    return names;
}

bool IsHit(Vector2 point, LayerMask layers = allLayers, bool includeTriggers = true)
{
    return !NamesAt(point, layers, includeTriggers).empty();
}

using Names = std::vector<std::string>;

/// Looks for colliders when it is created.
class Scout : public Component
{
    REFLECT(Scout, Component)

public:
    Names found;

protected:
    // Asks while its scene is still being opened, to show whether colliders listed after it can be
    // found already.
    void OnCreated() override { found = NamesAt({1, 1}); }
};

/// Writes down what its object meets, and does what the test wants at the first meeting.
class Guard : public Component
{
    REFLECT(Guard, Component)

public:
    // Shared by all guards, so that the order of calls between different objects shows too.
    inline static Names log;
    std::function<void(Collider&)> onEntered;

protected:
    void OnTriggerEntered(Collider& other) override
    {
        // Noted first, because the callback may destroy the other collider, whose name is needed
        // here.
        Note("entered by ", other);
        // Emptied before the call, so it runs once. The function taken out lives until the call
        // returns, even if the guard is destroyed in it.
        if (onEntered) std::exchange(onEntered, nullptr)(other);
    }
    void OnTriggerStayed(Collider& other) override { Note("with ", other); }
    void OnTriggerLeft(Collider& other) override { Note("left by ", other); }

private:
    void Note(const std::string& what, const Collider& other)
    {
        log.push_back(GetName() + " " + what + other.GetName());
    }
};

} // namespace

REGISTER_TYPE(Scout)
REGISTER_TYPE(Guard)

class ShapesTest : public SceneTest
{
protected:
    // The size is left at its default of one unit, on which the tests count: a box at x = 4 begins
    // at 3.5.
    BoxCollider& AddBox(std::string name, Vector3 position, bool isTrigger = false)
    {
        auto& box = Add<BoxCollider>(std::move(name));
        box.GetTransform().SetPosition(position);
        box.isTrigger = isTrigger;
        return box;
    }

    static Names Step()
    {
        // Cleared first, so the result holds the calls of this step alone.
        Guard::log.clear();
        shapes.RunPhysicsStep();
        return Guard::log;
    }
};

TEST_F(ShapesTest, EveryChangeCountsInTheNextQuery)
{
    SceneObject& parent = AddObject("Parent");
    BoxCollider& box = AddBox("Box", {0, 0});
    EXPECT_TRUE(IsHit({0.4f, 0.4f}));

    box.SetSize({4, 1});
    EXPECT_TRUE(IsHit({1.9f, 0.4f}));
    // Four wide and moved by 2, the box now spans x from 0 to 4, so a point just left of 0 is
    // outside.
    box.SetOffset({2, 0});
    EXPECT_FALSE(IsHit({-0.1f, 0}));
    box.Owner().SetParent(&parent);
    // The quarter turn lays the box along y. The point (0.4, 3.9) is (3.9, -0.4) to the box, just
    // within its end.
    parent.transform.SetLocalEuler({0, 0, 90});
    EXPECT_TRUE(IsHit({0.4f, 3.9f}));
    parent.transform.SetLocalScale({2, 2, 1});
    // At double scale the box reaches up to y = 8 and is 2 wide, so its middle is (0, 4), the
    // point that the following checks use.
    EXPECT_TRUE(IsHit({0.8f, 7.9f}));

    // Layer and trigger flag are plain fields with no setter to announce a change, and the next
    // query must heed them all the same.
    box.Owner().layer = 3;
    EXPECT_FALSE(IsHit({0, 4}, Layers::MaskOf(0)));
    EXPECT_TRUE(IsHit({0, 4}, Layers::MaskOf(3)));
    box.isTrigger = true;
    EXPECT_FALSE(IsHit({0, 4}, allLayers, false));
    box.SetEnabled(false);
    EXPECT_FALSE(IsHit({0, 4}));
    box.SetEnabled(true);
    parent.SetActive(false);
    EXPECT_FALSE(IsHit({0, 4}));
    parent.SetActive(true);
    EXPECT_TRUE(IsHit({0, 4}));
    DestroyNow(&box);
    EXPECT_FALSE(IsHit({0, 4}));

    auto& polygon = Add<PolygonCollider>();
    polygon.SetPathCount(1);
    polygon.SetPath(0, {{0, 0}, {9, 0}, {9, 9}, {0, 9}});
    EXPECT_TRUE(IsHit({4, 4}));
    // The added path is still empty and cuts no hole. It takes away (4, 4) once it has corners,
    // and dropping it fills the hole again.
    polygon.SetPathCount(2);
    EXPECT_TRUE(IsHit({4, 4}));
    polygon.SetPath(1, {{3, 3}, {5, 3}, {5, 5}, {3, 5}});
    EXPECT_FALSE(IsHit({4, 4}));
    polygon.SetPathCount(1);
    EXPECT_TRUE(IsHit({4, 4}));
}

TEST_F(ShapesTest, ACircleStaysOneAtAnyScale)
{
    auto& circle = Add<CircleCollider>();
    circle.SetRadius(1);
    circle.SetOffset({1, 0});
    // The radius grows by the larger factor without its sign, here 3, so the circle doesn't become
    // an ellipse. The offset keeps the sign and goes to -3.
    circle.GetTransform().SetLocalScale({-3, 2, 1});
    const Bounds bounds = circle.GetBounds();
    EXPECT_EQ(bounds.center, Vector3(-3, 0, 0));
    EXPECT_EQ(bounds.extents, Vector3(3, 3, 0));
}

TEST_F(ShapesTest, HitsComeFromTheNearestToTheCameraOn)
{
    AddBox("Old", {0, 0, 1});
    AddBox("Back", {0, 0, 5});
    AddBox("New", {0, 0, 1});
    BoxCollider& front = AddBox("Front", {0, 0, 9});
    // A smaller z is nearer to the camera. At the same z the older collider comes first, even with
    // another one made in between.
    EXPECT_EQ(NamesAt({0, 0}), (Names{"Old", "New", "Back", "Front"}));
    front.GetTransform().SetPosition({0, 0, -1});
    EXPECT_EQ(NamesAt({0, 0}), (Names{"Front", "Old", "New", "Back"}));

    std::array<RayHit, 2> hits;
    // A ray without a direction meets what lies at its start, in the same order as a point query.
    // With room for two, the first two are kept.
    ASSERT_EQ(shapes.RayCast({0, 0}, {0, 0}, 100, hits), 2);
    EXPECT_EQ(hits[0].collider->GetName(), "Front");
    EXPECT_EQ(hits[1].collider->GetName(), "Old");
}

TEST_F(ShapesTest, ARayMeetsTheNearestFirst)
{
    // Its z would put it first in a point query, but a ray sorts by distance along its way.
    AddBox("Far", {8, 0, -5});
    AddBox("Near", {4, 0});
    AddBox("Around its start", {0, 0, 9});
    std::array<RayHit, 5> hits;
    // The direction has length 2, but distances are in units: Far begins at 7.5, just beyond 7.4.
    // If the length counted, the ray would reach 14.8 and meet it.
    ASSERT_EQ(shapes.RayCast({0, 0}, {2, 0}, 7.4f, hits), 2);
    EXPECT_EQ(hits[0].collider->GetName(), "Around its start");
    // A ray that starts inside a collider meets it at distance 0.
    EXPECT_EQ(hits[0].distance, 0);
    EXPECT_EQ(hits[1].collider->GetName(), "Near");
    EXPECT_EQ(hits[1].point, Vector2(3.5f, 0));
    EXPECT_EQ(hits[1].normal, Vector2(-1, 0));
    EXPECT_EQ(shapes.RayCast({0, 0}, {1, 0}, std::numeric_limits<float>::infinity(), hits), 3);
}

TEST_F(ShapesTest, FindsWhatAPlainLoopFinds)
{
    // The fixed seed repeats the same layout in each run.
    Random random(5);
    std::vector<Collider2D*> all;
    for (int index = 0; index < 150; ++index)
    {
        Collider2D* collider = nullptr;
        if (index % 2)
        {
            auto& box = Add<BoxCollider>();
            box.SetSize({random.Range(0.1f, 9.0f), random.Range(0.1f, 9.0f)});
            collider = &box;
        }
        else collider = &Add<CircleCollider>();
        collider->GetTransform().SetPosition({random.Range(-20.0f, 20.0f), random.Range(-20.0f, 20.0f)});
        collider->GetTransform().SetEuler({0, 0, random.Range(0.0f, 360.0f)});
        all.push_back(collider);
    }
    for (int query = 0; query < 300; ++query)
    {
        const Vector2 point(random.Range(-25.0f, 25.0f), random.Range(-25.0f, 25.0f));
        const Vector2 direction = Vector2(random.Range(-1.0f, 1.0f), random.Range(-1.0f, 1.0f)).Normalized();
        const auto count = [&](auto isMet) { return std::ranges::count_if(all, isMet); };

        // Larger than the 150 colliders, so no result is cut short and the counts can be compared.
        std::array<Ref<Collider>, 200> found;
        EXPECT_EQ(shapes.OverlapPoint(point, found),
                  count([&](const Collider2D* collider) { return collider->ContainsPoint(point); }));
        EXPECT_EQ(shapes.OverlapCircle(point, 2, found),
                  count([&](const Collider2D* collider) { return collider->GetRegion().Touches(point, 2); }));
        std::array<RayHit, 200> hits;
        EXPECT_EQ(shapes.RayCast(point, direction, 15, hits),
                  count([&](const Collider2D* collider)
                        { return collider->GetRegion().CastRay(point, direction, 15).has_value(); }));
    }
}

TEST_F(ShapesTest, TheFirstComponentOfASceneFindsItsColliders)
{
    // Scout stands before Floor on purpose. The corners of the floor come to (0, 0), (2, 0) and
    // (1, 2), so (1, 1) lies inside it.
    WriteFile("scenes/Second.json", R"({"objects": [
        {"name": "Scout", "components": [{"type": "Scout"}]},
        {"name": "Floor", "position": [1, 1, 0],
         "components": [{"type": "PolygonCollider", "paths": [[[-1, -1], [1, -1], [0, 1]]]}]}
    ]})");
    Start();
    ASSERT_TRUE(scenes.Load("Second"));
    EXPECT_EQ(scenes.FindFirst<Scout>()->found, Names{"Floor"});
}

// --- Triggers ---

TEST_F(ShapesTest, ATriggerKnowsWhoIsInIt)
{
    BoxCollider& door = AddBox("Door", {0, 0}, true);
    door.Owner().AddComponent<Guard>();
    AddBox("Wall", {0, 0});
    BoxCollider& player = AddBox("Player", {5, 0});
    player.Owner().AddComponent<Body2D>();
    EXPECT_EQ(Step(), Names{}); // the wall never came in

    // The boxes now overlap by half a unit. The first step reports the entry, and a later one
    // without a change reports the stay.
    player.GetTransform().SetPosition({0.5f, 0});
    EXPECT_EQ(Step(), Names{"Door entered by Player"});
    EXPECT_EQ(Step(), Names{"Door with Player"});
    player.GetTransform().SetPosition({5, 0});
    EXPECT_EQ(Step(), Names{"Door left by Player"});
    EXPECT_EQ(Step(), Names{});

    player.GetTransform().SetPosition({0, 0});
    Step();
    // Disabling a collider counts as leaving.
    player.SetEnabled(false);
    EXPECT_EQ(Step(), Names{"Door left by Player"});
    player.SetEnabled(true);
    Step();
    // Unlike disabling, destroying the player is not reported: the trigger forgets it without a
    // call.
    DestroyNow(&player.Owner());
    EXPECT_EQ(Step(), Names{});
}

TEST_F(ShapesTest, ABodySpeaksForItsChildrenButNotToThem)
{
    BoxCollider& player = AddBox("Player", {0, 0});
    player.Owner().AddComponent<Body2D>();
    BoxCollider& detector = AddBox("Detector", {0, 0}, true);
    // As a child of the player, the detector belongs to the player's body, so the player's own box
    // never enters it. Other has a body of its own, and both sides hear of that meeting.
    detector.Owner().SetParent(&player.Owner());
    detector.Owner().AddComponent<Guard>();
    BoxCollider& other = AddBox("Other", {0, 0});
    other.Owner().AddComponent<Body2D>();
    other.Owner().AddComponent<Guard>();
    EXPECT_EQ(Step(), (Names{"Detector entered by Other", "Other entered by Detector"}));
}

TEST_F(ShapesTest, ATriggerForOneBodyIsNotThereForOthers)
{
    BoxCollider& player = AddBox("Player", {0, 0});
    BoxCollider& door = AddBox("Door", {0, 0}, true);
    door.isForOneBody = true;
    door.onlyBody = &player.Owner().AddComponent<Body2D>();
    door.Owner().AddComponent<Guard>();
    AddBox("Other", {0, 0}).Owner().AddComponent<Body2D>();
    // The door is missing although triggers are included, because a plain query doesn't ask on
    // behalf of its body.
    EXPECT_EQ(NamesAt({0, 0}), (Names{"Player", "Other"}));
    EXPECT_EQ(Step(), Names{"Door entered by Player"});
}

TEST_F(ShapesTest, ACallbackMayDestroyWhatComesNext)
{
    BoxCollider& player = AddBox("Player", {0, 0});
    player.Owner().AddComponent<Body2D>();
    BoxCollider& trap = AddBox("Trap", {0, 0}, true);
    trap.Owner().AddComponent<Guard>().onEntered = [](Collider& other) { DestroyNow(&other.Owner()); };
    // A second guard on the same object, next in line for the same meeting. Neither it nor the
    // second trap may be called with a player that is gone, and the next step reports no leaving
    // either.
    trap.Owner().AddComponent<Guard>();
    AddBox("Second trap", {0, 0}, true).Owner().AddComponent<Guard>();
    EXPECT_EQ(Step(), Names{"Trap entered by Player"});
    EXPECT_EQ(Step(), Names{});
}
