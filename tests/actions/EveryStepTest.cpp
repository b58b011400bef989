#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListManager.h"
#include "tests/support/Snapshot.h"
#include "tests/support/TemporaryFolder.h"
#include <cstdlib>
#include <gtest/gtest.h>
#include <iostream>

using namespace Vel;

/// Runs the scripts of a scene in which each kind of step has one of its name, perhaps with some words after it.
class EveryStepTest : public testing::TestWithParam<int>
{
protected:
    static constexpr double frameTime = 1.0 / 30;
    static constexpr int length = 150; ///< of each run, in frames
    static constexpr int neverSkipped = length;

    struct Run
    {
        Snapshot end;
        int duration = 0; ///< until the player could act again, in frames
    };

    engine::LogCapture log;

    /// In a game of its own. Without a script, nothing happens.
    Run Play(const std::string& script, int skippedAt = neverSkipped)
    {
        const TemporaryFolder folder;
        engine::Application game(
            {.gameFolder = "tests/data/steps", .dataFolder = folder.path / "data", .headless = true});
        EXPECT_TRUE(game.Start());
        for (int frame = 0; frame < 10; ++frame)
            game.RunFrame(frameTime);

        Run run;
        if (!script.empty()) engine::scenes.FindObject(script)->GetComponent<ActionList>()->Interact();
        for (int frame = 0; frame < length; ++frame)
        {
            if (frame == skippedAt) KickStarter::actionListManager()->EndCutscene();
            if (KickStarter::actionListManager()->IsGameplayBlocked()) run.duration = frame + 1;
            game.RunFrame(frameTime);
        }
        EXPECT_LT(run.duration, length) << "never ends";
        run.end = Snapshot::Take();
        return run;
    }

    /// The names of the scripts for steps of that kind.
    static std::vector<std::string> FindScripts(const engine::Type& step)
    {
        std::vector<std::string> names;
        const std::string stepName(step.GetShortName());
        for (const ActionList* list : engine::scenes.FindAll<ActionList>())
        {
            if ((list->Owner().name + " ").starts_with(stepName + " ")) names.push_back(list->Owner().name);
        }
        return names;
    }

    static std::vector<std::string> FindScripts(ActionCategory category)
    {
        const TemporaryFolder folder;
        engine::Application game({.gameFolder = "tests/data/steps", .dataFolder = folder.path, .headless = true});
        EXPECT_TRUE(game.Start());
        std::vector<std::string> names;
        for (const engine::Type* type : engine::Type::AllOf(Action::StaticType()))
        {
            if (!type->CanCreate()) continue;
            const std::unique_ptr<engine::Object> step(type->Create());
            if (static_cast<const Action&>(*step).Title() == Action().Title()) continue; // for others to derive from
            if (static_cast<const Action&>(*step).Category() != category) continue;

            const std::vector<std::string> scripts = FindScripts(*type);
            EXPECT_FALSE(scripts.empty()) << "tests/data/steps has no script for " << type->GetName();
            names.insert(names.end(), scripts.begin(), scripts.end());
        }
        return names;
    }
};

TEST_P(EveryStepTest, SkippedItLeavesTheGameAsPlayed)
{
    const Snapshot untouched = Play("").end;
    for (const std::string& script : FindScripts(static_cast<ActionCategory>(GetParam())))
    {
        SCOPED_TRACE(script);
        const Run played = Play(script);
        const std::string effect = untouched.Compare(played.end);
        EXPECT_NE(effect, "") << "has no effect";
        if (std::getenv("SHOW_EFFECTS")) std::cout << script << "\n" << effect;
        for (const int moment : std::set{0, played.duration / 2})
        {
            EXPECT_EQ(played.end.Compare(Play(script, moment).end), "")
                << "skipped after " << moment << " of " << played.duration << " frames";
        }
    }
    for (const std::string& line : log.Lines())
        EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
}

INSTANTIATE_TEST_SUITE_P(Category, EveryStepTest, testing::Range(0, static_cast<int>(ActionCategory::Custom) + 1),
                         [](const auto& category)
                         { return std::string(engine::NameOf(static_cast<ActionCategory>(category.param))); });
