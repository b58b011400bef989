/*
 * Tests what comes back when a scene is left and entered again, or a saved game is loaded:
 * objects, items, names, variables, what the player holds and who can be seen. Open writes the
 * scene Second, sets up the project through Begin and goes there. A test then changes something,
 * leaves and returns, and looks the objects up again by their numbers, since those of the scene
 * are made anew. The player from the Hero template is the exception and stays the same object from
 * scene to scene.
 */
#include "persistence/LevelStorage.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "kernel/SceneSettings.h"
#include "navigation/PlayerStart.h"
#include "persistence/FileAccessState.h"
#include "persistence/Options.h"
#include "persistence/PlayerData.h"
#include "persistence/remember/RememberName.h"
#include "persistence/remember/RememberSceneItem.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "tests/persistence/SceneVisits.h"
#include <fstream>

using namespace Vel;
using engine::SceneObject;

namespace
{

/// Notes its turn, and takes a frame for it.
class SlowRecorder : public Remember
{
    REFLECT(SlowRecorder, Remember, order)

public:
    // One text for all recorders, so that it shows how their turns lie to each other. It outlives
    // a test and is cleared before use.
    inline static std::string turns;
    int order = 0;

    int LoadOrder() const override { return order; }
    // The name saved here comes back as the text of LoadDataCo, which is how a turn can be told
    // from another.
    std::string SaveData() override { return GetName(); }
    engine::Routine LoadDataCo(std::string text) override
    {
        // The name is noted before the wait and the dot after it. Two recorders running at once
        // would leave \"ab..\" instead of \"a.b.\".
        turns += text;
        co_await engine::NextFrame();
        turns += ".";
    }
};

} // namespace

REGISTER_TYPE(SlowRecorder)

class LevelStorageTest : public SceneVisits
{
protected:
    // Bound once when the fixture is made, before Begin opens a project, so it relies on the
    // storage staying in place from then on.
    LevelStorage& storage = *KickStarter::levelStorage();

    LevelStorageTest()
    {
        // Each template bears its own number, 100 or 101, under which a test can find the object
        // again. The numbers are texts here because they are pasted into the file.
        for (const auto& [name, id] : {std::pair("Stone", "100"), std::pair("Bush", "101")})
        {
            WriteFile("templates/SaveableData/Templates/" + std::string(name) + ".json",
                      R"({"name": ")" + std::string(name) + R"(", "components": [{"type": "RememberTransform",
                          "constantID": )" +
                          id + R"(, "saveScenePresence": true, "saveParent": true}]})");
        }
        WriteFile("templates/Lamp.json", R"({"name": "Lamp", "components": [{"type": "SceneItem"},
            {"type": "RememberSceneItem", "defaultLinkedItemID": 1, "retainInTemplate": true, "constantID": 200},
            {"type": "RememberName", "retainInTemplate": true, "constantID": 200}]})");
    }

    // The scene has to be written before GoTo enters it. Tests that need a different file write it
    // themselves and call Begin and GoTo.
    void Open(const std::string& objects)
    {
        WriteScene("Second", objects);
        Begin();
        GoTo("Second");
    }

    // Also serves to set the project up again before a saved game is loaded, without writing the
    // scenes anew. The lamp must allow several in one slot, as tests carry three.
    void Begin()
    {
        OpenProject();
        settings->saveFileName = "Game";
        Options::LoadPrefs();
        InvItem& lamp = AddItem(1);
        lamp.linkedTemplate = engine::resources.LoadTemplate("Lamp");
        lamp.canCarryMultiple = true;
        lamp.maxCount = 9;
    }

    // Needs Hero.json to have been written, and has to be repeated after Begin when a test sets
    // the project up again.
    void UseHero()
    {
        settings->playerTemplate =
            std::make_shared<PlayerTemplate>(engine::resources.LoadTemplate("Hero")->GetComponent<Player>());
    }

    /// With a hand and a hat.
    Player& OpenWithHero()
    {
        WriteFile("templates/Hero.json", R"({"name": "Hero",
            "components": [{"type": "Player", "attachmentPoints": [{"ID": 3, "transform": "Hand"}]}],
            "children": [{"name": "Hand"}, {"name": "Hat", "components": [{"type": "SpriteRenderer"},
                {"type": "RememberVisibility", "retainInTemplate": true, "constantID": 300}]}]})");
        Open(R"({"name": "Start", "components": [{"type": "PlayerStart"}]})");
        UseHero();
        // The scene was entered before the settings named a player, so it is entered once more to
        // have the hero in it.
        LeaveAndReturn();
        return *KickStarter::player();
    }

    // Instantiating is followed by OnSpawn on each ConstantID of the object, which the tests rely
    // on for things made at run time.
    static SceneObject& Spawn(const std::string& name)
    {
        SceneObject& object = engine::scenes.Instantiate(*engine::resources.LoadTemplate(name));
        for (ConstantID* id : object.GetComponents<ConstantID>())
            id->OnSpawn();
        return object;
    }
};

