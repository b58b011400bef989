/*
 * Checks that skipping a script gives the same result as playing it, and that scripts which would
 * run for ever are stopped. SkippingTest builds random lists and assets from a seed, plays them to
 * their end, then builds the same ones again and skips them after different numbers of frames. The
 * numbers array is the result that is compared; Mix changes it, and OddCheck reads it to choose a
 * way. EndlessScriptTest builds its loops by hand and looks for the message in the captured log.
 */
#include "kernel/SceneChanger.h"
#include "actions/scene/ActionScene.h"
#include "actions/actionlist/ActionCheckActionList.h"
#include "actions/actionlist/ActionParallel.h"
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/actionlist/ActionStopActionList.h"
#include "actions/engine/ActionPause.h"
#include "scripting/ScriptRunner.h"
#include "tests/scripting/ScriptTest.h"
#include <cstdlib>
#include <random>

using namespace Vel;

namespace
{

std::array<unsigned, 4> numbers;
int changes; ///< since the script was made

/// Changes a number in such a way that the order of all changes can be told from it.
struct Mix : Action
{
    int number;
    unsigned by;

    Mix(int number, unsigned by) : number(number), by(by) {}
    float Run() override
    {
        // From 0, adding 2 and then 3 gives 2 and then 65, while 3 and then 2 gives 3 and then 95.
        // Unsigned numbers wrap round on overflow, so long scripts stay well defined.
        numbers[number] = numbers[number] * 31 + by;
        ++changes;
        return 0;
    }
};

/// True a few times, and then false once.
struct Loop : ActionCheck
{
    // Held by pointer, so that a copy of the check would go on with the same count, and a test can
    // read it. With most = 2 the answers are true, true, false, after which the count is 0 and it
    // begins again.
    std::shared_ptr<int> rounds = std::make_shared<int>(0);
    int most;

    explicit Loop(int most) : most(most) {}
    bool CheckCondition() override
    {
        if (++*rounds <= most) return true;
        *rounds = 0;
        return false;
    }
};

struct OddCheck : ActionCheck
{
    int number;

    explicit OddCheck(int number) : number(number) {}
    bool CheckCondition() override
    {
        // Counts although no number is changed, so that loops made of such checks also come nearer
        // to the limit in Play.
        ++changes;
        return numbers[number] % 2 == 1;
    }
};

} // namespace

/// Several lists and assets that change numbers, wait, loop, part, and start and stop each other.
class SkippingTest : public ScriptTest
{
protected:
    std::minstd_rand random;
    std::vector<Cutscene*> scripts;
    std::vector<ActionListAsset*> shared;

    // A number from 0 to count - 1. The count must be above zero, since it is the divisor.
    int Pick(int count) { return static_cast<int>(random() / 7 % static_cast<unsigned>(count)); }

    // A list and an asset are drawn before the kind of step is chosen, whether it uses them or
    // not, so neither scripts nor shared may be empty here. Of the 15 numbers that choose the
    // kind, 3 give pauses and 5 give plain changes of a number. For index 2 of 5 steps, ahead
    // leads to 3, 4 or 5, and 5 is one past the last step.
    std::shared_ptr<Action> MakeStep(int index, int count)
    {
        // Where else it may lead to: most often ahead, so that most scripts end.
        const auto ahead = [&] { return ActionEnd(index + 1 + Pick(count - index)); };
        Cutscene* list = scripts[Pick(static_cast<int>(scripts.size()))];
        ActionListAsset* asset = shared[Pick(static_cast<int>(shared.size()))];
        switch (Pick(15))
        {
        case 0:
        case 1:
        case 2: return ActionPause::CreateNew(Pick(5) == 0 ? -1.0f : static_cast<float>(Pick(100)) / 70);
        case 3:
        {
            auto loop = std::make_shared<Loop>(1 + Pick(4));
            // Leads back to some step from the first to this one. That alone makes no endless
            // loop, because Loop answers false after four rounds at most.
            loop->SetOutputs(ActionEnd(Pick(index + 1)), ActionEnd(false));
            return loop;
        }
        case 4:
        {
            auto check = std::make_shared<OddCheck>(Pick(4));
            check->SetOutputs(ahead(), ActionEnd(false));
            return check;
        }
        case 5: return ActionParallel::CreateNew({ahead(), ActionEnd(false), ahead()});
        case 6:
        {
            auto run = Pick(2) ? ActionRunActionList::CreateNew(list) : ActionRunActionList::CreateNew(asset);
            run->willWait = Pick(2);
            return run;
        }
        case 7: return Pick(2) ? ActionStopActionList::CreateNew(list) : ActionStopActionList::CreateNew(asset);
        case 8:
        {
            auto step = std::make_shared<Mix>(0, 99);
            step->SetOutput(Pick(2) ? ActionEnd(list) : ActionEnd(asset));
            return step;
        }
        case 9:
        {
            auto check = ActionCheckActionList::CreateNew_CheckOther(list);
            check->SetOutputs(ActionEnd(index), ActionEnd(false));
            return check;
        }
        default: return std::make_shared<Mix>(Pick(4), random());
        }
    }

