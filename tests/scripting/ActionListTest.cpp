#include "actions/actionlist/ActionRunActionList.h"
#include "actions/engine/ActionPause.h"
#include "tests/scripting/ScriptTest.h"
#include <limits>

using namespace Vel;

class ActionListTest : public ScriptTest
{
};

TEST_F(ActionListTest, StepsThatDoNotWaitAreDoneInTheCallThatStartsThem)
{
    auto disabled = Step("disabled");
    disabled->isEnabled = false;
    ActionList& list = AddList({Step("a"), disabled, Step("b")});

    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"a", "b"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
}

TEST_F(ActionListTest, WaitsAsLongAsEachStepWants)
{
    ActionList& list = AddList({Step("frame", -1), Step("second", 1), Step("end")});
    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"frame"}));
    RunFrame();
    EXPECT_EQ(TakeLog(), Log({"second"}));
    Run(0.9);
    EXPECT_TRUE(TakeLog().empty());

    // Neither frames nor seconds count while the game is paused.
    engine::clock.timeScale = 0;
    Run(5);
    EXPECT_TRUE(TakeLog().empty());

    engine::clock.timeScale = 1;
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"end"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
}

TEST_F(ActionListTest, AResultOfZeroFinishesAStepAndSoDoesRunningOff)
{
    struct Stubborn : TestStep
    {
        using TestStep::TestStep;
        float Run() override
        {
            log.push_back(name);
            isRunning = wait == 0;
            return wait;
        }
    };
    ActionList& list = AddList({std::make_shared<Stubborn>("zero", 0.f), std::make_shared<Stubborn>("two", 2.f)});

    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"zero", "two"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
}

TEST_F(ActionListTest, TheStartDelayCountsForTheFirstStepOnly)
{
    ActionList& list = AddList({Step("a"), Step("b")});
    list.triggerTime = 2;

    list.RunFromIndex(1);
    EXPECT_EQ(TakeLog(), Log({"b"}));

    list.Interact();
    EXPECT_TRUE(list.IsWaitingToStart());
    Run(1.9);
    EXPECT_TRUE(TakeLog().empty());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"a", "b"}));
}

TEST_F(ActionListTest, JumpsToAStepByReferenceOrIndex)
{
    auto last = Step("last");
    auto first = Step("first");
    first->SetOutput(ActionEnd(last.get()));
    auto second = Step("second");
    second->SetOutput(ActionEnd(4));
    last->SetOutput(ActionEnd(1));

    AddList({first, second, Step("never"), last, Step("end")}).Interact();
    EXPECT_EQ(TakeLog(), Log({"first", "last", "second", "end"}));
}

TEST_F(ActionListTest, AStepThatLeadsToItselfLooksAgainAfterAMoment)
{
    auto check = std::make_shared<TestCheck>();
    check->SetOutputs(ActionEnd(false), ActionEnd(check.get()));
    ActionList& list = AddList({check, Step("end")});

    list.Interact();
    Run(1);
    EXPECT_TRUE(TakeLog().empty());
    check->answer = true;
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"end"}));
}

TEST_F(ActionListTest, LoopsAsOftenAsItLikesWithinOneFrame)
{
    int rounds = 0;
    auto check = std::make_shared<TestCheck>();
    auto count = StepThat("", [&] { check->answer = ++rounds == 20000; });
    check->SetOutputs(ActionEnd(false), ActionEnd(0));

    AddList({count, check, Step("end")}).Interact();
    EXPECT_EQ(rounds, 20000);
    EXPECT_EQ(TestStep::log.back(), "end");
}

