/*
 * Checks how objects are found by their constant number: among enabled objects, across two open
 * scenes, and among those kept when scenes change. SetUp writes the second scene and starts the
 * persistent services. The tests then number objects with AddNumbered and look them up through
 * ConstantID or, for kept ones, through Persistent.
 */
#include "characters/Player.h"
#include "engine/canvas/Canvas.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "persistence/Remember.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

/// The services that are kept across scene loads run, and a second scene can be opened beside the main one.
class ConstantIDManagerTest : public SceneTest
{
protected:
    void SetUp() override
    {
        SceneTest::SetUp();
        WriteFile("scenes/Second.json", R"({"objects": [{"name": "Garden"}]})");
        Start();
        KickStarter::SetPersistentEngine();
    }

    template <class T = ConstantID>
    static T& AddNumbered(engine::SceneObject& object, int number)
    {
        T& id = object.AddComponent<T>();
        // The number is set after the component was added, so a lookup has to go by the present
        // value and not by the one it was added with.
        id.constantID = number;
        return id;
    }

    template <class T>
    static std::vector<T*> Persistent()
    {
        return KickStarter::stateHandler()->ConstantIDManager().GetPersistentButNotPlayerComponents<T>();
    }
};

TEST_F(ConstantIDManagerTest, FindsOnlyEnabledObjectsByTheirPresentNumber)
{
    ConstantID& id = AddNumbered(AddObject(), 5);
    EXPECT_EQ(ConstantID::GetComponent(5), &id);
    // 0 means that there is no number, so it finds nothing.
    EXPECT_EQ(ConstantID::GetComponent(0), nullptr);

    id.constantID = 6;
    EXPECT_EQ(ConstantID::GetComponent(5), nullptr);
    EXPECT_EQ(ConstantID::GetComponent(6), &id);
    // The number fits, but the object has no Player, and a lookup by type needs both.
    EXPECT_EQ(ConstantID::GetComponent<Player>(6), nullptr);
    EXPECT_EQ(ConstantID::GetComponent<engine::Transform>(6), &id.GetTransform());

    id.Owner().SetActive(false);
    EXPECT_EQ(ConstantID::GetComponent(6), nullptr);
}

TEST_F(ConstantIDManagerTest, PrefersTheMainOrTheGivenScene)
{
    // Additive loading leaves the main scene open and active.
    ASSERT_TRUE(engine::scenes.Load("Second", engine::LoadMode::Additive));
    engine::Scene* main = engine::scenes.GetActive();
    engine::Scene* second = engine::scenes.FindLoaded("Second");
    engine::SceneObject& garden = *second->FindObject("Garden");
    // Added before its twin in the main scene, which is why it is the one found until the
    // sub-scene is registered.
    ConstantID& inSecond = AddNumbered(garden, 5);
    ConstantID& inMain = AddNumbered(AddObject(), 5);
    AddNumbered(AddObject(), 7);

    // As long as it isn't known as a sub-scene, scenes don't matter.
    EXPECT_EQ(ConstantID::GetComponent(5), &inSecond);
    EXPECT_EQ(ConstantID::GetComponent(5, main, false), &inSecond);

    KickStarter::sceneChanger()->RegisterSubScene(&garden.AddComponent<SubScene>());
    EXPECT_EQ(ConstantID::GetComponent(5), &inMain);
    EXPECT_EQ(ConstantID::GetComponent(5, second, false), &inSecond);
    // Number 7 exists in the main scene alone. With false the search stays in the given scene,
    // with true it goes on to the others.
    EXPECT_EQ(ConstantID::GetComponent(7, second, false), nullptr);
    EXPECT_NE(ConstantID::GetComponent(7, second, true), nullptr);
    EXPECT_EQ(ConstantID::GetComponents<engine::Transform>(second), std::vector{&garden.transform});
}

TEST_F(ConstantIDManagerTest, KnowsWhatIsKeptAcrossScenes)
{
    engine::SceneObject& kept = AddObject("Kept");
    engine::scenes.KeepAcrossLoads(kept);
    AddNumbered<Remember>(kept, 1);
    // A second component with the same number on the same object. The object must still be listed
    // once.
    AddNumbered<ConstantID>(kept, 1);

    engine::SceneObject& player = AddObject("Player");
    engine::scenes.KeepAcrossLoads(player);
    player.AddComponent<Player>();
    // It sits on a child, so leaving out the player has to cover everything below it.
    AddNumbered<Remember>(player.AddChild(std::make_unique<engine::SceneObject>("Hat")), 2);

    engine::SceneObject& menu = AddObject("Menu");
    engine::scenes.KeepAcrossLoads(menu);
    menu.AddComponent<engine::Canvas>();
    AddNumbered<Remember>(menu, 3);
    AddNumbered<Remember>(AddObject("InScene"), 4);

    const std::vector expected = {&kept.transform, &menu.transform};
    EXPECT_EQ(Persistent<engine::Transform>(), expected);
    // The menu is listed among the kept objects, yet a plain lookup by number doesn't find it.
    EXPECT_EQ(ConstantID::GetComponent(3), nullptr);

    // A menu keeps its place also while it is turned off.
    menu.SetActive(false);
    EXPECT_EQ(Persistent<engine::Transform>(), expected);
    menu.SetActive(true);
    EXPECT_EQ(Persistent<engine::Transform>(), expected);

    // One that was in the scene at first is known in two ways.
    engine::SceneObject& late = AddObject("Late");
    late.AddComponent<engine::Canvas>();
    AddNumbered<Remember>(late, 5);
    // Kept only after its components were added, and then turned off and on, so it passes through
    // both ways of being noted. It may still be listed just once.
    engine::scenes.KeepAcrossLoads(late);
    late.SetActive(false);
    late.SetActive(true);
    EXPECT_EQ(std::ranges::count(Persistent<engine::Transform>(), &late.transform), 1);
}