    void MakeScripts(unsigned seed)
    {
        // What is random in the scripts comes from this one generator, so the same seed gives the
        // same scripts again. The comparison rests on that.
        random.seed(seed);
        numbers = {};
        changes = 0;
        scripts.clear();
        shared.clear();
        // The lists and assets are made empty first and filled afterwards, because their steps
        // point to them and may lead to one that comes later.
        for (int index = 0; index < 4; ++index)
        {
            scripts.push_back(&AddList({}, "List " + std::to_string(index)));
            if (Pick(4) == 0) scripts.back()->triggerTime = 0.4f;
        }
        for (int index = 0; index < 2; ++index)
        {
            shared.push_back(&AddAsset({}, "Asset " + std::to_string(index)));
            shared.back()->canRunMultipleInstances = index == 1;
        }
        const auto fill = [&](auto& script)
        {
            const int count = 3 + Pick(6);
            for (int index = 0; index < count; ++index)
                script.actions.push_back(MakeStep(index, count));
        };
        for (Cutscene* script : scripts)
            fill(*script);
        for (ActionListAsset* asset : shared)
            fill(*asset);
    }

    bool IsAnythingToCome() const
    {
        return lists->IsGameplayBlocked() ||
               std::ranges::any_of(scripts, [](const Cutscene* script) { return script->IsWaitingToStart(); });
    }

    /// Returns the frames that it takes; none when it doesn't end.
    int Play(int mostFrames)
    {
        int frames = 0;
        while (IsAnythingToCome())
        {
            // Zero stands for a script that was given up: too many frames, more than 5000 changes,
            // or more than 30 asset lists active at once. A script with nothing to come gives zero
            // as well, and the test passes over both.
            if (++frames > mostFrames || changes > 5000 || assets->ActiveLists().size() > 30) return 0;
            RunFrame();
        }
        return frames;
    }

    // The pointers in scripts stay as they are, so nothing may use them, IsAnythingToCome
    // included, until MakeScripts has filled the vector anew.
    void Remove()
    {
        lists->KillAllLists();
        for (Cutscene* script : scripts)
        {
            script->ResetList();
            engine::Destroy(&script->Owner());
        }
        RunFrame();
    }
};

TEST_F(SkippingTest, ASkippedCutsceneEndsAsPlayingItWould)
{
    const char* wanted = std::getenv("SKIPPED_SCRIPTS"); // for a longer run
    const int count = wanted ? std::atoi(wanted) : 150;
    int compared = 0;
    engine::LogCapture log;
    for (unsigned seed = 1; seed <= static_cast<unsigned>(count); ++seed)
    {
        MakeScripts(seed);
        scripts[0]->Interact();
        const int length = Play(1200);
        // Copied now, because MakeScripts sets the numbers back to zero before each skipped run.
        const auto played = numbers;
        Remove();
        const bool isEndless = length == 0 || log.Contains("would never end");
        log.Clear();
        if (isEndless) continue;

        // The moments are worked out once, before the generator is seeded again inside the loop.
        // With a length of 40 they are 0, 1, 10, 20, 39 and one from 0 to 39. The length is above
        // zero here, so the remainder is defined.
        for (int moment : {0, 1, length / 4, length / 2, length - 1, static_cast<int>(random() % length)})
        {
            MakeScripts(seed);
            scripts[0]->Interact();
            for (int frame = 0; frame < moment; ++frame)
                RunFrame();
            lists->EndCutscene();
            Play(1200);
            EXPECT_FALSE(IsAnythingToCome()) << "script " << seed << " skipped after " << moment << " of " << length;
            EXPECT_EQ(numbers, played) << "script " << seed << " skipped after " << moment << " of " << length;
            Remove();
            ++compared;
        }
        if (HasFailure()) break;
    }
    // Each seed that gets this far adds six comparisons, so of 150 seeds at least 26 must have
    // ended. Otherwise the test could pass with next to nothing compared.
    EXPECT_GT(compared, count);
}

// --- Scripts that never wait ---

class EndlessScriptTest : public ScriptTest
{
protected:
    engine::LogCapture log;

