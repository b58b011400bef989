/*
 * Checks how a sorting map turns a place into a drawing order and a scale, how locks override it,
 * and how a tint map colours sprites. The fixture makes its map the one of the scene, so followers
 * without a map of their own use it. With the map turned to lead up the screen, a follower's y is
 * its depth. Followers act as frames run, so tests change something, run on and then read the
 * renderer.
 */
#include "characters/SortingMap.h"
#include "characters/FollowSortingMap.h"
#include "characters/FollowTintMap.h"
#include "characters/TintMap.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "persistence/NPCData.h"
#include "tests/navigation/GroundTest.h"

using namespace Vel;
using engine::Vector3;

/// The map leads up the screen from the middle.
class SortingMapTest : public GroundTest
{
protected:
    SortingMap& map = Add<SortingMap>("Map");

    SortingMapTest()
    {
        map.GetTransform().SetEuler({-90, 0, 0});
        // Order 1 holds up to depth 2 and order 2 beyond it. The scale goes from 100 at the map to
        // 50 at depth 2 and 30 at depth 5.
        map.sortingAreas = {{.z = 2, .order = 1, .scale = 50}, {.z = 5, .order = 2, .scale = 30}};
        map.affectScale = true;
        KickStarter::sceneSettings()->sortingMap = &map;
    }

    static FollowSortingMap& AddFollower(engine::Vector2 position)
    {
        engine::SceneObject& object = AddObject("Follower");
        object.transform.SetPosition(position);
        object.AddComponent<engine::SpriteRenderer>();
        return object.AddComponent<FollowSortingMap>();
    }
};

TEST_F(SortingMapTest, DepthDecidesOrderAndScale)
{
    FollowSortingMap& follower = AddFollower({});
    struct Case
    {
        float depth;
        float scale;
        int order;
    };
    // Depth 1 is halfway from 100 to 50 and gives 75; 3.5 is halfway from 50 to 30 and gives 40.
    // Past the end the last area holds, and behind the map the scale is 100 with the first order.
    for (const auto& [depth, scale, order] : std::vector<Case>{{1, 75, 1}, {3.5f, 40, 2}, {6, 30, 2}, {-1, 100, 1}})
    {
        follower.GetTransform().SetPosition({3, depth});
        RunFrame();
        EXPECT_NEAR(follower.GetLocalScale() * 100, scale, 0.01f) << depth;
        EXPECT_EQ(follower.GetComponent<engine::SpriteRenderer>()->order, order) << depth;
    }
    map.sortingMapScaleType = SortingMapScaleType::AnimationCurve;
    map.scalingAnimationCurve = engine::Curve::Linear(0, 1, 1, 0);
    // Depth 2.5 is half of the 5 units that the areas cover, where the curve gives 0.5 and so 50.
    // Beyond the end the curve has come down to 0, but 1 is expected, so that nothing shrinks
    // away.
    EXPECT_NEAR(map.GetScale({0, 2.5f}), 50, 0.01f);
    EXPECT_EQ(map.GetScale({0, 9}), 1);
}

TEST_F(SortingMapTest, TheLowerOnTheScreenStandInFront)
{
    KickStarter::sceneSettings()->sharedLayerSeparationDistance = 0.01f;
    // Both are in the first area and share order 1, so z has to tell them apart: the upper one is
    // set back by one step of 0.01.
    FollowSortingMap& high = AddFollower({0, 1.5f});
    FollowSortingMap& low = AddFollower({0, 0.5f});
    RunFrame();
    RunFrame();
    EXPECT_NEAR(high.GetTransform().GetPosition().z, 0.01f, 1e-5f);
    EXPECT_EQ(low.GetTransform().GetPosition().z, 0);

    // They may go on moving.
    high.GetTransform().SetPosition({4, 0.2f, 0.01f});
    RunFrame();
    EXPECT_NEAR(Distance(high.GetTransform().GetPosition(), {4, 0.2f}), 0, 1e-5f);
    EXPECT_NEAR(low.GetTransform().GetPosition().z, 0.01f, 1e-5f);
}

TEST_F(SortingMapTest, ACharacterWalksWithAFollowerOnItsRoot)
{
    NPC& walker = AddCharacter({});
    auto& follower = walker.Owner().AddComponent<FollowSortingMap>();
    walker.Owner().AddComponent<engine::SpriteRenderer>();
    walker.MoveToPoint({3, 0});
    Run(3);
    EXPECT_GT(PlaceOf(walker).x, 2.8f);

    // On a character's root the depth mustn't reach the transform, which the walk also moves.
    follower.SetDepth(1);
    EXPECT_EQ(walker.GetTransform().GetPosition().z, 0);
}

TEST_F(SortingMapTest, AScriptChoosesAnotherMapAndLocksTheOrder)
{
    SortingMap& other = Add<SortingMap>("Other");
    other.sortingAreas = {{.z = 1, .order = 7}};
    FollowSortingMap& follower = AddFollower({});
    const auto* renderer = follower.GetComponent<engine::SpriteRenderer>();

    follower.SetSortingMap(&other);
    RunFrame();
    EXPECT_EQ(renderer->order, 7);
    follower.LockSortingOrder(20);
    // Null brings back the scene's map, yet the lock keeps 20 until it is lifted; then depth 0
    // gives order 1.
    follower.SetSortingMap(nullptr);
    RunFrame();
    EXPECT_EQ(renderer->order, 20);
    follower.lockSorting = false;
    RunFrame();
    EXPECT_EQ(renderer->order, 1);
}

