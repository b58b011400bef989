/*
 * Runs the steps that steer time, timelines, films, system locks and restarts, and checks both
 * their effect and how long they hold up a script. Marker steps placed after the step under test
 * show through TakeLog whether the list has gone on; a skipped marker logs its name after the word
 * skip. Several tests run one step object in more than one list, so it has to work again after an
 * earlier run was finished, killed or skipped.
 */
#include "actions/engine/ActionEndGame.h"
#include "actions/engine/ActionMovie.h"
#include "actions/engine/ActionPlatformCheck.h"
#include "actions/engine/ActionSystemLock.h"
#include "actions/engine/ActionTimeline.h"
#include "actions/engine/ActionTimescale.h"
#include "camera/MainCamera.h"
#include "engine/input/Input.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/video/Movie.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "tests/scripting/ScriptTest.h"
#include "tests/support/WriteVideo.h"

using namespace Vel;

class EngineStepsTest : public ScriptTest
{
protected:
    // The timeline is created among the engine's resources and then handed to the director; its
    // duration is in the same unit as Run.
    static engine::TimelineDirector& AddDirector(double duration)
    {
        auto& director = Add<engine::TimelineDirector>("Director");
        auto& timeline = engine::resources.Create<engine::Timeline>();
        timeline.duration = duration;
        director.SetTimeline(&timeline);
        return director;
    }
};

TEST_F(EngineStepsTest, TimeSlowsDownButNeverStops)
{
    engine::LogCapture log;
    // Both steps finish within Interact. The second is refused and leaves 0.5 in place; its
    // message counts actions from zero, so #1 is the second.
    AddList({ActionTimescale::CreateNew(0.5f), ActionTimescale::CreateNew(-1)}).Interact();
    EXPECT_EQ(engine::clock.timeScale, 0.5f);
    EXPECT_TRUE(log.Contains("Cannot set timescale to zero!"));
    EXPECT_TRUE(log.Contains("(From Action #1 in ActionList"));

    // The curve goes from 1 at time 0 to 0.25 at time 1, and the list is held until its end.
    AddList({ActionTimescale::CreateNew(engine::Curve::Linear(0, 1, 1, 0.25f), true), Step("slow")}).Interact();
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log());
    Run(3);
    EXPECT_EQ(TakeLog(), Log{"slow"});
    EXPECT_NEAR(engine::clock.timeScale, 0.25f, 0.01f);
}

TEST_F(EngineStepsTest, ATimelineIsAwaitedStoppedOrSkippedToItsEnd)
{
    auto& director = AddDirector(1);
    const MainCamera& camera = *KickStarter::mainCamera();
    const auto play = ActionTimeline::CreateNew_Play(&director, nullptr, true, true, true);

    AddList({play, Step("over")}).Interact();
    Run(0.5);
    EXPECT_TRUE(director.IsPlaying());
    EXPECT_FALSE(camera.IsEnabled());
    EXPECT_EQ(TakeLog(), Log());
    Run(0.6);
    EXPECT_EQ(TakeLog(), Log{"over"});
    EXPECT_TRUE(camera.IsEnabled());

    // A list that is killed leaves neither camera nor timeline behind.
    auto& killed = AddList({play});
    killed.Interact();
    Run(0.3);
    // Killed after 0.3 of 1 second, the timeline is put at its end, as skipping does, rather than
    // left halfway.
    killed.Kill();
    EXPECT_FALSE(director.IsPlaying());
    EXPECT_EQ(director.GetTime(), 1);
    EXPECT_TRUE(camera.IsEnabled());

    // The kill left the time at 1; without this the check after the skip would pass even if the
    // skip did nothing.
    director.SetTime(0);
    AddList({play, Step("over")}).Skip();
    EXPECT_EQ(director.GetTime(), 1);
    EXPECT_TRUE(camera.IsEnabled());

    // The first step doesn't wait, so both are done before another frame runs. Unlike a kill, this
    // stop does not jump to the end.
    AddList({ActionTimeline::CreateNew_Play(&director), ActionTimeline::CreateNew_Stop(&director, true)}).Interact();
    EXPECT_FALSE(director.IsPlaying());
    EXPECT_LT(director.GetTime(), 1);
}

