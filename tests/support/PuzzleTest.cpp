/*
 * Runs the sample game headless, plays the puzzle of one scene and checks that solving it survives
 * interruptions and that nothing left over solves it by itself. StartGame replaces the whole
 * application and looks up closeUp and play again, since the old objects are gone with it. There
 * are two signs of success: IsSolved asks whether the script has ended, and CountsAsSolved reads
 * the global variable that is named like the scene. The second can be true while the first is not
 * yet.
 */
#include "tests/support/PuzzleTest.h"
#include "actions/engine/ActionPause.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Random.h"
#include "events/EventManager.h"
#include "game/services/SendEvent.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/VariableLocation.h"
#include "scripting/Variables.h"

void PuzzleTest::StartGame(bool isPaused)
{
    // The old application has to be gone before the next begins. The assignment alone would
    // construct the new one first and destroy the old one afterwards.
    game.reset();
    game = std::make_unique<engine::Application>(
        engine::Options{.gameFolder = "sample", .dataFolder = folder.path, .scene = scene, .headless = true});
    EXPECT_TRUE(game->Start());
    if (isPaused)
    {
        auto& steps = Find("Play").GetComponent<Vel::ActionList>()->actions;
        // A long pause at the front, put in before the frames below run, keeps the script from
        // reaching the step that starts the puzzle.
        steps.insert(steps.begin(), Vel::ActionPause::CreateNew(1000));
    }
    Vel::KickStarter::settingsManager()->showDebugLogs = Vel::ShowDebugLogs::Always; // what the puzzles tell of
    Run(0.2);
    closeUp = &Find("CloseUp");
    play = Find("Play").GetComponent<Vel::ActionList>();
}

void PuzzleTest::StartLate(const std::function<void()>& act)
{
    StartGame(true);
    act();
    // The script is stopped in its pause, loses that step, and begins again with its usual first
    // one.
    play->Kill();
    play->actions.erase(play->actions.begin());
    play->Interact();
    Run(1);
}

/// Before the pieces that lie in them.
void PuzzleTest::DecoratePlaces() const
{
    static const std::set<std::string_view> places = {"BallPlace",     "BlockPlace", "FlagPlace",
                                                      "FragmentPlace", "LeverPlace", "Petal",
                                                      "StickerPlace",  "TagPlace",   "TilePlace"};
    for (const auto* place : closeUp->GetComponentsInChildren<engine::Component>(true))
    {
        if (!places.contains(place->GetType().GetShortName())) continue;

        engine::SceneObject& decoration = engine::scenes.CreateObject("Decoration");
        decoration.SetParent(&place->Owner(), false);
        // At index 0 the decoration moves each piece in the place one further, so code that takes
        // the first child for the piece would fail.
        decoration.SetSiblingIndex(0);
    }
}

void PuzzleTest::Enter()
{
    Vel::GlobalVariables::SetBooleanValue(8, false);
    closeUp->SetActive(true);
    play->Interact();
}

void PuzzleTest::SendAndWait(const std::string& list, const std::string& event)
{
    const auto send = std::make_shared<SendEvent>();
    send->fieldName = list;
    send->eventName = event;
    play->Kill();
    // Only the first step is exchanged, so the rest of the script still waits for the solution.
    // The change stays until the game is started again.
    play->actions.front() = send;
    play->Interact();
}

Vel::GVar& PuzzleTest::Variable(int id) const
{
    return *closeUp->GetComponent<Vel::Variables>()->GetVariable(id);
}

std::string PuzzleTest::GetMemory() const
{
    const auto* variables = closeUp->GetComponent<Vel::Variables>();
    // A puzzle without variables gives an empty text, which GoOnAnotherDay can compare like any
    // other.
    return variables ? Vel::SaveSystem::CreateVariablesData(variables->vars, false, Vel::VariableLocation::Component)
                     : std::string();
}

void PuzzleTest::GoOnAnotherDay()
{
    const std::string memory = GetMemory();
    Vel::SaveSystem::SaveGame(1);
    Run(0.05);
    // The new program gets the same data folder, so it finds the game that was just saved. The
    // memory was read before, as the old close-up doesn't survive this.
    StartGame();
    EXPECT_TRUE(Vel::SaveSystem::ContinueGame());
    Run(0.1);
    closeUp = &Find("CloseUp"); // the scene has opened anew
    play = Find("Play").GetComponent<Vel::ActionList>();
    EXPECT_EQ(GetMemory(), memory);
    EXPECT_FALSE(IsSolved()) << "it has to go on after the load";
}

void PuzzleTest::ExpectSolvedOnTheWayOut()
{
    // The script is still running at this moment, and yet the puzzle has to count as solved once
    // the player is back in the cabinet.
    EXPECT_FALSE(IsSolved());
    Tap("Arrow", 5);
    EXPECT_EQ(Vel::SceneChanger::CurrentSceneName(), "cabinet");
    EXPECT_TRUE(CountsAsSolved());
}

bool PuzzleTest::CountsAsSolved() const
{
    return Vel::GlobalVariables::GetVariable(scene)->BooleanValue();
}