TEST_F(ActionListTest, EndsWithTheLastOfItsBranches)
{
    auto split = Step("split");
    split->isParallel = true;
    split->endings = {ActionEnd(true), ActionEnd(1), ActionEnd(2)};
    auto quick = Step("quick", 1);
    quick->SetOutput(ActionEnd(true));
    ActionList& list = AddList({split, quick, Step("slow", 2), Step("end")});

    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"split", "quick", "slow"}));
    Run(1.5);
    EXPECT_TRUE(lists->IsListRunning(&list));
    Run(0.6);
    EXPECT_EQ(TakeLog(), Log({"end"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
}

TEST_F(ActionListTest, AStepCanEndItsOwnListOrStartItAnew)
{
    ActionList* list = nullptr;
    int starts = 0;
    auto restart = StepThat("restart",
                            [&]
                            {
                                if (++starts < 3) list->Interact();
                            });
    list = &AddList({restart, Step("wait", 1), Step("end")});
    list->Interact();
    EXPECT_EQ(TakeLog(), Log({"restart", "restart", "restart", "wait"}));
    Run(3);
    EXPECT_EQ(TakeLog(), Log({"end"})); // once, for only the last run goes on

    list = &AddList({StepThat("kill", [&] { list->Kill(); }), Step("never")});
    list->Interact();
    EXPECT_EQ(TakeLog(), Log({"kill"}));
    EXPECT_FALSE(lists->IsListRunning(list));
}

TEST_F(ActionListTest, AStepMayDestroyItsOwnList)
{
    ActionList* list = nullptr;
    list = &AddList({StepThat("destroy", [&] { engine::DestroyNow(&list->Owner()); }), Step("never")});
    list->Interact();
    RunFrame();
    EXPECT_EQ(TakeLog(), Log({"destroy"}));
}

TEST_F(ActionListTest, AnOutputCanStartAnotherListOrThisOneAgain)
{
    Cutscene& other = AddList({Step("other", 1)}, "Other");
    auto toOther = Step("a");
    toOther->SetOutput(ActionEnd(&other));
    ActionList& list = AddList({toOther, Step("never")});
    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"a", "other"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
    EXPECT_TRUE(lists->IsListRunning(&other));

    auto toSelf = Step("self", -1);
    Cutscene& loop = AddList({toSelf}, "Loop");
    loop.triggerTime = 1;
    toSelf->SetOutput(ActionEnd(&loop));
    loop.Interact();
    Run(1.1);
    EXPECT_EQ(TakeLog(), Log({"self"}));
    Run(1.1);
    EXPECT_EQ(TakeLog(), Log({"self"}));
}

TEST_F(ActionListTest, OlderOutputsStillLeadOn)
{
    auto check = std::make_shared<TestCheck>();
    check->resultActionFail = ResultAction::Skip;
    check->skipActionFail = 2;
    AddList({check, Step("pass"), Step("fail")}).Interact();
    EXPECT_EQ(TakeLog(), Log({"fail"}));
    ASSERT_EQ(check->endings.size(), 2u);
    check->Upgrade();
    EXPECT_EQ(check->endings.size(), 2u);
}

TEST_F(ActionListTest, ADisabledObjectRunsNothing)
{
    ActionList& list = AddList({Step("a")}, "Hidden");
    list.Owner().SetActive(false);

    engine::LogCapture log;
    list.Interact();
    list.Skip();
    EXPECT_TRUE(TakeLog().empty());
    EXPECT_TRUE(log.Contains("Hidden"));
}

// --- Skipping ---

TEST_F(ActionListTest, SkippingBringsTheEndAtOnce)
{
    struct Patient : TestStep
    {
        using TestStep::TestStep;
        bool RunNormallyWhenSkip() const override { return true; }
    };
    ActionList& list = AddList({Step("a", 5), std::make_shared<Patient>("patient", 1.f), Step("b", 5)});
    list.Skip();
    EXPECT_EQ(TakeLog(), Log({"skip a", "patient"}));
    Run(1.1);
    EXPECT_EQ(TakeLog(), Log({"skip b"}));
    EXPECT_FALSE(lists->IsListRunning(&list));

    // Also of what it leads to.
    ActionList& next = AddList({Step("next", 5)}, "Next");
    AddList({Step("c"), ActionRunActionList::CreateNew(&next), Step("d")}, "First").Skip();
    EXPECT_EQ(TakeLog(), Log({"skip c", "skip next", "skip d"}));
    EXPECT_FALSE(lists->IsListRunning(&next));
}

TEST_F(ActionListTest, ASkipLeavesWhatIsStillToBegin)
{
    Cutscene& later = AddList({Step("later")}, "Later");
    later.triggerTime = 1;
    later.Interact();
    Cutscene& now = AddList({Step("now", 5)}, "Now");
    now.Interact();
    Run(0.1);
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"now", "skip now"}));
    Run(1);
    EXPECT_EQ(TakeLog(), Log({"later"}));

    // Unless it is a part of what is skipped.
    const auto wait = ActionRunActionList::CreateNew(&later);
    wait->willWait = true;
    AddList({wait, Step("after")}, "Caller").Interact();
    Run(0.1);
    lists->EndCutscene();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"skip later", "skip after"}));
}

TEST_F(ActionListTest, AStepMayOpenASceneWhileAnotherListWaitsForIt)
{
    const auto wait = ActionRunActionList::CreateNew(&AddList({StepThat("go", [this] { OpenScene("Second"); })}));
    wait->willWait = true;
    AddList({wait, Step("never")}, "Caller").Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"go"}));
    EXPECT_FALSE(KickStarter::actionListManager()->IsGameplayBlocked());
}

TEST_F(ActionListTest, AWaitThatIsNoNumberIsOver)
{
    AddList({ActionPause::CreateNew(std::numeric_limits<float>::quiet_NaN()), Step("on")}).Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"on"}));
}