TEST_F(EngineStepsTest, AFullScreenFilmHoldsItsScriptUntilItEndsOrIsSkipped)
{
    const engine::Picture picture{16, 16, std::vector<std::uint8_t>(16 * 16 * 4, 255)};
    WriteVideo(folder.path / "game/film.avi", std::vector(5, picture));
    OpenProject();
    const auto play = std::make_shared<ActionMovie>();
    play->movieClipType = MovieClipType::FullScreen;
    play->filePath = "film.avi";
    for (const bool canSkip : {false, true})
    {
        play->canSkip = canSkip;
        AddList({play, Step("over")}).Interact();
        Run(0.2);
        EXPECT_TRUE(engine::movie.IsPlaying());
        // Pressed and released at once, so the key isn't still down in the second round.
        engine::input.Report(engine::ControlChange{engine::Control::Space});
        engine::input.Report(engine::ControlChange{engine::Control::Space, 0});
        Run(0.1);
        // Reads the log without taking it, as the later TakeLog needs the entry in both rounds.
        // After 0.3 seconds only the skippable film has let the script go on.
        EXPECT_EQ(TestStep::log.empty(), !canSkip);
        Run(0.5);
        EXPECT_EQ(TakeLog(), Log{"over"});
    }
}

TEST_F(EngineStepsTest, AFilmIsPreparedPlayedAndAwaited)
{
    engine::Picture picture;
    picture.width = picture.height = 16;
    picture.pixels.assign(16 * 16 * 4, 255);
    WriteVideo(folder.path / "game/film.avi", {picture, picture, picture, picture, picture});
    OpenProject();

    auto& player = Add<engine::VideoPlayer>("Screen");
    player.SetClip(engine::resources.Load<engine::VideoClip>("film"));
    const auto prepare = ActionMovie::CreateNew_Prepare(&player);
    prepare->willWait = true;
    AddList({prepare, Step("ready")}).Interact();
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log{"ready"});
    EXPECT_TRUE(player.IsPrepared()); // and stays so

    const auto play = ActionMovie::CreateNew_Play(&player, true, true, "SkipFilm");
    AddList({play, Step("over")}).Interact();
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log());
    Run(1);
    EXPECT_EQ(TakeLog(), Log{"over"});

    AddList({play, Step("played on")}).Interact();
    Run(0.1);
    // A paused film isn't playing, yet it isn't over either: the script must stay held for longer
    // than the rest of the film, and go on only after the film has resumed and ended.
    KickStarter::stateHandler()->SetEnforcePauseMode(true);
    Run(0.05);
    EXPECT_FALSE(player.IsPlaying());
    Run(1);
    KickStarter::stateHandler()->SetEnforcePauseMode(false);
    Run(0.05);
    EXPECT_TRUE(player.IsPlaying());
    EXPECT_EQ(TakeLog(), Log());
    Run(1);
    EXPECT_EQ(TakeLog(), Log{"played on"});

    // The same key skips cutscenes, and ends the film alone.
    std::vector<engine::NamedInput> inputs(2);
    inputs[0].name = "SkipFilm";
    inputs[1].name = "EndCutscene";
    for (engine::NamedInput& input : inputs)
        input.controls = {engine::Control::Escape};
    engine::input.Define(inputs);
    // The marker's 0.5 seconds keep the list running after the film, so that the second key press
    // still has a cutscene to skip.
    AddList({play, Step("goes on", 0.5f), Step("end")}).Interact();
    Run(0.1);
    // Must end the film without reaching EndCutscene, or the log would read "skip goes on".
    engine::input.Report(engine::ControlChange{engine::Control::Escape});
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log{"goes on"});
    EXPECT_FALSE(player.IsPlaying());
    // The key has to be seen up for a frame before it can count as pressed again.
    engine::input.Report(engine::ControlChange{engine::Control::Escape, 0});
    RunFrame();
    engine::input.Report(engine::ControlChange{engine::Control::Escape});
    Run(0.1);
    EXPECT_EQ(TakeLog(), (Log{"skip goes on", "skip end"}));

    // A looping film doesn't end by itself, so the step logs this and lets the list go on at once.
    player.loop = true;
    engine::LogCapture log;
    AddList({play, Step("on")}).Interact();
    EXPECT_EQ(TakeLog(), Log{"on"});
    EXPECT_TRUE(log.Contains("Cannot wait for Screen to finish because it is looping!"));
}

