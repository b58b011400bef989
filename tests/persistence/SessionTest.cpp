/*
 * Checks that nothing of one game leaks into the next, and that a save or load holds the right
 * moment when it meets a scene change, a script, a starting scene or a fading menu. Play()
 * disturbs many parts of the state and ExpectNothingOfIt() looks for traces of that. The other
 * tests put requests into a particular order, often within one frame, and run frames to let them
 * take effect. Several call StartAnew() before loading, so that only the file can supply the
 * result.
 */
#include "camera/MainCamera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Timer.h"
#include "speech/RuntimeLanguages.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

namespace
{

/// Saves as soon as it can.
class HastySaver : public engine::Component
{
    REFLECT(HastySaver, engine::Component)

protected:
    // Being enabled is part of the scene's start, so this save comes while the scene is still
    // being set up.
    void OnEnabled() override { SaveSystem::SaveGame(2); }
};

} // namespace

REGISTER_TYPE(HastySaver)

/// What is left over from one game to the next, and what a save makes of the moment in which it comes.
class SessionTest : public SavingFixture
{
protected:
    SessionTest()
    {
        AddLine(7, "Once upon a time").onlyPlaySpeechOnce = true;
        KickStarter::variablesManager()->timers = {timer};
        // The base class has already initialised the game, but without the timer, so this is done
        // again.
        KickStarter::stateHandler()->Initialise();
    }

    const std::shared_ptr<Timer> timer = std::make_shared<Timer>();

    /// All that another game mustn't see.
    void Play()
    {
        auto& background = Add<Cutscene>("Background");
        background.actionListType = ActionListType::RunInBackground;
        const auto change = std::make_shared<TestStep>("", 0.1f);
        // Enough runs to keep the script busy: if it survived into the next game, it would set the
        // number to 6 there.
        change->runs = 99;
        change->onRun = [] { SetGameNumber(6); };
        background.actions = {change};
        background.Interact();
        timer->Start();
        // The result isn't checked, because ExpectNothingOfIt() marks the line itself and Play()
        // may follow it in the same test. The second call must be refused in any case.
        KickStarter::runtimeLanguages()->MarkLineAsSpoken(7);
        EXPECT_FALSE(KickStarter::runtimeLanguages()->MarkLineAsSpoken(7));
        RuntimeVariables& variables = *KickStarter::runtimeVariables();
        variables.SetCustomToken(1, "Anna");
        variables.AddToSpeechLog({});
        SetGameNumber(5);
        StateHandler& state = *KickStarter::stateHandler();
        state.SetMovementSystem(false);
        state.SetDraggableSystem(false);
        state.SetEnforcePauseMode(true);
        KickStarter::playerMenus()->SetPreventSaving(true);
        settings->ChangeMovement(MovementMethod::Direct);
    }

    void ExpectNothingOfIt()
    {
        // True means that the line was not yet marked. Asking marks it, so this can be checked
        // just once per game.
        EXPECT_TRUE(KickStarter::runtimeLanguages()->MarkLineAsSpoken(7));
        const RuntimeVariables& variables = *KickStarter::runtimeVariables();
        EXPECT_EQ(variables.GetCustomTokensAsString(), "");
        EXPECT_TRUE(variables.GetSpeechLog().empty());
        EXPECT_EQ(GameNumber(), 0);
        EXPECT_FALSE(timer->IsRunning());
        const StateHandler& state = *KickStarter::stateHandler();
        EXPECT_TRUE(state.MovementSystemIsEnabled());
        EXPECT_TRUE(state.DraggableSystemIsEnabled());
        EXPECT_FALSE(state.EnforcePauseMode());
        EXPECT_FALSE(KickStarter::playerMenus()->PreventSaving());
        EXPECT_EQ(settings->movementMethod, MovementMethod::None);
        // The number was 0 right after the change of games; this second gives a leftover script
        // the time to spoil it.
        Run(1);
        EXPECT_EQ(GameNumber(), 0) << "a script went on";
    }

    void GoTo(const std::string& scene)
    {
        KickStarter::sceneChanger()->ChangeScene(scene, true);
        Run(0.1);
    }
};

TEST_F(SessionTest, ANewGameKnowsNothingOfTheOldOne)
{
    Play();
    KickStarter::RestartGame(true, "Empty");
    Run(0.1);
    ExpectNothingOfIt();
}

TEST_F(SessionTest, ALoadedGameKnowsNothingOfTheOneBefore)
{
    // Saved before Play(), so the file holds the untouched state, with the number 0.
    SaveSystem::SaveGame(1);
    Play();
    AddObject("Something that nobody remembers");
    Load(1); // in the same scene
    ExpectNothingOfIt();
    EXPECT_FALSE(engine::scenes.FindObject("Something that nobody remembers"));

    // The same again from another scene, so that the load has to change scenes as well.
    GoTo("Second");
    Play();
    Load(1);
    ExpectNothingOfIt();
}

TEST_F(SessionTest, ASaveOnTheWayToAnotherSceneIsOfThatScene)
{
    SetGameNumber(3);
    KickStarter::sceneChanger()->ChangeScene("Second", true);
    // One save comes in the same frame as the scene change and the other a frame later. Both must
    // belong to the new scene.
    SaveSystem::SaveGame(1);
    RunFrame();
    SaveSystem::SaveGame(2);
    Run(0.2);
    for (const int saveID : {1, 2})
    {
        StartAnew();
        Load(saveID);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        // The darkness of a scene change mustn't be saved along with it.
        EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 0);
        EXPECT_EQ(GameNumber(), 3);
    }
}