TEST_F(LevelStorageTest, ObjectsThatAreGoneStayGoneAndOthersComeBack)
{
    Open(R"({"name": "Vase", "components": [{"type": "RememberTransform", "constantID": 5, "saveScenePresence": true}]},
            {"name": "Wall", "components": [{"type": "RememberTransform", "constantID": 6}]})");
    engine::Destroy(FindByID(5));
    engine::Destroy(FindByID(6));
    Spawn("Stone").transform.SetPosition({3, 4, 0});
    SceneObject& second = Spawn("Bush");
    // Once its template is recorded separately, the object can bear a number other than the
    // template's 101 and still be made from Bush later. The second OnSpawn gives it that number,
    // which is kept because the object itself won't last.
    second.GetComponent<RememberTransform>()->linkedTemplateID = 101;
    second.GetComponent<RememberTransform>()->OnSpawn();
    const int secondID = second.GetComponent<RememberTransform>()->constantID;
    EXPECT_NE(secondID, 101);
    // Lets the two objects go before the scene is left.
    RunFrame();

    LeaveAndReturn();
    EXPECT_EQ(FindByID(5), nullptr);
    EXPECT_NE(FindByID(6), nullptr) << "its presence isn't recorded";
    ASSERT_TRUE(FindByID(100));
    EXPECT_EQ(FindByID(100)->name, "Stone");
    EXPECT_EQ(FindByID(100)->transform.GetPosition(), engine::Vector3(3, 4, 0));
    ASSERT_TRUE(FindByID(secondID));
    EXPECT_EQ(FindByID(secondID)->name, "Bush");
}

TEST_F(LevelStorageTest, AVariableFindsAnObjectThatWasMadeAtRunTime)
{
    WriteFile("assets/Coin.json", R"({"type": "SpeechManager"})");
    WriteScene("Second");
    // Reads back the scene just written and adds two variables to its LocalVariables component,
    // before Begin and GoTo use the file.
    std::ifstream file(folder.path / "game/scenes/Second.json");
    const std::string scene(std::istreambuf_iterator<char>(file), {});
    WriteFile("scenes/Second.json", engine::ReplaceAll(scene, R"("LocalVariables")", R"("LocalVariables", "localVars": [
        {"id": 1, "type": "SceneObject"}, {"id": 2, "type": "EngineObject", "objectVal": "Coin"}])"));
    Begin();
    GoTo("Second");
    LocalVariables::GetVariable(1)->SetSceneObjectValue(&Spawn("Stone"));

    LeaveAndReturn();
    ASSERT_TRUE(FindByID(100));
    // The first variable must point to the new Stone, not the one left behind, so the object has
    // to exist again when the variable is restored. The second was not changed and keeps the value
    // from the file.
    EXPECT_EQ(LocalVariables::GetVariable(1)->SceneObjectValue(), FindByID(100));
    EXPECT_EQ(LocalVariables::GetVariable(2)->GetValue(), "Coin") << "as designed";
}

TEST_F(LevelStorageTest, WhatHasNoNumberIsNotFoundByIt)
{
    Open(R"({"name": "Nameless", "components": [{"type": "Cutscene"}, {"type": "ConstantID"}]})");
    LeaveAndReturn();
    // The cutscene's object has the number 0, which also stands for no reference. If 0 could be
    // found, returning would make this cutscene the scene's opening one.
    EXPECT_FALSE(KickStarter::sceneSettings()->cutsceneOnStart);
    EXPECT_FALSE(KickStarter::sceneSettings()->cutsceneOnLoad);
    EXPECT_FALSE(ConstantID::GetComponent(0, SceneChanger::CurrentScene(), true));
}

