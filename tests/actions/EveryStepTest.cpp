/*
 * Plays the scripts of the scene in tests/data/steps in fresh headless programs. It checks that a
 * game ends up the same whether a script is played, skipped or, with some exceptions, loaded, and
 * that scripts end even when what they work with is taken away. FindScripts pairs the engine's
 * step types with script names, Play runs scripts for a fixed number of frames and returns
 * Snapshots to compare, and Endure counts the frames until nothing runs. The save format handler
 * is shared by all programs: Start sets it, Play and Endure reset it.
 */
#include "actions/actionlist/ActionRunActionList.h"
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "persistence/FileFormatHandler_Json.h"
#include "persistence/SaveSystem.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/support/Rounds.h"
#include "tests/support/Snapshot.h"
#include "tests/support/TemporaryFolder.h"
#include <cstdlib>
#include <gtest/gtest.h>
#include <iostream>
#include <random>
#include <regex>
#include <set>

using namespace Vel;

/// Runs the scripts of a scene in which each kind of step has one of its name, perhaps with some words after it.
class EveryStepTest : public testing::Test
{
protected:
    static constexpr double frameTime = 1.0 / 30;
    // At 30 frames a second, 150 make 5 seconds. Not constant, because the test of combined
    // scripts needs more.
    int length = 150; ///< of each run, in frames
    static constexpr int neverSkipped = -1;

    struct Run
    {
        Snapshot end;
        Snapshot loaded;  ///< what another program makes of it
        int duration = 0; ///< until the player could act again, in frames
    };

    engine::LogCapture log;

    /// A new program.
    static std::unique_ptr<engine::Application> Start(const TemporaryFolder& folder)
    {
        auto game = std::make_unique<engine::Application>(
            engine::Options{.gameFolder = "tests/data/steps", .dataFolder = folder.path / "data", .headless = true});
        EXPECT_TRUE(game->Start());
        SaveSystem::SetFileFormatHandler(std::make_shared<FileFormatHandler_Json>());
        for (int frame = 0; frame < 10; ++frame)
            game->RunFrame(frameTime);
        return game;
    }

    /// In a game of its own, one after the other.
    Run Play(const std::vector<std::string>& scripts, int skippedAt = neverSkipped)
    {
        // Declared before the program, so that it is destroyed after it and the files last until
        // the program has shut down.
        const TemporaryFolder folder;
        auto program = Start(folder);
        engine::Application& game = *program;

        Run run;
        const auto find = [](const std::string& name)
        { return engine::scenes.FindObject(name)->GetComponent<ActionList>(); };
        // An empty vector takes the other branch, whose list gets no actions: that is how the
        // untouched game is made.
        if (scripts.size() == 1) find(scripts.front())->Interact();
        else
        {
            auto& list = engine::scenes.CreateObject("All").AddComponent<Cutscene>();
            for (const std::string& script : scripts)
            {
                auto step = ActionRunActionList::CreateNew(find(script));
                step->willWait = true;
                list.actions.push_back(step);
            }
            list.Interact();
        }
        // Runs the full length even when the script is over, so that played and skipped games are
        // compared after the same number of frames.
        for (int frame = 0; frame < length; ++frame)
        {
            if (frame == skippedAt) KickStarter::actionListManager()->EndCutscene();
            // The last blocked frame counts, also after a gap: blocked in frames 0 to 11 gives 12.
            // Still blocked in frame 149 gives 150, which fails the check below.
            if (KickStarter::actionListManager()->IsGameplayBlocked()) run.duration = frame + 1;
            game.RunFrame(frameTime);
        }
        EXPECT_LT(run.duration, length) << "never ends";
        run.end = Snapshot::Take();
        if (skippedAt == neverSkipped)
        {
            // Assigning alone would start the second program while the first still lives. From
            // here on game refers to a destroyed object, so program is used instead.
            program.reset();
            program = Start(folder);
            EXPECT_TRUE(SaveSystem::LoadGame(Snapshot::slot));
            // Frames of no duration let loading finish without moving the loaded game on in time.
            for (int frame = 0; frame < 10; ++frame)
                program->RunFrame(0);
            run.loaded = Snapshot::Take();
        }
        SaveSystem::SetFileFormatHandler(nullptr);
        return run;
    }

    enum class Mishap
    {
        None,
        Hidden,
        Destroyed,
        SwitchedOff
    };