TEST_F(SessionTest, ASceneChangeInTheFrameOfASaveComesFirst)
{
    settings->saveScreenshots = SaveScreenshots::Always;
    // Here the save is requested first, yet the change requested in the same frame still decides
    // which scene it holds.
    SaveSystem::SaveGame(1);
    KickStarter::sceneChanger()->ChangeScene("Second", true);
    Run(0.2);
    StartAnew();
    Load(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
}

TEST_F(SessionTest, ALoadOnTheWayToAnotherSceneComesAfterIt)
{
    SetGameNumber(3);
    SaveSystem::SaveGame(1);
    SetGameNumber(4);
    KickStarter::sceneChanger()->ChangeScene("Second", true);
    // LoadGame has to accept the request although a change is under way. The saved scene and
    // number win in the end: "Empty" rather than "Second", and 3 rather than 4.
    Load(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");
    EXPECT_EQ(GameNumber(), 3);
}

TEST_F(SessionTest, AProgramThatEndsOnTheWayToAnotherSceneSavesThere)
{
    for (const bool awaitsPlayer : {false, true})
    {
        // In the first round the program ends in the very frame of the request. In the second the
        // next scene is loaded in the background and waits to be activated, with "Empty" still
        // current.
        settings->useAsyncLoading = settings->manualSceneActivation = awaitsPlayer;
        SetGameNumber(3);
        KickStarter::sceneChanger()->ChangeScene("Second", true);
        if (awaitsPlayer) Run(0.2);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");
        SaveSystem::SaveGame(1);
        // No frame runs between saving and this, so the save can't rely on a later one.
        StartAnew();
        Load(1);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        EXPECT_EQ(GameNumber(), 3);
        // Otherwise the second round could pass with the file of the first.
        SaveSystem::DeleteSave(1);
        GoTo("Empty");
    }
}

TEST_F(SessionTest, AScriptThatLeadsToAnotherSceneIsFollowedByItsAutosave)
{
    for (const bool waits : {false, true})
    {
        auto& list = Add<Cutscene>();
        list.autosaveAfter = true;
        const auto leave = std::make_shared<TestStep>();
        leave->onRun = [] { KickStarter::sceneChanger()->ChangeScene("Second", true); };
        // Without a wait the scene change comes as soon as the list is started, with 0.1 only in a
        // later frame. The autosave has to follow in both cases.
        list.actions = {std::make_shared<TestStep>("", waits ? 0.1f : 0), leave};
        list.Interact();
        Run(0.5);
        EXPECT_TRUE(SaveSystem::DoesSaveExist(0)) << waits;

        SaveSystem::LoadAutoSave();
        Run(0.2);
        EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
        EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 0);
        SaveSystem::DeleteSave(0);
        GoTo("Empty");
    }
}

TEST_F(SessionTest, WhatSavesAtOnceDoesNotWipeTheMemoryOfItsScene)
{
    WriteScene("Third", R"({"name": "Box", "components": [{"type": "NumberRecorder", "constantID": 7, "number": 1}]},
        {"name": "Hasty", "components": [{"type": "HastySaver"}]})");
    StartAnew();
    GoTo("Third");
    // Differs from the 1 in the scene file, so a 6 after coming back can only have been
    // remembered.
    SceneNumber().number = 6;
    GoTo("Empty");
    // HastySaver saves again during this start, when the box might still have its 1. That must
    // neither replace the remembered 6 nor get into slot 2.
    GoTo("Third");
    EXPECT_EQ(SceneNumber().number, 6);

    StartAnew();
    Load(2);
    EXPECT_EQ(SceneNumber().number, 6);
}

TEST_F(SessionTest, AMenuThatWasClosingStaysClosed)
{
    auto& original = engine::resources.Create<Menu>();
    original.id = 1;
    original.title = "Pause";
    original.pauseWhenEnabled = true;
    original.transitionType = MenuTransition::Fade;
    // Slow enough for the menu to be still fading after 0.1 seconds, and done within the 2 that
    // follow.
    original.fadeSpeed = 1;
    KickStarter::menuManager()->menus = {&original};
    KickStarter::playerMenus()->RebuildMenus();
    // Looks the menu up at each use, so that no pointer is kept across the loads.
    const auto menu = [] { return PlayerMenus::GetMenuWithName("Pause"); };

    menu()->TurnOn(false);
    SaveSystem::SaveGame(1);
    menu()->TurnOff();
    Run(0.1);
    EXPECT_TRUE(menu()->IsFadingOut());
    // The menu is caught halfway: already told to close, but still visible.
    SaveSystem::SaveGame(2);
    Run(2);

    Load(1);
    EXPECT_TRUE(menu()->IsOn());
    // The load before has turned the menu on, so this one must really close it, and also end the
    // pause that comes with it.
    Load(2);
    EXPECT_FALSE(menu()->IsEnabled());
    EXPECT_FALSE(KickStarter::stateHandler()->IsPaused());
}