TEST_F(LevelStorageTest, AFrozenRecordRestoresNothing)
{
    Open(R"({"name": "Door", "components": [{"type": "RememberName", "constantID": 5}]})");
    // The new name is not kept, because recording is prevented before the scene is left. That
    // prevention itself does come back.
    FindByID(5)->name = "Gate";
    FindByID(5)->GetComponent<RememberName>()->SetSavePrevented(true);
    LeaveAndReturn();
    EXPECT_EQ(FindByID(5)->name, "Door");
    EXPECT_TRUE(FindByID(5)->GetComponent<RememberName>()->SavePrevented());
}

TEST_F(LevelStorageTest, RecordersTakeTurnsByTheirOrder)
{
    // The object listed first has the highest order and must come last. The other two share the
    // order 0 and follow the scene.
    Open(R"({"name": "c", "components": [{"type": "SlowRecorder", "constantID": 5, "order": 10}]},
            {"name": "a", "components": [{"type": "SlowRecorder", "constantID": 6}]},
            {"name": "b", "components": [{"type": "SlowRecorder", "constantID": 7}]})");
    SlowRecorder::turns.clear();
    LeaveAndReturn();
    EXPECT_EQ(SlowRecorder::turns, "a.b.c.");
}

TEST_F(LevelStorageTest, KeepsOneRecordForEachScene)
{
    Open(R"({"name": "Nameless", "components": [{"type": "RememberName"}]},
            {"name": "Door", "components": [{"type": "RememberName", "constantID": 5}, {"type": "RememberTransform"}]},
            {"name": "Start", "components": [{"type": "PlayerStart"}, {"type": "ConstantID", "constantID": 6}]})");
    engine::LogCapture log;
    // A reference to an object of the scene lasts through its number, 6, and leads to the new
    // object after the return.
    KickStarter::sceneSettings()->defaultPlayerStart = FindByID(6)->GetComponent<PlayerStart>();
    LeaveAndReturn();
    EXPECT_TRUE(log.Contains("'Nameless' was not saved because its ConstantID has not been set."));
    EXPECT_EQ(KickStarter::sceneSettings()->defaultPlayerStart->GetName(), "Start");

    // A second visit must update the record of a scene, not add another: one for Empty and one for
    // Second remain.
    LeaveAndReturn();
    ASSERT_EQ(storage.allLevelData.size(), 2u);
    EXPECT_EQ(storage.allLevelData[0].sceneName, "Empty");
    EXPECT_EQ(storage.GetLevelData("Second"), storage.GetLevelData(1));
    // Of the recorders only the name of Door has a number, so it alone leaves data. Start has a
    // number but records nothing.
    EXPECT_EQ(storage.GetLevelData(1)->allScriptData.size(), 1u);
    storage.RemoveDataFromCurrentLevelData(5);
    EXPECT_TRUE(storage.GetLevelData()->allScriptData.empty());
    storage.ClearCurrentLevelData();
    EXPECT_EQ(storage.GetLevelData(), nullptr);
}

