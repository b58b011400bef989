/*
 * Runs the steps that switch, add, check and change scenes, and the one that plays a single sound.
 * Scenes are given by name or by their number in the project, where Empty is 0, Second is 1 and
 * Third is 2. Switching scenes ends the list that asked for it, so marker steps named "never" must
 * stay out of the log, while adding or preloading lets the list go on. Most results need some
 * frames after the list has started, as scenes open and close over time.
 */
#include "actions/scene/ActionNavMesh.h"
#include "actions/scene/ActionScene.h"
#include "actions/scene/ActionSceneAdd.h"
#include "actions/scene/ActionSceneCheck.h"
#include "actions/scene/ActionSceneCheckAttribute.h"
#include "actions/scene/ActionSceneSwitchPrevious.h"
#include "actions/sound/ActionSoundShot.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "inventory/InvVar.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "navigation/PlayerStart.h"
#include "persistence/ConstantID.h"
#include "tests/scripting/ScriptTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

using SceneAndSoundStepsTest = ScriptTest;

TEST_F(SceneAndSoundStepsTest, SwitchesToASceneByNameOrNumber)
{
    // An empty name leads nowhere: the scene stays the same, and the list doesn't go on either.
    AddList({ActionScene::CreateNew_Switch(""), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");

    AddList({ActionScene::CreateNew_Switch("Second"), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");

    // Names, where the settings ask for them, lead to the same scenes.
    settings->referenceScenesInSave = ChooseSceneBy::Name;
    AddList({ActionScene::CreateNew_Switch(2), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Third");
    // The log is taken here for the first time, so this covers the markers of the three lists
    // above.
    EXPECT_EQ(TakeLog(), Log());

    // To load one for later is no way out.
    AddList({ActionScene::CreateNew_PreloadOnly("Empty"), Step("goes on")}).Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"goes on"}));
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Third");
}

TEST_F(SceneAndSoundStepsTest, GoesBackToThePreviousScene)
{
    using SceneToCheck = ActionSceneCheck::SceneToCheck;
    // An empty name matches a previous scene that doesn't exist, which makes this check hold in
    // the first scene of the game.
    const auto isFirst = [] { return ActionSceneCheck::CreateNew("", SceneToCheck::Previous)->CheckCondition(); };
    {
        const engine::LogCapture log;
        AddList({ActionSceneSwitchPrevious::CreateNew(false), Step("never")}).Interact();
        EXPECT_TRUE(log.Contains("Cannot load previous scene as there is no data stored"));
        // With no previous scene its number is -1, which doesn't equal 1. The check fails and logs
        // a hint.
        EXPECT_FALSE(ActionSceneCheck::CreateNew(1, SceneToCheck::Previous)->CheckCondition());
        EXPECT_TRUE(log.Contains("The Previous scene's Build Index is currently -1 - is this the game's first scene?"));
    }
    EXPECT_TRUE(isFirst());

    AddList({ActionScene::CreateNew_Switch("Third")}).Interact();
    Run(0.1);
    EXPECT_FALSE(isFirst());
    EXPECT_TRUE(ActionSceneCheck::CreateNew("Third", SceneToCheck::Current)->CheckCondition());
    EXPECT_TRUE(ActionSceneCheck::CreateNew(0, SceneToCheck::Previous)->CheckCondition());
    const auto isElsewhere = ActionSceneCheck::CreateNew(2, SceneToCheck::Current);
    // The current scene is number 2, so "not equal to 2" fails.
    isElsewhere->intCondition = ActionSceneCheck::IntCondition::NotEqualTo;
    EXPECT_FALSE(isElsewhere->CheckCondition());

    AddList({ActionSceneSwitchPrevious::CreateNew(false), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");
    // Covers both ways back: the one that found no previous scene and the one that switched.
    EXPECT_EQ(TakeLog(), Log());
}

TEST_F(SceneAndSoundStepsTest, APlayerWithoutARecordIsInNoScene)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    // Scene 0 is the one that is open, so for the current player this check would hold. Asked
    // about player 7, who has no record, it must fail and not fall back on the open scene.
    const auto check = ActionSceneCheck::CreateNew(0, ActionSceneCheck::SceneToCheck::Current);
    check->playerID = 7;
    check->AssignValues({});
    const engine::LogCapture log;
    EXPECT_FALSE(check->CheckCondition());
    EXPECT_TRUE(log.Contains("Could not find scene data for Player ID = 7"));
}

TEST_F(SceneAndSoundStepsTest, OpensAndClosesScenesBesideTheMainOne)
{
    // Gives Second its own engine objects and an opening cutscene with one marker, so the log
    // shows when that cutscene runs. It has to be written before the scene is opened.
    WriteFile("scenes/Second.json", R"({"objects": [{"name": "GameEngine", "components": [{"type": "KickStarter"},
        {"type": "MultiSceneChecker"}, {"type": "SceneSettings", "cutsceneOnStart": "Intro"}]},
        {"name": "Intro", "components": [{"type": "Cutscene", "actions": [{"type": "TestStep", "name": "begins"}]}]}]})");
    const auto add = ActionSceneAdd::CreateNew_Add("Second", true);
    ActionList& list = AddList({add, Step("open")});
    list.Interact();
    Run(0.2);
    // The opening cutscene comes first, and the list goes on after it.
    EXPECT_EQ(TakeLog(), Log({"begins", "open"}));
    EXPECT_TRUE(KickStarter::sceneChanger()->GetSubScene("Second"));

    // The scene is open already, so the step passes on without repeating the cutscene. The flag
    // set below makes it run again.
    list.Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"open"}));
    add->runCutsceneIfAlreadyOpen = true;
    list.Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"begins", "open"}));

    // Second is given by its number here. The list waits until the scene is closed, so nothing is
    // logged right after the start.
    AddList({ActionSceneAdd::CreateNew_Remove(1), Step("closed")}).Interact();
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"closed"}));
    EXPECT_FALSE(KickStarter::sceneChanger()->SubScenesAreOpen());

    // Skipped and then run, it begins once each time.
    list.Skip();
    Run(0.2);
    EXPECT_TRUE(KickStarter::sceneChanger()->GetSubScene("Second"));
    EXPECT_EQ(TakeLog(), Log({"skip begins", "skip open"}));
}

