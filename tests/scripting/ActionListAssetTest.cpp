#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class ActionListAssetTest : public ScriptTest
{
protected:
    static void AddParameter(ActionListAsset& asset, int ID, ParameterType type, int value)
    {
        asset.useParameters = true;
        const auto parameter = std::make_shared<ActionParameter>(ID);
        parameter->parameterType = type;
        parameter->intValue = value;
        asset.parameters.push_back(parameter);
    }
};

TEST_F(ActionListAssetTest, ANewRunEndsTheLastUnlessSeveralMayRun)
{
    ActionListAsset& asset = AddAsset({Step("a", 1), Step("b")});
    asset.Interact();
    Run(0.5);
    asset.Interact();
    EXPECT_EQ(asset.GetRuntimeInstances().size(), 1u);
    Run(1.2);
    EXPECT_EQ(TakeLog(), Log({"a", "a", "b"}));
    EXPECT_FALSE(assets->IsListRunning(&asset));
    EXPECT_FALSE(engine::scenes.FindObject("Asset")); // a copy goes when its run ends

    asset.canRunMultipleInstances = true;
    asset.Interact();
    Run(0.5);
    asset.Interact();
    EXPECT_EQ(assets->GetNumInstances(&asset), 2);
    EXPECT_TRUE(engine::scenes.FindObject("Asset 1"));
    Run(1.2);
    EXPECT_EQ(TakeLog(), Log({"a", "a", "b", "b"}));
}

TEST_F(ActionListAssetTest, CopiedStepsJumpToEachOther)
{
    auto target = Step("target");
    auto jump = Step("jump", -1);
    jump->SetOutput(ActionEnd(target.get()));
    ActionListAsset& asset = AddAsset({jump, Step("never"), target});
    asset.canRunMultipleInstances = true;

    RuntimeActionList* list = AdvGame::RunActionListAsset(&asset);
    EXPECT_NE(list->actions[2], asset.actions[2]);
    EXPECT_EQ(list->actions[0]->endings[0].skipActionActual, list->actions[2].get());
    RunFrame();
    EXPECT_EQ(TakeLog(), Log({"jump", "target"}));
}

TEST_F(ActionListAssetTest, AStepMayRestartTheAssetThatSharesIt)
{
    int starts = 0;
    ActionListAsset* asset = nullptr;
    asset = &AddAsset({StepThat("restart",
                                [&]
                                {
                                    if (++starts < 3) asset->Interact();
                                }),
                       Step("wait", 1), Step("end")});
    asset->Interact();
    Run(3);
    EXPECT_EQ(TakeLog(), Log({"restart", "restart", "restart", "wait", "end"}));
}

TEST_F(ActionListAssetTest, ARunTakesItsOwnCopyOfTheParameters)
{
    ActionListAsset& asset = AddAsset({Step("a", 1)});
    AddParameter(asset, 0, ParameterType::Integer, 1);
    AddParameter(asset, 1, ParameterType::Float, 0);
    asset.canRunMultipleInstances = true;
    asset.GetParameter(1); // asked for out of order
    EXPECT_EQ(asset.GetParameters().front()->ID, 0);

    RuntimeActionList* first = asset.Interact(0, 7);
    EXPECT_EQ(first->GetParameter(0)->intValue, 7);
    EXPECT_EQ(AdvGame::RunActionListAsset(&asset)->GetParameter(0)->intValue, 7);
    first->GetParameter(0)->intValue = 8;
    EXPECT_EQ(asset.GetParameter(0)->intValue, 7);

    asset.revertToDefaultParametersAfterRunning = true;
    EXPECT_EQ(asset.Interact(0, 9)->GetParameter(0)->intValue, 9);
    EXPECT_EQ(AdvGame::RunActionListAsset(&asset)->GetParameter(0)->intValue, 1);

    engine::LogCapture log;
    asset.Interact(1, 5);
    EXPECT_TRUE(log.Contains("Cannot update Asset's parameter 'Parameter 2' because it's value is not integer-based."));
}

TEST_F(ActionListAssetTest, ActsOnTheObjectThatItIsGiven)
{
    ActionListAsset& asset = AddAsset({Step("a", 1)});
    AddParameter(asset, 0, ParameterType::SceneObject, 12);
    Add<ConstantID>("Designed").constantID = 12;
    engine::SceneObject& given = AddObject("Given");
    const RuntimeActionList* run = AdvGame::RunActionListAsset(&asset, &given);
    EXPECT_EQ(Action::AssignFile<engine::SceneObject>(run->GetParameters(), 0, 0, nullptr), &given);
}

TEST_F(ActionListAssetTest, RemembersTheOutputsForALaterSkip)
{
    auto check = std::make_shared<TestCheck>();
    check->endings = {ActionEnd(2), ActionEnd(false)};
    ActionListAsset& asset = AddAsset({check, Step("no", 10), Step("yes")});
    asset.canRunMultipleInstances = true;

    asset.Interact();
    EXPECT_EQ(TakeLog(), Log({"no"}));
    check->answer = true;
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"skip no", "skip yes"}));
    EXPECT_FALSE(lists->IsGameplayBlocked());
}