TEST_F(LevelStorageTest, ItemsLieWhereTheyWereLeft)
{
    Open(R"({"name": "Found", "template": "Lamp", "components": [{"type": "RememberSceneItem", "constantID": 5},
                                                                {"type": "RememberName", "constantID": 5}]},
            {"name": "Taken", "template": "Lamp", "components": [{"type": "RememberSceneItem", "constantID": 6},
                                                                {"type": "RememberName", "constantID": 6}]})");
    EXPECT_EQ(FindByID(5)->GetComponent<SceneItem>()->linkedInvInstance->itemID, 1);
    FindByID(5)->name = "Lantern";
    // Gone at once, so the scene is left without it and it must not come back from the file.
    engine::DestroyNow(FindByID(6));

    const auto carried = Carry(1, 3);
    // The first argument decides what the item in the scene stands for: with true it is a separate
    // one with a count of 1, with false it is the carried instance itself, as the checks after the
    // return show.
    SceneItem* dropped = carried->SpawnInScene(true, true);
    // Both lamps come from one template, so they get numbers of their own by which they can be
    // told apart.
    ConstantID::Renumber(dropped->Owner(), 7);
    SceneItem* shown = carried->SpawnInScene(false, true);
    ConstantID::Renumber(shown->Owner(), 8);
    RunFrame();

    LeaveAndReturn();
    EXPECT_EQ(FindByID(5)->name, "Lantern");
    EXPECT_EQ(FindByID(6), nullptr);
    ASSERT_TRUE(FindByID(7));
    EXPECT_EQ(FindByID(7)->GetComponent<SceneItem>()->linkedInvInstance->count, 1);
    ASSERT_TRUE(FindByID(8));
    EXPECT_EQ(FindByID(8)->GetComponent<SceneItem>()->linkedInvInstance, carried) << "it stands for what is carried";

    // Another item has taken its slot since.
    GoTo("Empty");
    // The carried lamps are replaced by another kind of item. The one on show must still be a lamp
    // when the scene comes back and not turn into what now lies in the slot.
    KickStarter::runtimeInventory()->playerInvCollection->invInstances = {
        std::make_shared<InvInstance>(AddItem(2).id, 1)};
    GoTo("Second");
    EXPECT_EQ(FindByID(8)->GetComponent<SceneItem>()->linkedInvInstance->itemID, 1);
}

TEST_F(LevelStorageTest, ItemsOfOneKindStayTwo)
{
    Open(R"({"name": "Start", "components": [{"type": "PlayerStart"}]})");
    // No numbers are given by hand here. If the two shared one, a single record would serve both
    // and their names would be the same.
    for (const char* name : {"First", "Second"})
        Carry(1)->SpawnInScene(true, true)->Owner().name = name;
    RunFrame();
    LeaveAndReturn();
    const std::vector<SceneItem*> lamps = engine::scenes.FindAll<SceneItem>();
    ASSERT_EQ(lamps.size(), 2u);
    EXPECT_NE(lamps[0]->GetName(), lamps[1]->GetName());
}

TEST_F(LevelStorageTest, WhatThePlayerHoldsComesAlong)
{
    Player& player = OpenWithHero();
    SceneItem& lamp = *Carry(1, 3)->SpawnInScene(true, true);
    RunFrame();
    lamp.Owner().name = "Lantern";
    player.HoldObject(&lamp.Owner(), 3);
    player.Owner().FindChild("Hat")->GetComponent<engine::SpriteRenderer>()->SetEnabled(false);

    // Used after a change of scene and after each load. The count of 1 shows that the lamp was
    // neither left in the scene nor made twice, and the reference to the player holds throughout.
    const auto expectAll = [&]
    {
        const std::vector<SceneItem*> lamps = engine::scenes.FindAll<SceneItem>();
        ASSERT_EQ(lamps.size(), 1u);
        EXPECT_EQ(lamps[0]->Owner().GetParent()->name, "Hand");
        EXPECT_EQ(lamps[0]->GetName(), "Lantern");
        EXPECT_TRUE(lamps[0]->LinkedInvItem());
        EXPECT_EQ(player.attachmentPoints[0].heldObject, &lamps[0]->Owner());
        EXPECT_FALSE(player.Owner().FindChild("Hat")->GetComponent<engine::SpriteRenderer>()->IsEnabled());
    };
    LeaveAndReturn();
    expectAll();

    // A saved game makes it anew, once.
    PlayerData data;
    player.SaveData(data);
    // Announcing a load takes the held lamp away, so what is found afterwards must have come from
    // the data.
    KickStarter::eventManager()->Call_OnLoad(FileAccessState::Before, 1, nullptr);
    EXPECT_TRUE(engine::scenes.FindAll<SceneItem>().empty());
    // Shown again, so that the first load has to hide it for the check to pass.
    player.Owner().FindChild("Hat")->GetComponent<engine::SpriteRenderer>()->SetEnabled(true);
    // Loading the same data again must replace the lamp in the hand, not add another to it.
    for (int run = 0; run < 3; ++run)
    {
        storage.StartRoutine(player.LoadData(data));
        Run(0.1);
        expectAll();
    }
}