TEST_F(SceneAndSoundStepsTest, ComparesAttributesOfTheScene)
{
    SceneSettings& scene = *KickStarter::sceneSettings();
    // The scene's settings own the new attribute, and the pointer returned serves just to fill in
    // its value in the same statement.
    const auto add = [&](int id, VariableType type)
    { return scene.attributes.emplace_back(std::make_shared<InvVar>(id, type)).get(); };
    add(1, VariableType::Boolean)->val = 1;
    add(2, VariableType::Float)->floatVal = 1;
    add(3, VariableType::String)->textVal = "Night";

    // Asks the step for its way out, with no list or parameters behind it: 0 when the comparison
    // holds, 1 when it doesn't, and -1 when there is no attribute to compare.
    const auto output = [](const std::shared_ptr<ActionSceneCheckAttribute>& step)
    {
        step->AssignParentList(nullptr);
        step->AssignValues({});
        return step->GetNextOutputIndex();
    };
    using Check = ActionSceneCheckAttribute;
    EXPECT_EQ(output(Check::CreateNew(1, true)), 0);
    EXPECT_EQ(output(Check::CreateNew(1, false)), 1);
    // Floats are equal within a small margin: the attribute is 1, and a difference of about
    // 0.0000005 is let pass.
    EXPECT_EQ(output(Check::CreateNew(2, 1.0000005f)), 0);
    EXPECT_EQ(output(Check::CreateNew(2, 0.5f, IntCondition::MoreThan)), 0);
    // Text is compared with regard to case unless the last argument turns that off, so "Night" and
    // "night" differ here and match in the next line.
    EXPECT_EQ(output(Check::CreateNew(3, std::string("night"))), 1);
    EXPECT_EQ(output(Check::CreateNew(3, std::string("night"), IntCondition::EqualTo, false)), 0);
    // Neither -1 nor 9 is the ID of an attribute, so neither branch is chosen.
    EXPECT_EQ(output(Check::CreateNew(-1, 1)), -1);
    EXPECT_EQ(output(Check::CreateNew(9, 1)), -1);
}

TEST_F(SceneAndSoundStepsTest, ChangesSettingsOfTheScene)
{
    auto& start = Add<PlayerStart>("Start");
    const engine::LogCapture log;
    AddList({ActionNavMesh::CreateNew_ChangeDefaultPlayerStart(&start)}).Interact();
    EXPECT_EQ(KickStarter::sceneSettings()->defaultPlayerStart, &start);
    // The message is a warning and doesn't stop the change, as the line above shows.
    EXPECT_TRUE(log.Contains("Changing to new default PlayerStart with no ConstantID"));

    // Without any ground there is nothing to do.
    AddList({ActionNavMesh::CreateNew_AddNavMeshHole(nullptr), ActionNavMesh::CreateNew_ChangeDefaultNavMesh(nullptr),
             Step("end")})
        .Interact();
    EXPECT_EQ(TakeLog(), Log({"end"}));
}

TEST_F(SceneAndSoundStepsTest, PlaysASoundOnceAndWaitsForItsLength)
{
    // The checks below need a sound that lasts between 0.4 and 0.6 seconds. At 44100 samples a
    // second, 22050 of them make 0.5.
    WriteSound(folder.path / "game/ring.wav", std::vector<float>(22050, 0.5f));
    // Opened after the file is written, so that the sound can be loaded by its name.
    OpenProject();
    auto* clip = engine::resources.Load<engine::AudioClip>("ring");
    ASSERT_TRUE(clip);

    AddList({ActionSoundShot::CreateNew(clip, nullptr, true), Step("over")}).Interact();
    // No source was given, so the step has made one for this sound.
    EXPECT_EQ(engine::scenes.FindAll<engine::AudioSource>().size(), 1);
    // After 0.4 seconds the sound is still playing and holds the list back; at 0.6 it is over and
    // the marker follows.
    Run(0.4);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"over"}));

    // On a source of the scene's, which keeps its own clip; silenced when the script is skipped.
    auto& source = Add<engine::AudioSource>();
    const auto shot = ActionSoundShot::CreateNew(clip);
    shot->audioSource = &source;
    AddList({shot}, "Ring").Interact();
    // The source plays the sound without having it assigned as its clip, so a clip set up in the
    // scene wouldn't be replaced.
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_FALSE(source.GetClip());
}
