/*
 * Runs small action lists in a live game kernel and checks the steps by which one list starts,
 * pauses, stops, awaits or asks about another. A test builds its lists from steps that log their
 * name when they begin, starts one with Interact, and lets game time pass with Run or RunFrame.
 * TakeLog hands over the entries and empties the log, so each expectation covers only what
 * happened since the previous call. The times passed to Run are chosen to fall between the starts
 * of steps, so changing a step's length or a trigger time means working out the later checks
 * again.
 */
#include "kernel/StateHandler.h"
#include "kernel/GameState.h"
#include "interaction/input/PlayerInput.h"
#include "speech/Conversation.h"
#include "actions/dialogue/ActionConversation.h"
#include "actions/actionlist/ActionCheckActionList.h"
#include "actions/actionlist/ActionComment.h"
#include "actions/actionlist/ActionParallel.h"
#include "actions/actionlist/ActionPauseActionList.h"
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/actionlist/ActionStopActionList.h"
#include "actions/actionlist/ActionWaitMultiple.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class FlowStepsTest : public ScriptTest
{
protected:
    // Takes each ID from the size before the push, so IDs equal positions: {10, 20} gives ID 0 the
    // value 10 and ID 1 the value 20. The tests rely on this when they map parameters by ID.
    static ActionParameters AddNumbers(const std::vector<int>& values)
    {
        ActionParameters parameters;
        for (int value : values)
        {
            parameters.push_back(std::make_shared<ActionParameter>(static_cast<int>(parameters.size())));
            parameters.back()->parameterType = ParameterType::Integer;
            parameters.back()->intValue = value;
        }
        return parameters;
    }
};

TEST_F(FlowStepsTest, RunsAnotherListBesideItsOwnOrWaitsForIt)
{
    Cutscene& other = AddList({Step("other", 1), Step("other end")}, "Other");
    // Delays the other list by one second. "other" therefore starts at 1 s and "other end" at 2 s,
    // while the calling list, which doesn't wait yet, logs "end" within Interact itself.
    other.triggerTime = 1;
    auto run = ActionRunActionList::CreateNew(&other);
    ActionList& list = AddList({run, Step("end")});

    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"end"}));
    Run(3);
    EXPECT_EQ(TakeLog(), Log({"other", "other end"}));

    // Now the caller is held up too: at 1.5 s only "other" has begun, and by 2.3 s the other list
    // is over, so "end" comes after its last step.
    run->willWait = true;
    list.Interact();
    Run(1.5);
    EXPECT_EQ(TakeLog(), Log({"other"}));
    Run(0.8);
    EXPECT_EQ(TakeLog(), Log({"other end", "end"}));

    // From a later step there is no delay, and it may be over at once.
    run->runFromStart = false;
    // Enters the list at its second step, which is why "other" is missing from the log and 0.1 s
    // is enough in spite of the trigger time.
    run->jumpToActionActual = other.actions[1].get();
    list.Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"other end", "end"}));
}

TEST_F(FlowStepsTest, ThePlayerCanActWhileTheOtherListWaitsForAConversation)
{
    Cutscene& other = AddList({Step("other", 5)}, "Other");
    other.triggerTime = 1;
    auto run = ActionRunActionList::CreateNew(&other);
    run->willWait = true;
    ActionList& list = AddList({run});
    list.Interact();
    // Gets past the one-second delay but stays well inside the five-second step, so the block seen
    // here comes from a list that is still busy.
    Run(1.1);
    EXPECT_TRUE(lists->IsGameplayBlocked());

    // Sets the pending state by hand, so that no real conversation has to be opened. The frame
    // after it lets the waiting run step take notice before the block is checked again.
    lists->SetActionPendingState({lists->GetActiveList(&other), nullptr, &other}, true);
    RunFrame();
    EXPECT_FALSE(lists->IsGameplayBlocked());

    // Killing the outer list has to clear its record of waiting as well, though the list it waited
    // for was not killed.
    list.Kill();
    EXPECT_FALSE(lists->IsNestedAwaiting(lists->GetActiveList(&list)));
}

TEST_F(FlowStepsTest, AnOlderRunStepReplacesItsOwnList)
{
    Cutscene& other = AddList({Step("other")}, "Other");
    // Made without CreateNew, so that runInParallel is left unset, as in data that doesn't mention
    // it. Unset behaves like parallel; only an explicit false ends the calling list, and then
    // "end" is never reached.
    auto run = std::make_shared<ActionRunActionList>();
    run->actionList = &other;
    ActionList& list = AddList({run, Step("end")});
    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"other", "end"})) << "what says nothing is no older data";

    run->runInParallel = false;
    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"other"}));
}