TEST_F(ActionListAssetTest, OutlivesAChangeOfSceneOnlyWhenItMay)
{
    ActionListAsset& mortal = AddAsset({Step("mortal", 1), Step("mortal end")});
    ActionListAsset& survivor = AddAsset({Step("survivor", 1), Step("survivor end")}, "Survivor");
    survivor.canSurviveSceneChanges = true;
    survivor.actionListType = ActionListType::RunInBackground;
    mortal.Interact();
    survivor.Interact();
    TakeLog();

    KickStarter::eventManager()->Call_OnBeforeChangeScene("Second");
    EXPECT_FALSE(assets->IsListRunning(&mortal));
    Run(2);
    EXPECT_TRUE(TakeLog().empty()); // holds while the scene changes
    KickStarter::eventManager()->Call_OnAfterChangeScene(LoadingGame());
    Run(1.2);
    EXPECT_EQ(TakeLog(), Log({"survivor end"}));
}

TEST_F(ActionListAssetTest, EndsOtherRunsButNotTheOneThatAsks)
{
    ActionListAsset& asset = AddAsset({Step("a", 5)});
    asset.canRunMultipleInstances = true;
    RuntimeActionList* first = AdvGame::RunActionListAsset(&asset);
    asset.Interact();

    engine::LogCapture log;
    EXPECT_EQ(assets->EndAssetList(&asset, first->actions[0].get(), true), 0);
    EXPECT_EQ(log.Lines().size(), 1u);
    EXPECT_TRUE(log.Contains("Ended asset Asset, but ActiveList data is retained."));
    EXPECT_EQ(asset.GetRuntimeInstances().size(), 2u);
    EXPECT_EQ(assets->GetNumInstances(&asset), 1);
    EXPECT_TRUE(lists->IsListRunning(first));
}

TEST_F(ActionListAssetTest, EveryPausedRunKeepsItsOwnPlaceAndValues)
{
    ActionListAsset& asset = AddAsset({Step("a", 1), Step("b", 1), Step("c")});
    asset.canRunMultipleInstances = true;
    AddParameter(asset, 0, ParameterType::Integer, 0);
    asset.Interact(0, 10);
    Run(1.1);              // in step b
    asset.Interact(0, 20); // in step a
    EXPECT_EQ(assets->Pause(&asset).size(), 2u);
    Run(2);
    EXPECT_EQ(TakeLog(), Log({"a", "b", "a"}));
    ASSERT_EQ(assets->ActiveLists().size(), 2u);
    EXPECT_EQ(assets->ActiveLists()[0]->resumeIndices, std::vector<int>({1}));
    EXPECT_EQ(assets->ActiveLists()[1]->resumeIndices, std::vector<int>({0}));
    EXPECT_EQ(assets->ActiveLists()[1]->parameterData, "20");

    asset.Interact(0, 30); // runs, and must not be touched by the others' return
    TakeLog();
    assets->Resume(&asset, false);
    EXPECT_EQ(TakeLog(), Log({"c", "b"}));
    RunFrame();
    EXPECT_EQ(assets->GetNumInstances(&asset), 2);
    Run(3);
    EXPECT_EQ(TakeLog(), Log({"b", "c", "c"}));
    EXPECT_TRUE(assets->ActiveLists().empty()); // nothing is left to go on from
}

TEST_F(ActionListAssetTest, GoesOnInASceneWithoutAListManager)
{
    WriteFile("scenes/Third.json", R"({"objects": [{"name": "Camera", "components": [{"type": "Camera"}]}]})");
    ActionListAsset& survivor = AddAsset({Step("a", 1), Step("b")});
    survivor.canSurviveSceneChanges = true;
    survivor.isSkippable = false;
    survivor.Interact();
    ASSERT_TRUE(engine::scenes.Load("Third"));
    Run(2);
    EXPECT_EQ(TakeLog(), Log({"a", "b"}));
    EXPECT_FALSE(assets->IsListRunning(&survivor));
}

TEST_F(ActionListAssetTest, APausedRunIsSavedForItsOwnAssetAmongOthersOfItsName)
{
    for (const char* name : {"assets/ann/talk", "assets/bob/talk", "assets/walk"})
        WriteFile(name + std::string(".json"), R"({"type": "ActionListAsset"})");
    StartAgain();

    for (const char* name : {"ann/talk", "bob/talk", "walk"})
    {
        ActiveList paused;
        paused.actionListAsset = engine::resources.Load<ActionListAsset>(name);
        paused.resumeIndices = {1};
        ActiveList::LoadData(paused.GetSaveData(nullptr), nullptr);
        ASSERT_FALSE(assets->ActiveLists().empty());
        EXPECT_EQ(assets->ActiveLists().back()->actionListAsset, paused.actionListAsset) << name;
    }
    ActiveList::LoadData("walk:1:0:0:0::", nullptr);
    EXPECT_EQ(assets->ActiveLists().back()->actionListAsset->name, "walk");
}