    /// To all that scripts work with, and to what lets it go on.
    static void Happen(Mishap mishap)
    {
        if (mishap == Mishap::SwitchedOff)
        {
            StateHandler& systems = *KickStarter::stateHandler();
            for (const auto set :
                 {&StateHandler::SetCursorSystem, &StateHandler::SetInputSystem, &StateHandler::SetInteractionSystem,
                  &StateHandler::SetDraggableSystem, &StateHandler::SetMenuSystem, &StateHandler::SetMovementSystem,
                  &StateHandler::SetCameraSystem, &StateHandler::SetPlayerSystem})
                (systems.*set)(false);
            return;
        }
        // Gathered first, since destroying objects would change the roots being walked. One object
        // may take another with it, hence the test of each Ref before its use.
        std::vector<engine::Ref<engine::SceneObject>> things;
        for (const auto& object : engine::scenes.GetActive()->GetRoots())
        {
            // Destroying spares the engine and the scripts, hiding spares the engine alone. A
            // script's own object is thus switched off under Hidden but kept under Destroyed.
            const bool isNeeded = object->name == "GameEngine" || object->GetComponent<ActionList>();
            if (!isNeeded || (mishap == Mishap::Hidden && object->name != "GameEngine"))
                things.emplace_back(object.get());
        }
        for (const engine::Ref<engine::SceneObject>& thing : things)
        {
            if (thing && mishap == Mishap::Hidden) thing->SetActive(false);
            if (thing && mishap == Mishap::Destroyed) engine::DestroyNow(thing);
        }
    }

    /// How many frames it takes until the script is over; at most the length.
    int Endure(const std::string& script, Mishap mishap, int moment)
    {
        const TemporaryFolder folder;
        const auto game = Start(folder);
        auto* list = engine::scenes.FindObject(script)->GetComponent<ActionList>();
        // Moment 0 means ahead of the first frame; a later one strikes inside the loop, and -1
        // never does.
        const bool isBefore = moment == 0;
        // Hidden before, the script itself would not begin.
        if (isBefore && mishap != Mishap::Hidden) Happen(mishap);
        list->Interact();
        if (isBefore && mishap == Mishap::Hidden) Happen(mishap);
        int frame = 0;
        // Stops as soon as nothing runs. A result equal to length means that the script didn't end
        // in time.
        for (; frame < length && IsAnythingRunning(); ++frame)
        {
            if (frame == moment && !isBefore) Happen(mishap);
            game->RunFrame(frameTime);
        }
        SaveSystem::SetFileFormatHandler(nullptr);
        return frame;
    }

    static bool IsAnythingRunning()
    {
        // A scene change counts as running too; a missing manager counts as having no lists.
        const ActionListManager* lists = KickStarter::actionListManager();
        return KickStarter::sceneChanger()->IsLoading() || (lists && lists->AreAnyListsRunning());
    }

    /// The names of the scripts for steps of that kind.
    static std::vector<std::string> FindScripts(const engine::Type& step)
    {
        std::vector<std::string> names;
        const std::string stepName(step.GetShortName());
        for (const ActionList* list : engine::scenes.FindAll<ActionList>())
        {
            // The added spaces let a name match whole or up to a space: ActionScene doesn't find
            // ActionSceneSwitchPrevious, but ActionPlayerSwitch finds "ActionPlayerSwitch to
            // another scene".
            if ((list->Owner().name + " ").starts_with(stepName + " ")) names.push_back(list->Owner().name);
        }
        return names;
    }

    /// Those for the steps of one category, or for all.
    static std::vector<std::string> FindScripts(std::optional<ActionCategory> category = {})
    {
        const TemporaryFolder folder;
        // A program just for looking up names. It ends on return, so this is called while no other
        // one runs; the names are copies and outlast it.
        engine::Application game({.gameFolder = "tests/data/steps", .dataFolder = folder.path, .headless = true});
        EXPECT_TRUE(game.Start());
        std::vector<std::string> names;
        for (const engine::Type* type : engine::Type::AllOf(Action::StaticType()))
        {
            if (!type->CanCreate()) continue;
            const std::unique_ptr<engine::Object> step(type->Create());
            if (static_cast<const Action&>(*step).Title() == Action().Title()) continue; // for others to derive from
            if (category && static_cast<const Action&>(*step).Category() != category) continue;

            const std::vector<std::string> scripts = FindScripts(*type);
            // A new kind of step with a title of its own fails here until the scene has a script
            // that begins with its name.
            EXPECT_FALSE(scripts.empty()) << "tests/data/steps has no script for " << type->GetName();
            names.insert(names.end(), scripts.begin(), scripts.end());
        }
        return names;
    }
};

/// Of one category
class EachStepTest : public EveryStepTest, public testing::WithParamInterface<int>
{
protected:
    /// What these change has no recorder.
    const std::set<std::string> leavesUnsaved = {"PlatformLoad",   "PlatformSave",    "SetAchievement",
                                                 "SetMusicVolume", "SetSkeletonSkin", "SetPathDircetion"};