TEST_F(FlowStepsTest, AnAssetNeverRunsItselfAlsoWhenSkipped)
{
    auto run = std::make_shared<ActionRunActionList>();
    ActionListAsset& asset = AddAsset({run, Step("end", 1)});
    run->listSource = ListSource::AssetFile;
    // Can be set only now, because the asset is created from a list that already contains this
    // step. The reference back to itself must not start the asset again, neither in a normal run
    // nor in a skipped one.
    run->invActionList = &asset;
    run->runInParallel = true;

    asset.Interact();
    EXPECT_EQ(TakeLog(), Log({"end"}));
    // The one-second step is still in progress here, so there is something left to skip.
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"skip end"}));
}

TEST_F(FlowStepsTest, SendsValuesToTheOtherList)
{
    // The step lasts a second so that the runtime instance still exists when its parameters are
    // read after Interact.
    ActionListAsset& asset = AddAsset({Step("a", 1)});
    asset.useParameters = true;
    asset.parameters = AddNumbers({1, 2});

    auto run = ActionRunActionList::CreateNew(&asset);
    run->runMode = ActionRunActionList::RunMode::SetParametersAndRun;
    run->localParameters = AddNumbers({10, 20});
    // One entry for each parameter of the asset: -1 takes the value from localParameters, here 10,
    // and any other number is the ID of a parameter of the calling list, here ID 0 with 99. The 20
    // is therefore not used.
    run->parameterIDs = {-1, 0};
    ActionList& list = AddList({run});
    list.useParameters = true;
    list.parameters = AddNumbers({99});

    list.Interact();
    ASSERT_EQ(asset.GetRuntimeInstances().size(), 1u);
    EXPECT_EQ(asset.GetRuntimeInstances()[0]->GetParameterData(), "10{PARAM_SEP}99");

    lists->KillAllLists();
    TakeLog();
    // In this mode nothing runs, and the values land in the asset's own parameters: the second one
    // follows the caller's parameter 0, which has just become 5.
    run->runMode = ActionRunActionList::RunMode::SetParametersOnly;
    list.parameters[0]->intValue = 5;
    list.Interact();
    EXPECT_TRUE(TakeLog().empty());
    EXPECT_EQ(asset.GetParameter(1)->intValue, 5);
}

TEST_F(FlowStepsTest, StopsAndPausesOtherListsButNeverPausesItsOwn)
{
    Cutscene& other = AddList({Step("a", 1), Step("b")}, "Other");
    ActionListAsset& asset = AddAsset({Step("c", 2), Step("d")});
    auto pauseSelf = std::make_shared<ActionPauseActionList>();
    // Resuming the first list carries on with "b". Resuming the asset with true repeats the step
    // it was paused in, so "c" is logged twice, and the stop that follows keeps "d" from being
    // reached.
    ActionList& list = AddList(
        {ActionPauseActionList::CreateNew_Pause(&other, true), ActionPauseActionList::CreateNew_Pause(&asset, true),
         Step("paused"), ActionPauseActionList::CreateNew_Resume(&other),
         ActionPauseActionList::CreateNew_Resume(&asset, true), ActionStopActionList::CreateNew(&asset), pauseSelf});
    // Set after AddList because the list doesn't exist before its steps do. The step comes last,
    // and its only effect is the message in the log.
    pauseSelf->actionList = &list;

    other.Interact();
    asset.Interact();
    list.Interact();
    engine::LogCapture log;
    Run(3);
    EXPECT_EQ(TakeLog(), Log({"a", "c", "paused", "b", "c"}));
    EXPECT_TRUE(log.Contains("An ActionList cannot Pause itself - it must be performed indirectly."));
}

TEST_F(FlowStepsTest, BringsBranchesTogether)
{
    auto wait = std::make_shared<ActionWaitMultiple>();
    auto left = Step("left", 1);
    // Leads past "right" to the waiting step. Going on to the next step would start "right" a
    // second time from this branch.
    left->SetOutput(ActionEnd(wait.get()));
    // The parallel step branches to indexes 1 and 2. "left" arrives after 1 s and is held, "right"
    // after 2 s, so "end" is missing at 1.5 s and there at 2.5 s. The second round shows that the
    // count of arrivals starts afresh.
    ActionList& list =
        AddList({ActionParallel::CreateNew({ActionEnd(1), ActionEnd(2)}), left, Step("right", 2), wait, Step("end")});
    for (int round = 0; round < 2; ++round)
    {
        list.Interact();
        Run(1.5);
        EXPECT_EQ(TakeLog(), Log({"left", "right"}));
        Run(1);
        EXPECT_EQ(TakeLog(), Log({"end"}));
    }
}