void PuzzleTest::CountTap()
{
    ++taps;
    // This runs before the finger comes down. If the seventh tap solves the puzzle, it isn't
    // solved yet when that tap is counted, so 7 is kept, and later taps no longer change it.
    if (!CountsAsSolved()) tapsBeforeItCounts = taps;
}

void PuzzleTest::LeaveForTheTitle()
{
    engine::input.Report(engine::ControlChange{engine::Control::Tab});
    Run(0.1);
    engine::input.Report(engine::ControlChange{engine::Control::Tab, 0});
    Run(5);
    const Vel::MenuElement* way = Vel::PlayerMenus::GetElementWithName("Pause", "To the title");
    way->GetSelectable(0)->GetComponent<engine::Button>()->Click();
    Run(1);
    EXPECT_EQ(Vel::SceneChanger::CurrentSceneName(), "title");
    EXPECT_TRUE(Vel::SaveSystem::ContinueGame());
    Run(0.5);
}

void PuzzleTest::ExpectTheLastTapToCount(const std::function<void()>& solve)
{
    const auto begin = [&]
    {
        // The same seed gives each run the same puzzle, so the number of taps found in the first
        // run holds for the others.
        engine::random.Seed(1);
        play->Interact();
        Run(0.5);
        taps = 0;
    };
    begin();
    solve();
    Run(3);
    ASSERT_TRUE(CountsAsSolved());

    // From here on Tap throws as soon as this tap is done, before its wait. With 7, the seventh
    // tap leaves solve at once, and the tap on the arrow is the eighth, which passes. In the first
    // run the number was 0, which no tap reaches, as counting begins at 1.
    tapsToSolve = tapsBeforeItCounts;
    for (const bool goesToTheTitle : {false, true})
    {
        StartGame();
        begin();
        EXPECT_THROW(solve(), LastTap);
        if (goesToTheTitle) LeaveForTheTitle();
        else Tap("Arrow", 6);
        EXPECT_TRUE(CountsAsSolved()) << (goesToTheTitle ? "by the pause menu" : "by the way back");
    }
}

void PuzzleTest::Disturb(int seed)
{
    // These dice are separate from the engine's own, so random numbers drawn by the game don't
    // shift the sequence of a seed.
    engine::Random dice(static_cast<std::uint64_t>(seed));
    const auto wait = [&] { Run(dice.Range(0.0f, 0.5f)); };

    std::vector<std::pair<int, std::string>> saved;
    const auto forEachVariable = [&](auto act)
    {
        const auto* variables = closeUp->GetComponent<Vel::Variables>();
        if (!variables) return;
        for (std::size_t index = 0; index < variables->vars.size(); ++index)
            act(index, *variables->vars[index]);
    };
    const auto save = [&]
    {
        saved.clear();
        forEachVariable([&](std::size_t, const Vel::GVar& variable)
                        { saved.emplace_back(variable.val, variable.textVal); });
    };
    const auto load = [&]
    {
        // Values are matched by position, so the list must not have changed its order or length
        // since save.
        forEachVariable([&](std::size_t index, Vel::GVar& variable)
                        { std::tie(variable.val, variable.textVal) = saved[index]; });
        // Putting the values back tells nobody. This event is how the puzzle learns of a load.
        Vel::EventManager::OnFinishLoading(1);
    };
    const auto tapAnything = [&]
    {
        const auto targets = closeUp->GetComponentsInChildren<engine::PointerDownHandler>();
        const int chosen = dice.Range(0, static_cast<int>(targets.size()));
        // A handler is only an interface, so the cast goes across to the component, which knows
        // its object. There has to be at least one handler to choose from.
        Tap(dynamic_cast<engine::Component*>(targets[static_cast<std::size_t>(chosen)])->Owner());
    };

    // The last digit of the seed picks a special case: 15 taps before the puzzle starts, 26
    // decorates the places, and both end there. 30 goes through the usual acts and then also saves
    // and starts a new program.
    if (seed % 10 == 5)
    {
        return StartLate(
            [&]
            {
                for (int tap = 0; tap < 30; ++tap)
                    tapAnything();
            });
    }
    if (seed % 10 == 6) return StartLate([this] { DecoratePlaces(); });

    // A load may be the very first act, so there has to be something saved already.
    save();
    for (int act = 0; act < 40; ++act)
    {
        // The upper bound is left out, so nine of the fourteen numbers are taps and each other act
        // has one.
        switch (dice.Range(0, 14))
        {
        case 0:
            Leave();
            wait();
            Enter();
            break;
        case 1: save(); break;
        case 2: load(); break;
        case 3:
            Leave();
            // The load comes while the close-up is inactive, so the puzzle has to cope with
            // changed values when it is entered again.
            load();
            Enter();
            break;
        case 4: wait(); break;
        default: tapAnything();
        }
    }
    if (IsSolved()) Enter(); // or the next day would begin in the cabinet
    if (seed % 10 == 0) GoOnAnotherDay();
    // Whatever the acts left behind, a fresh visit without a tap must still be unsolved after a
    // second.
    Leave();
    Enter();
    Run(1);
    EXPECT_FALSE(IsSolved()) << "something of an earlier visit has solved it";
}