TEST_F(EngineStepsTest, SwitchesSystemsAndLeavesTheOthers)
{
    const StateHandler& systems = *KickStarter::stateHandler();
    const PlayerMenus& menus = *KickStarter::playerMenus();
    const auto step = std::make_shared<ActionSystemLock>();
    // Fields not set here leave their system alone, which the camera check shows.
    step->playerLock = LockType::Toggle;
    step->menuLock = LockType::Disabled;
    step->saveLock = LockType::Disabled;
    AddList({step}).Interact();
    EXPECT_FALSE(systems.PlayerSystemIsEnabled());
    EXPECT_FALSE(systems.MenuSystemIsEnabled());
    EXPECT_TRUE(systems.CameraSystemIsEnabled());
    EXPECT_TRUE(menus.PreventSaving());

    // Run again, Toggle switches the player back on, while Disabled stays disabled. The added step
    // sets the movement method and leaves the locks.
    AddList({step, ActionSystemLock::CreateNew(MovementMethod::Direct)}).Interact();
    EXPECT_TRUE(systems.PlayerSystemIsEnabled());
    EXPECT_FALSE(systems.MenuSystemIsEnabled());
    EXPECT_TRUE(menus.PreventSaving());
    EXPECT_EQ(settings->movementMethod, MovementMethod::Direct);

    // On a touch screen no keys move through menus.
    PlayerInput& input = *KickStarter::playerInput();
    const auto keys = std::make_shared<ActionSystemLock>();
    keys->keyboardGameplayMenusLock = LockType::Enabled;
    settings->inputMethod = InputMethod::TouchScreen;
    AddList({keys}).Interact();
    EXPECT_FALSE(input.CanKeyboardControlMenusDuringGameplay());
    settings->inputMethod = InputMethod::MouseAndKeyboard;
    AddList({keys}).Interact();
    EXPECT_TRUE(input.CanKeyboardControlMenusDuringGameplay());
}

TEST_F(EngineStepsTest, TheGameBeginsAnewWhereItIsTold)
{
    // The scene is given by number, and 1 leads to Second. The rest of the old list must not run
    // on there.
    AddList({ActionEndGame::CreateNew_RestartGame(1), Step("never")}).Interact();
    Run(0.2);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
    EXPECT_EQ(TakeLog(), Log());
}

TEST_F(EngineStepsTest, NobodyWaitsForAFilmThatCannotBePlayed)
{
    engine::Picture picture;
    picture.width = picture.height = 16;
    picture.pixels.assign(16 * 16 * 4, 255);
    WriteVideo(folder.path / "game/film.avi", {picture, picture});
    OpenProject();
    auto* film = engine::resources.Load<engine::VideoClip>("film");
    // Spoils the file after the clip has been loaded, so that the player has a clip but fails in
    // playing it.
    WriteFile("film.avi", "scratched");

    engine::LogCapture log;
    auto& player = Add<engine::VideoPlayer>("Screen");
    const auto play = ActionMovie::CreateNew_Play(&player, true);
    // With no clip the marker is reached within Interact; the unreadable film below is given 0.2
    // seconds to fail.
    AddList({play, Step("none")}).Interact();
    EXPECT_EQ(TakeLog(), Log{"none"});
    EXPECT_TRUE(log.Contains("Cannot play video - 'Screen' has no film!"));

    player.SetClip(film);
    AddList({play, Step("unreadable")}).Interact();
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log{"unreadable"});
    EXPECT_TRUE(log.Contains("The film 'film' can't be played"));
}

TEST_F(EngineStepsTest, WhatIsCutShortLeavesNothingBehind)
{
    // Long enough that the timeline can't have ended by itself in the 0.2 seconds below.
    auto& director = AddDirector(10);
    AddList({ActionTimeline::CreateNew_Play(&director, nullptr, true, true, true), Step("over")}).Interact();
    Run(0.1);
    EXPECT_FALSE(KickStarter::mainCamera()->IsEnabled());
    // Takes the director away while the step waits for it, so the reference must not be used from
    // here on. The step still has to release the list and give the camera back.
    engine::DestroyNow(&director.Owner());
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log{"over"});
    EXPECT_TRUE(KickStarter::mainCamera()->IsEnabled());

    // Time finds its way back also while the player has no control.
    KickStarter::stateHandler()->SetInputSystem(false);
    AddList({ActionTimescale::CreateNew(engine::Curve::Linear(0, 0.5f, 1, 1), true), Step("as ever")}).Interact();
    Run(3);
    EXPECT_EQ(TakeLog(), Log{"as ever"});
    EXPECT_NEAR(engine::clock.timeScale, 1, 0.01f);
}