    /// A step that goes over to the list, or to the asset.
    template <class List>
    static std::shared_ptr<Action> GoTo(List& list)
    {
        auto step = std::make_shared<Action>();
        step->SetOutput(ActionEnd(&list));
        return step;
    }
};

TEST_F(EndlessScriptTest, IsStoppedAndNamed)
{
    auto back = std::make_shared<Action>();
    back->SetOutput(ActionEnd(0));
    // Step 1 leads back to step 0 and neither waits, so the message has to be there as soon as
    // Interact returns.
    Cutscene& loop = AddList({std::make_shared<Action>(), back}, "Loop");
    loop.Interact();
    EXPECT_TRUE(log.Contains("ActionList 'Loop' would never end"));
    EXPECT_FALSE(lists->IsGameplayBlocked());

    // The same step can serve in both lists, as it names its goal by number. Here the pause gives
    // each round a second, so the loop is still going after 2.5 seconds, and it is the skip that
    // finds it endless.
    Cutscene& waiting = AddList({ActionPause::CreateNew(1), back}, "Waiting");
    waiting.Interact();
    Run(2.5);
    lists->EndCutscene();
    EXPECT_TRUE(log.Contains("Looping ActionList 'Waiting' detected while skipping"));
    EXPECT_FALSE(lists->IsGameplayBlocked());
}

TEST_F(EndlessScriptTest, ListsThatRunEachOtherNeedNoStack)
{
    Cutscene& ping = AddList({}, "Ping");
    Cutscene& pong = AddList({GoTo(ping)}, "Pong");
    // Ping has to exist before Pong can point to it, so it gets its own step last. The same holds
    // for Runner and Other.
    ping.actions = {GoTo(pong)};
    ActionListAsset& asset = AddAsset({});
    asset.actions = {GoTo(asset)};
    ActionListAsset& many = AddAsset({}, "Many");
    many.canRunMultipleInstances = true;
    many.actions = {ActionParallel::CreateNew({ActionEnd(&many), ActionEnd(&many)})};
    Cutscene& runner = AddList({}, "Runner");
    Cutscene& other = AddList({ActionRunActionList::CreateNew(&runner), std::make_shared<Action>()}, "Other");
    runner.actions = {ActionRunActionList::CreateNew(&other), std::make_shared<Action>()};

    const std::vector<std::function<void()>> starts = {[&] { ping.Interact(); }, [&] { asset.Interact(); },
                                                       [&] { many.Interact(); }, [&] { runner.Interact(); }};
    for (const auto& start : starts)
    {
        log.Clear();
        start();
        EXPECT_TRUE(log.Contains("would never end"));
        RunFrame();
        RunFrame();
        EXPECT_FALSE(lists->IsGameplayBlocked());
    }
}

TEST_F(EndlessScriptTest, AnAssetThatMultipliesIsStopped)
{
    ActionListAsset& asset = AddAsset({}, "Rabbits");
    asset.canRunMultipleInstances = true;
    // Each run waits and then leads to the asset twice, so 1 run would become 2, 4, 8 and so on.
    asset.actions = {ActionPause::CreateNew(-1), ActionParallel::CreateNew({ActionEnd(&asset), ActionEnd(&asset)})};
    asset.Interact();
    Run(1);
    EXPECT_TRUE(log.Contains("ActionList asset 'Rabbits' would never end"));
    EXPECT_FALSE(assets->IsListRunning(&asset));
}

TEST_F(EndlessScriptTest, AnAssetMayRunItselfAsOftenAsItNeeds)
{
    auto loop = std::make_shared<Loop>(300);
    ActionListAsset& asset = AddAsset({ActionPause::CreateNew(0.01f), loop});
    loop->SetOutputs(ActionEnd(&asset), ActionEnd(true));

    asset.Interact();
    Run(0.1);
    // 300 rounds of 0.01 seconds take at least 3 seconds, so after 0.1 seconds most of them are
    // left to the skip. A count above zero would show that it was cut off on the way.
    lists->EndCutscene();
    EXPECT_EQ(*loop->rounds, 0) << "it ends by itself";
    EXPECT_FALSE(lists->IsGameplayBlocked());
    EXPECT_FALSE(log.Contains("Looping"));
}

TEST_F(ScriptTest, ASkippedCutsceneThatLeadsToAnotherSceneIsOverThere)
{
    AddList({Step("a", 1), ActionScene::CreateNew_Switch("Second"), Step("b", 1)}).Interact();
    KickStarter::actionListManager()->EndCutscene();
    // No frame has run since the skip, so the other scene isn't open yet. Once it is, the mark
    // must be gone.
    EXPECT_TRUE(scriptRunner.HasSkipped());
    Run(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
    EXPECT_FALSE(scriptRunner.HasSkipped());
}