TEST_F(LevelStorageTest, WhatThePlayerHasTakenAwayIsGone)
{
    Player& player = OpenWithHero();
    Spawn("Stone");
    // The Stone is recorded in this scene before it is taken. On the next return that old record
    // must not make a second one beside the one in the hand.
    LeaveAndReturn();
    ASSERT_TRUE(FindByID(100));
    EXPECT_TRUE(player.HoldObject(FindByID(100), 3));
    const auto count = [] { return engine::scenes.FindAll<RememberTransform>().size(); };
    LeaveAndReturn();
    EXPECT_EQ(count(), 1u);
    EXPECT_EQ(FindByID(100)->GetParent()->name, "Hand");

    GoTo("Empty");
    // Put down in Empty, it belongs there: Second has none, and going back to Empty finds it
    // again.
    player.ReleaseHeldObject(3, false);
    GoTo("Second");
    EXPECT_EQ(count(), 0u);
    GoTo("Empty");
    EXPECT_EQ(count(), 1u);
    EXPECT_EQ(FindByID(100)->GetScene()->name, "Empty");
}

TEST_F(LevelStorageTest, ASavedGameKnowsWhatThePlayerHeld)
{
    for (const bool isItem : {false, true})
    {
        SCOPED_TRACE(isItem);
        Start();
        Player& player = OpenWithHero();
        SceneObject& held = isItem ? Carry(1, 3)->SpawnInScene(true, true)->Owner() : Spawn("Stone");
        RunFrame();
        EXPECT_TRUE(player.HoldObject(&held, 3));
        SaveSystem::SaveGame(1);
        Run(0.1);

        // Goes back to a new game, so that the lamp's item and the hero's template have to be set
        // up before loading, as at the beginning. The scene files are still there.
        Start();
        Begin();
        UseHero();
        ASSERT_TRUE(SaveSystem::LoadGame(1));
        Run(0.3);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        ASSERT_TRUE(KickStarter::player());
        const engine::Ref<SceneObject> again = KickStarter::player()->attachmentPoints[0].heldObject;
        ASSERT_TRUE(again);
        EXPECT_EQ(again->name, isItem ? "Lamp" : "Stone");
        EXPECT_EQ(again->GetParent()->name, "Hand");
        // Stone has a RememberTransform and Lamp a SceneItem, and neither has the other's. The two
        // counts therefore show that the held object exists once.
        EXPECT_EQ(engine::scenes.FindAll<RememberTransform>().size(), isItem ? 0u : 1u);
        EXPECT_EQ(engine::scenes.FindAll<SceneItem>().size(), isItem ? 1u : 0u);
    }
}

TEST_F(LevelStorageTest, APlayerWhoLeavesWithTheBackToAWallIsSeenAgain)
{
    WriteScene("Second", R"({"name": "Start", "components": [{"type": "PlayerStart", "cameraOnStart": "View"}]},
        {"name": "Pilgrim", "components": [{"type": "Player"}, {"type": "MeshRenderer"},
            {"type": "RememberVisibility", "constantID": 6}]},
        {"name": "View", "components": [{"type": "Camera"}, {"type": "ConstantID", "constantID": 5},
            {"type": "GameCameraThirdPerson", "collisionLayerMask": 1}]},
        {"name": "Wall", "position": [0, 1.5, -1.2], "components": [{"type": "BoxCollider3D"}]})");
    Begin();
    GoTo("Second");
    // The camera must have left someone out in both cases, or the wall wouldn't be doing its part
    // and the test would show nothing. The player's renderer has to stay enabled all the same, so
    // that nothing hidden is recorded.
    const auto expectSeen = [](bool isSeen)
    {
        EXPECT_TRUE(KickStarter::mainCamera()->Camera()->leftOut);
        EXPECT_EQ(KickStarter::player()->GetComponent<engine::MeshRenderer>()->IsEnabled(), isSeen);
    };
    // An ASSERT in here leaves the lambda alone; the test goes on to its next check.
    const auto saveAndLoad = [&]
    {
        Run(0.2);
        SaveSystem::SaveGame(1);
        Run(0.1);
        ASSERT_TRUE(SaveSystem::LoadGame(1));
        Run(0.3);
    };
    Run(0.2);
    expectSeen(true);
    LeaveAndReturn();
    Run(0.2);
    expectSeen(true);
    saveAndLoad();
    expectSeen(true);

    // Whom a script has hidden there isn't.
    KickStarter::player()->Hide();
    saveAndLoad();
    expectSeen(false);
}