TEST_F(ActionListTest, ASkippedCutsceneTakesTheOutputsThatThePlayerSaw)
{
    auto check = std::make_shared<TestCheck>();
    check->endings = {ActionEnd(2), ActionEnd(false)};
    ActionList& list = AddList({check, Step("no", 10), Step("yes")});

    list.Interact();
    EXPECT_EQ(TakeLog(), Log({"no"}));
    check->answer = true;
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"skip no", "skip yes"}));

    list.Skip(); // a new run asks anew
    EXPECT_EQ(TakeLog(), Log({"skip yes"}));
}

TEST_F(ActionListTest, ASkippedSplitFollowsEveryOutput)
{
    auto split = Step("split");
    split->isParallel = true;
    split->endings = {ActionEnd(1), ActionEnd(2)};
    auto left = Step("left", 1);
    left->SetOutput(ActionEnd(true));
    AddList({split, left, Step("right", 1)}).Skip();
    EXPECT_EQ(TakeLog(), Log({"skip split", "skip left", "skip right"}));
}

// --- Pausing ---

TEST_F(ActionListTest, APausedListGoesOnWhereItsStepsEnded)
{
    auto split = Step("split");
    split->isParallel = true;
    split->endings = {ActionEnd(1), ActionEnd(3)};
    auto left = Step("left", 2);
    auto leftEnd = Step("left end");
    leftEnd->SetOutput(ActionEnd(true));
    ActionList& list = AddList({split, left, leftEnd, Step("right", 1), Step("right end")});

    list.Interact();
    list.Pause();
    Run(5);
    EXPECT_EQ(TakeLog(), Log({"split", "left", "right"}));
    EXPECT_FALSE(lists->IsListRunning(&list));
    EXPECT_EQ(lists->GetActiveList(&list)->resumeIndices, std::vector<int>({3, 1}));

    lists->Resume(&list, false);
    EXPECT_EQ(TakeLog(), Log({"right end", "left end"}));
    Run(0.1);
    EXPECT_FALSE(lists->IsListRunning(&list));

    lists->Resume(&list, false); // nothing to go on from
    EXPECT_EQ(TakeLog(), Log({"split", "left", "right"}));
}

// --- Data ---

TEST_F(ActionListTest, IsReadFromDataWithItsCrossReferences)
{
    WriteFile("assets/Talk.json", R"({"type": "ActionListAsset", "useParameters": true,
        "parameters": [{"type": "ActionParameter", "ID": 1, "label": "Times", "parameterType": "Integer", "intValue": 3}],
        "actions": [
            {"type": "TestStep", "name": "a", "endings": [{"resultAction": "Skip", "skipActionActual": "last"}]},
            {"type": "TestStep", "name": "never"},
            null,
            {"type": "TestStep", "$id": "last", "name": "last"}]})");
    WriteScene("Empty", R"({"name": "Talk", "components": [
        {"type": "Cutscene", "source": "AssetFile", "assetFile": "Talk"}]})");
    StartAgain();

    auto* list = engine::scenes.FindFirst<Cutscene>();
    ASSERT_TRUE(list);
    list->Interact();
    EXPECT_EQ(TakeLog(), Log({"a", "last"}));

    // The list shares its parameters with the asset.
    list->GetParameter("Times")->intValue = 5;
    EXPECT_EQ(list->assetFile->GetParameter(1)->intValue, 5);
}

TEST_F(ActionListTest, WhatHasBegunGoesOnWhenItsObjectIsHidden)
{
    engine::SceneObject& folder = AddObject("Close-up");
    ActionList& list = AddList({StepThat("hide", [&] { folder.SetActive(false); }), Step("wait", 1),
                                StepThat("show", [&] { folder.SetActive(true); }), Step("more", -1), Step("end")});
    list.Owner().SetParent(&folder);
    list.Interact();
    EXPECT_TRUE(lists->IsGameplayBlocked());
    Run(1.2);
    EXPECT_EQ(TakeLog(), Log({"hide", "wait", "show", "more", "end"}));
    EXPECT_TRUE(folder.IsActive());
    EXPECT_FALSE(lists->IsGameplayBlocked());

    // The player skips it, or somebody stops it, while it is hidden.
    list.Interact();
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"hide", "wait", "skip wait", "skip show", "skip more", "skip end"}));
    EXPECT_FALSE(lists->IsGameplayBlocked());
    folder.SetActive(true);
    list.Interact();
    TakeLog();
    list.Kill();
    Run(2);
    EXPECT_EQ(TakeLog(), Log());
    EXPECT_FALSE(lists->IsGameplayBlocked());

    // One that has yet to begin doesn't.
    folder.SetActive(true);
    list.triggerTime = 1;
    list.Interact();
    folder.SetActive(false);
    EXPECT_FALSE(list.IsWaitingToStart());
    Run(2);
    EXPECT_EQ(TakeLog(), Log());
}
