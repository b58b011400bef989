/*
 * Saves in one version of a small game and loads in a later one, which has more scenes, buttons,
 * options, objects and variables. WriteCabin writes the scene, StartVersion the list of scenes
 * before it starts the program, and PlayAndSave changes and saves what ExpectOldThingsAsTheyWere
 * checks after a load. The cabin has to be written before the version that uses it starts. Another
 * test loads a save file kept among the test data.
 */
#include "engine/scene/Lifecycle.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "speech/Conversation.h"
#include "tests/persistence/SavingFixture.h"

using namespace Vel;

/// Players keep their saves when the game gets a new version.
class UpdatedGameTest : public SavingFixture
{
protected:
    /// A cabin with a chest, somebody to talk to, and crockery that can break.
    void WriteCabin(const std::string& moreUses = {}, const std::string& moreOptions = {},
                    const std::string& moreObjects = {})
    {
        // New buttons and options go in front of the old ones and move them: with item 3 added,
        // the button for item 1 goes from place 0 to place 1. State kept by place would then reach
        // the wrong one. The first two additions must end with a comma, and moreObjects must begin
        // with one.
        WriteScene("Second", R"(
            {"name": "Chest", "components": [{"type": "RememberHotspot", "constantID": 11}, {"type": "Hotspot",
                "provideInvInteraction": true, "invButtons": [)" +
                                 moreUses + R"({"invID": 1}, {"invID": 2}]}]},
            {"name": "Talk", "components": [{"type": "RememberConversation", "constantID": 12}, {"type": "Conversation",
                "options": [)" + moreOptions +
                                 R"({"ID": 1, "label": "Hello"}, {"ID": 2, "label": "Good bye"}]}]},
            {"name": "Cup", "components": [{"type": "RememberTransform", "constantID": 13, "saveScenePresence": true}]},
            {"name": "Plate", "components": [
                {"type": "RememberTransform", "constantID": 14, "saveScenePresence": true}]})" +
                                 moreObjects);
    }

    // The order of the names matters: with "Porch" in front, "Second" moves from place 1 to place
    // 2, and a save must still find it.
    void StartVersion(const std::string& scenes)
    {
        WriteFile("project.json", R"({"name": "Test", "scenes": [)" + scenes + "]}");
        StartAnew();
        for (const int item : {1, 2, 3})
            AddItem(item);
    }

    // Works by place, so it needs the cabin without additions, where place 0 is item 1 and option
    // 1, and place 1 is option 2. The plate is left alone, to compare with the cup.
    void PlayAndSave()
    {
        KickStarter::sceneChanger()->ChangeScene("Second", true);
        Run(0.1);
        Hotspot& chest = *engine::scenes.FindFirst<Hotspot>();
        chest.SetButtonState(chest.invButtons[0].get(), false);
        Conversation& talk = *engine::scenes.FindFirst<Conversation>();
        talk.options[0]->isOn = false;
        talk.options[1]->label = "Farewell";
        engine::Destroy(engine::scenes.GetActive()->FindObject("Cup"));
        SetGameNumber(4);
        Run(0.1);
        SaveSystem::SaveGame(1);
    }

    // Finds buttons and options by ID, so it holds for both versions. Button 1 is disabled and
    // option 1 is off, and the new ones with ID 3 must be as designed, enabled and on.
    static void ExpectOldThingsAsTheyWere()
    {
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        EXPECT_EQ(GameNumber(), 4);
        for (const auto& button : engine::scenes.FindFirst<Hotspot>()->invButtons)
            EXPECT_EQ(button->isDisabled, button->invID == 1) << button->invID;
        for (const auto& option : engine::scenes.FindFirst<Conversation>()->options)
        {
            EXPECT_EQ(option->isOn, option->ID != 1) << option->ID;
            if (option->ID == 2) EXPECT_EQ(option->label, "Farewell");
        }
        EXPECT_FALSE(engine::scenes.GetActive()->FindObject("Cup"));
        EXPECT_TRUE(engine::scenes.GetActive()->FindObject("Plate"));
    }
};

TEST_F(UpdatedGameTest, HasAllOldThingsAsTheyWereAndNewOnesAsDesigned)
{
    WriteCabin();
    StartVersion(R"("Empty", "Second")");
    PlayAndSave();

    WriteScene("Porch");
    WriteCabin(R"({"invID": 3}, )", R"({"ID": 3, "label": "Nice day"}, )", R"(, {"name": "Jug", "components": [
        {"type": "RememberTransform", "constantID": 15, "saveScenePresence": true}]})");
    StartVersion(R"("Porch", "Empty", "Second")");
    auto variable = std::make_shared<GVar>();
    variable->id = 2;
    variable->type = VariableType::Integer;
    variable->val = 7;
    KickStarter::variablesManager()->vars.push_back(variable);
    KickStarter::stateHandler()->Initialise();
    // The save knows no variable 2, so the load has to set it back to its designed 7 and not leave
    // the 8.
    GlobalVariables::SetIntegerValue(2, 8); // of the session before the load

    SaveSystem::LoadGame(1);
    Run(0.1);
    ExpectOldThingsAsTheyWere();
    EXPECT_EQ(engine::scenes.FindFirst<Conversation>()->options[0]->label, "Nice day");
    EXPECT_TRUE(engine::scenes.GetActive()->FindObject("Jug"));
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 7);

    // And once more, when the new things have a past of their own
    engine::Destroy(engine::scenes.GetActive()->FindObject("Jug"));
    // Now the save has the jug as gone, so it must stay away, although the scene file still has
    // it.
    Run(0.1);
    SaveSystem::SaveGame(1);
    StartVersion(R"("Porch", "Empty", "Second")");
    SaveSystem::LoadGame(1);
    Run(0.1);
    ExpectOldThingsAsTheyWere();
    EXPECT_FALSE(engine::scenes.GetActive()->FindObject("Jug"));
}

TEST_F(UpdatedGameTest, ReadsASaveOfAnOldProgram)
{
    WriteScene("Porch");
    StartVersion(R"("Porch", "Empty", "Second")");
    // Compressed, which this game doesn't do, and from before scenes were numbered so
    std::filesystem::copy_file("tests/data/saves/first.save", SlotFile(1));
    // The file was put there after the program had started, so the saves are gathered again before
    // one is loaded.
    Saves().GatherSaveFiles();
    SaveSystem::LoadGame(1);
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
    EXPECT_EQ(GameNumber(), 4);
    EXPECT_EQ(SceneNumber().number, 3);

    // Checks a number in a scene other than the one the load opened.
    KickStarter::sceneChanger()->ChangeScene("Empty", true);
    Run(0.1);
    EXPECT_EQ(SceneNumber().number, 2);
}