    // Differences that match the pattern anywhere in their line are let pass; the others are
    // gathered, so that one failure shows them together.
    static void ExpectSaved(const Snapshot& played, const Snapshot& before, const Snapshot& loaded)
    {
        // Others are walked around anew, sounds that are over make none, and recorders find what they record.
        static const std::regex passing(
            R"(\.PolygonCollider\.paths|isTrigger|Paths\.nodes|\.AudioSource\.|SoundData|ToSave|fadeType|options\.)");
        std::string lost;
        for (const std::string& line : engine::Split(played.CompareChanges(before, loaded), "\n"))
        {
            if (!line.empty() && !std::regex_search(line, passing)) lost += line + "\n";
        }
        EXPECT_EQ(lost, "") << "after it was loaded";
    }
};

TEST_P(EachStepTest, SkippedOrLoadedTheGameIsAsPlayed)
{
    // The baseline for two questions: what a script changed, and whether those changes came back
    // on loading.
    const Snapshot untouched = Play({}).end;
    for (const std::string& script : FindScripts(static_cast<ActionCategory>(GetParam())))
    {
        SCOPED_TRACE(script);
        const Run played = Play({script});
        const std::string effect = untouched.Compare(played.end);
        EXPECT_NE(effect, "") << "has no effect";
        // Looked up by the whole script name, so a script with words after the step's name would
        // need its own entry.
        if (!leavesUnsaved.contains(script)) ExpectSaved(played.end, untouched, played.loaded);
        if (std::getenv("SHOW_EFFECTS")) std::cout << script << "\n" << effect;
        // The set drops a repeated moment: a duration of 1 halves to 0 and needs one run, while 31
        // gives 0 and 15.
        for (const int moment : std::set{0, played.duration / 2})
        {
            EXPECT_EQ(played.end.Compare(Play({script}, moment).end), "")
                << "skipped after " << moment << " of " << played.duration << " frames";
        }
    }
    // The capture lives as long as the fixture, so this covers the games of all scripts above.
    for (const std::string& line : log.Lines())
        EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
}

TEST_P(EachStepTest, EndsWhateverBecomesOfWhatItWaitsFor)
{
    const char* only = std::getenv("SCRIPT");
    for (const std::string& script : FindScripts(static_cast<ActionCategory>(GetParam())))
    {
        if (only && script != only) continue;
        const int duration = Endure(script, Mishap::None, -1);
        // From 3 frames on, half the duration is at least 1, so the two moments below differ.
        if (duration < 3) continue; // it doesn't wait

        for (const Mishap mishap : {Mishap::Hidden, Mishap::Destroyed, Mishap::SwitchedOff})
        {
            for (const int moment : {0, duration / 2})
            {
                EXPECT_LT(Endure(script, mishap, moment), length) << script << ", mishap " << static_cast<int>(mishap)
                                                                  << " in frame " << moment << " of " << duration;
            }
        }
    }
}

// Range excludes its end, hence the 1 added to include Custom. This relies on Custom being the
// last category and on values without gaps from 0.
INSTANTIATE_TEST_SUITE_P(Category, EachStepTest, testing::Range(0, static_cast<int>(ActionCategory::Custom) + 1),
                         [](const auto& category)
                         { return std::string(engine::NameOf(static_cast<ActionCategory>(category.param))); });

/// Scripts of any steps, one after the other, are skipped at any moment. ROUNDS makes it longer.
TEST_F(EveryStepTest, SkippedTogetherTheyLeaveTheGameAsPlayed)
{
    length = 300;
    std::vector<std::string> all = FindScripts();
    // What they leave behind in the scene depends on the time.
    for (const char* leaving : {"ActionScene", "ActionSceneSwitchPrevious", "ActionPlayerSwitch to another scene"})
        std::erase(all, leaving);
    // Given the seed from a failure's trace, the rounds begin with the one that failed.
    const char* first = std::getenv("FIRST_SEED");
    const unsigned begin = first ? std::atoi(first) : 1;
    for (unsigned seed = begin; seed < begin + Rounds(3); ++seed)
    {
        std::minstd_rand random(seed);
        std::vector<std::string> scripts;
        // Sampling keeps the order of the names in all, so the shuffle is what mixes the order of
        // play.
        std::ranges::sample(all, std::back_inserter(scripts), 4, random);
        std::ranges::shuffle(scripts, random);
        SCOPED_TRACE(std::to_string(seed) + ": " + engine::Join(scripts, ", "));
        const Run played = Play(scripts);
        // From 0 up to and including the duration, when the player can act again: 40 gives 0 to
        // 40. Adding 1 also avoids a division by zero when nothing blocks.
        const int moment = static_cast<int>(random() % (played.duration + 1));
        EXPECT_EQ(played.end.Compare(Play(scripts, moment).end), "")
            << "skipped after " << moment << " of " << played.duration << " frames";
    }
}