TEST_F(FlowStepsTest, WaitsForAnotherListByAskingWhetherItRuns)
{
    Cutscene& other = AddList({Step("other", 1)}, "Other");
    auto check = ActionCheckActionList::CreateNew_CheckOther(&other);
    // While the other list runs, the check leads back to itself and asks again; once it is over,
    // ActionEnd(false) simply goes on to the next step. The other list lasts 1 s, so the answer
    // changes between 0.9 s and 1.2 s.
    check->SetOutputs(ActionEnd(check.get()), ActionEnd(false));
    other.Interact();
    AddList({check, Step("end")}).Interact();
    Run(0.9);
    EXPECT_EQ(TakeLog(), Log({"other"}));
    Run(0.3);
    EXPECT_EQ(TakeLog(), Log({"end"}));

    auto isSkipped = ActionCheckActionList::CreateNew_CheckSelfIsSkipping();
    // ActionEnd(true) stops the list when it isn't being skipped, so the step at index 1 can be
    // reached only by Skip.
    isSkipped->SetOutputs(ActionEnd(1), ActionEnd(true));
    ActionList& list = AddList({isSkipped, Step("skipping")});
    list.Interact();
    EXPECT_TRUE(TakeLog().empty());
    list.Skip();
    EXPECT_EQ(TakeLog(), Log({"skip skipping"}));
}

TEST_F(FlowStepsTest, WritesComments)
{
    engine::LogCapture log;
    auto silent = ActionComment::CreateNew("Silent");
    silent->velLogType = ActionComment::VelLogType::No;
    AddList({ActionComment::CreateNew("Hello"), ActionComment::CreateNew("Careful", true), silent}).Interact();
    EXPECT_TRUE(log.Contains("Hello"));
    EXPECT_TRUE(log.Contains("Warning: Careful"));
    EXPECT_FALSE(log.Contains("Silent"));
}

TEST_F(FlowStepsTest, BranchesThatArrivedBeforeAPauseAreStillThereAfterIt)
{
    for (const bool rerunsSteps : {false, true})
    {
        const auto parallel = ActionParallel::CreateNew({ActionEnd(1), ActionEnd(2)});
        const auto first = Step("first"), second = Step("second", 1);
        // Index 3 is the waiting step. "first" takes no time, so its branch has already arrived
        // when the list is paused, while "second" still has its second to run.
        first->SetOutput(ActionEnd(3));
        auto& after = Add<Conversation>("After");
        after.options.push_back(std::make_shared<ButtonDialog>(1, "Yes", true));
        ActionList& list = AddList({parallel, first, second, std::make_shared<ActionWaitMultiple>(), Step("both")});
        list.conversation = &after;
        list.Interact();
        list.Pause();
        Run(2);
        EXPECT_EQ(TakeLog(), Log({"first", "second"}));
        EXPECT_FALSE(lists->IsListRunning(&list));
        EXPECT_FALSE(after.IsActive(false)) << "opens only when the list is over";

        // Resuming must not forget the arrival of "first", or "both" would never come. With
        // rerunsSteps only the step that was in progress is repeated: "second" is logged again,
        // "first" is not.
        lists->Resume(&list, rerunsSteps);
        Run(2);
        EXPECT_EQ(TakeLog(), rerunsSteps ? Log({"second", "both"}) : Log({"both"}));
        EXPECT_TRUE(after.IsActive(false));
        // Closes the conversation so that the next round doesn't begin with one open.
        KickStarter::playerInput()->EndConversation();
    }
}

/// A list that waits for another waits also for the conversation that the other one opens, after which that goes on.
TEST_F(FlowStepsTest, WaitsForAListOverItsConversation)
{
    // 0 is a list in the scene, 1 an asset, and 2 an asset that may run several times at once.
    for (const int kind : {0, 1, 2})
    {
        SCOPED_TRACE(kind);
        auto& talk = Add<Conversation>("Talk");
        talk.options.push_back(std::make_shared<ButtonDialog>(1, "Yes", true));
        const auto ask = ActionConversation::CreateNew(&talk);
        // Makes the inner list go on to "after" when an option has been chosen. The outer list may
        // take neither the opening of the conversation nor its end for the end of the inner list.
        ask->willWait = true;
        const Steps steps{Step("before"), ask, Step("after", 0.5f)};
        ActionListAsset& asset = AddAsset(steps, "Asset" + std::to_string(kind));
        asset.canRunMultipleInstances = kind == 2;
        const auto run =
            kind == 0 ? ActionRunActionList::CreateNew(&AddList(steps)) : ActionRunActionList::CreateNew(&asset);
        run->willWait = true;
        AddList({run, Step("end")}).Interact();
        Run(1);
        EXPECT_EQ(TakeLog(), Log({"before"}));
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);

        talk.RunOption(0, false);
        Run(0.6);
        EXPECT_EQ(TakeLog(), Log({"after"}));
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Cutscene);
        Run(1);
        EXPECT_EQ(TakeLog(), Log({"end"}));
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);
    }
}