TEST_F(SortingMapTest, ALockHoldsForTheWholeFigureAfterALoad)
{
    struct Case
    {
        const char* name;
        bool isGroup;
        bool isLockedByDesign;
        std::function<void(Char&)> lock;
        std::string sorting; ///< of both sprites, or of the group
    };
    // The figures stand at depth 1, where the map would give order 1. So "Front 1" shows a lock on
    // the layer alone, while 3 and 7 are parts that the map has left as built. In the animation
    // case one part changes after the lock, and both values must survive.
    for (const Case& test :
         std::vector<Case>{
             {"order", false, false, [](Char& figure) { figure.SetSorting(20); }, "Default 20, Default 20, "},
             {"layer", false, false, [](Char& figure) { figure.SetSorting("Front"); }, "Front 1, Front 1, "},
             {"group", true, false, [](Char& figure) { figure.SetSorting(20); }, "Default 20, "},
             {"design", false, true, [](Char&) {}, "Default 3, Default 7, "},
             {"script over design", false, true, [](Char& figure) { figure.SetSorting(9); }, "Default 9, Default 9, "},
             {"animation", false, false,
              [](Char& figure)
              {
                  figure.SetSorting(20);
                  figure.Owner().GetComponentInChildren<engine::SpriteRenderer>()->order = 25;
              },
              "Default 25, Default 20, "}})
    {
        SCOPED_TRACE(test.name);
        const auto make = [&]() -> NPC&
        {
            engine::SceneObject& object = AddObject("Figure");
            for (const int order : {3, 7})
            {
                engine::SceneObject& part = AddObject("Part");
                part.SetParent(&object);
                part.AddComponent<engine::SpriteRenderer>().order = order;
            }
            if (test.isGroup) object.AddComponent<engine::SortingGroup>();
            object.AddComponent<FollowSortingMap>().lockSorting = test.isLockedByDesign;
            object.transform.SetPosition({0, 1});
            return object.AddComponent<NPC>();
        };
        const auto describe = [&](const NPC& figure)
        {
            std::string sorting;
            const auto add = [&](const engine::SortedComponent& sorted)
            { sorting += sorted.GetSortingLayer() + " " + std::to_string(sorted.order) + ", "; };
            if (test.isGroup) add(*figure.GetComponent<engine::SortingGroup>());
            else
                for (const auto* part : figure.Owner().GetComponentsInChildren<engine::SpriteRenderer>())
                    add(*part);
            return sorting;
        };
        NPC& figure = make();
        // The map gets to work before the lock and again after it, so the lock has to stand
        // against frames that sort.
        Run(0.1);
        test.lock(figure);
        Run(0.1);
        ASSERT_EQ(describe(figure), test.sorting);
        NPCData record;
        figure.SaveData(record);

        NPC& again = make();
        const std::string designed = describe(again);
        again.LoadData(record);
        Run(0.1);
        EXPECT_EQ(describe(again), test.sorting);

        // Older records know nothing of the parts.
        record.lockedSortingData.clear();
        // The record still says that the figure is locked, so it keeps what it was built with,
        // such as 3 and 7, instead of taking order 1 from the map.
        NPC& older = make();
        older.LoadData(record);
        Run(0.1);
        EXPECT_EQ(describe(older), designed);
    }
}

TEST_F(SortingMapTest, ATintMapColoursWhatIsOnIt)
{
    auto& texture = engine::resources.Create<engine::Texture>();
    // Each of the four bytes of a pixel is 51, and 51 / 255 = 0.2, the red expected below.
    texture.SetPixels(200, 100, std::vector<std::uint8_t>(200 * 100 * 4, 51));
    auto& sprite = engine::resources.Create<engine::Sprite>();
    sprite.texture = &texture;
    engine::SceneObject& place = AddObject("Tint map");
    place.AddComponent<engine::SpriteRenderer>().sprite = &sprite;
    auto& tintMap = place.AddComponent<TintMap>();
    tintMap.AssignTexture(&texture);
    tintMap.colorModifier.a = 0.9f; // of no sprite
    KickStarter::sceneSettings()->tintMap = &tintMap;

    engine::SceneObject& object = AddObject("Tinted");
    auto& renderer = object.AddComponent<engine::SpriteRenderer>();
    renderer.color.a = 0.5f;
    auto& follower = object.AddComponent<FollowTintMap>();
    Run(0.2);
    EXPECT_NEAR(renderer.color.r, 0.2f, 0.01f);
    EXPECT_EQ(renderer.color.a, 0.5f);

    // The tint fades out over two seconds: after one, red is halfway from 0.2 to 1, which is 0.6.
    follower.SetIntensity(0, 2);
    Run(1);
    EXPECT_NEAR(renderer.color.r, 0.6f, 0.02f);
    Run(1.1);
    EXPECT_EQ(renderer.color.r, 1);

    follower.SetIntensity(1);
    // Full intensity is back, so white here has to come from being off the map.
    object.transform.SetPosition({50, 0});
    RunFrame();
    EXPECT_EQ(renderer.color.r, 1);
}
