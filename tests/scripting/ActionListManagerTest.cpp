#include "kernel/SceneChanger.h"
#include "kernel/SubScene.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class ActionListManagerTest : public ScriptTest
{
protected:
    static void GiveNumber(const engine::Component& component, int constantID)
    {
        component.Owner().AddComponent<ConstantID>().constantID = constantID;
    }
};

TEST_F(ActionListManagerTest, AListThatPausesGameplayBlocksIt)
{
    ActionList& background = AddList({Step("a", 5)});
    background.actionListType = ActionListType::RunInBackground;
    background.Interact();
    EXPECT_FALSE(lists->IsGameplayBlocked());

    Cutscene& cutscene = AddList({Step("b", 5)}, "Cutscene");
    cutscene.Interact();
    engine::LogCapture log;
    EXPECT_TRUE(lists->IsGameplayBlocked(nullptr, true));
    EXPECT_TRUE(log.Contains("Cannot save at this time - the ActionList 'Cutscene' is blocking gameplay."));
    EXPECT_FALSE(lists->IsGameplayBlocked(cutscene.actions[0].get()));

    // Unless it only waits for a conversation.
    const ActionListManager::NestedAwaitingActiveList entry{lists->GetActiveList(&cutscene), nullptr, &background};
    lists->SetActionPendingState(entry, true);
    lists->SetActionPendingState(entry, true);
    EXPECT_FALSE(lists->IsGameplayBlocked());
    lists->SetActionPendingState(entry, false);
    EXPECT_TRUE(lists->IsGameplayBlocked());
}

TEST_F(ActionListManagerTest, TheFirstSkippableListOpensTheSkipQueue)
{
    ActionList& fixed = AddList({Step("fixed", 5)});
    fixed.isSkippable = false;
    ActionList& first = AddList({Step("first", 5)});
    ActionList& follower = AddList({Step("follower", 5)});
    ActionList& stranger = AddList({Step("stranger", 5)});
    fixed.Interact(0, true);
    first.Interact(0, false);
    follower.Interact(0, true);
    stranger.Interact(0, false);

    EXPECT_FALSE(lists->GetActiveList(&fixed)->inSkipQueue);
    EXPECT_TRUE(lists->GetActiveList(&first)->inSkipQueue);
    EXPECT_TRUE(lists->GetActiveList(&follower)->inSkipQueue);
    EXPECT_FALSE(lists->GetActiveList(&stranger)->inSkipQueue);

    // The skip is for all that can be skipped.
    TakeLog();
    lists->EndCutscene();
    EXPECT_EQ(TakeLog(), Log({"skip first", "skip follower", "skip stranger"}));
    EXPECT_TRUE(lists->IsListRunning(&fixed));
    EXPECT_FALSE(lists->IsListRunning(&stranger));
}

TEST_F(ActionListManagerTest, SavesOnceWhenGameplayReturns)
{
    struct Saves : engine::Object
    {
        int count = 0;
        const engine::Type& GetType() const override { return Action::StaticType(); }
        void OnSave(int /*saveID*/) { ++count; }
    } saves;
    EventManager::OnBeforeSaving.Add(&saves, &Saves::OnSave);

    for (ActionList* list : {&AddList({Step("a")}), &AddList({Step("b", 1)})})
    {
        list->autosaveAfter = true;
        list->Interact();
    }
    EXPECT_EQ(saves.count, 1);
    ActionList& blocking = AddList({Step("c", 3)});
    blocking.Interact();
    Run(2);
    EXPECT_EQ(saves.count, 1); // the other list has ended meanwhile

    Run(2);
    EventManager::OnEnterGameState(GameState());
    EXPECT_EQ(saves.count, 2);
}

TEST_F(ActionListManagerTest, APausedSceneListGoesOnInAFreshProgram)
{
    const auto open = [&]() -> ActionList&
    {
        StartAgain();
        ActionList& list = AddList({Step("a", 1), Step("b", 1), Step("c")});
        list.useParameters = true;
        list.parameters = {std::make_shared<ActionParameter>(0), std::make_shared<ActionParameter>(1)};
        list.parameters[0]->parameterType = ParameterType::String;
        GiveNumber(list, 12);
        return list;
    };
    ActionList& paused = open();
    ActionList& running = AddList({Step("running", 9)});
    GiveNumber(running, 11);
    running.Interact();
    paused.parameters[0]->stringValue = "x:|";
    paused.RunFromIndex(1);
    paused.Pause();
    Run(2);
    const std::string data = lists->GetSaveData(nullptr);
    EXPECT_EQ(data, "|12:1:1:1:0::x*COLON**PIPE*{PARAM_SEP}");

    ActionList& list = open();
    lists->LoadData(data, nullptr);
    EXPECT_EQ(lists->GetSaveData(nullptr), data.substr(1)); // saved again before it went on
    lists->Resume(&list, true);
    EXPECT_EQ(list.parameters[0]->stringValue, "x:|");
    Run(2);
    EXPECT_EQ(TakeLog(), Log({"b", "c"}));
}

TEST_F(ActionListManagerTest, APausedAssetGoesOnInAFreshProgram)
{
    WriteFile("assets/Long talk.json", R"({"type": "ActionListAsset", "useParameters": true,
        "parameters": [{"type": "ActionParameter", "parameterType": "Integer", "intValue": 3}],
        "actions": [{"type": "TestStep", "name": "a", "wait": 1, "runs": 2}, {"type": "TestStep", "name": "b"}]})");
    StartAgain();
    auto* asset = engine::resources.Load<ActionListAsset>("Long talk");
    ASSERT_TRUE(asset);
    asset->Interact(0, 42);
    assets->Pause(asset);
    Run(2);
    const std::string data = assets->GetSaveData();
    EXPECT_EQ(data, "Long talk:0:0:0:0::42");

    StartAgain();
    engine::LogCapture log;
    assets->LoadData(data + "|Gone:0:0:0:0::");
    EXPECT_TRUE(log.Contains("Could not restore data related to the ActionList asset 'Gone'"));
    EXPECT_EQ(assets->GetSaveData(), data);

    asset = engine::resources.Load<ActionListAsset>("Long talk");
    assets->Resume(asset, true);
    ASSERT_EQ(asset->GetRuntimeInstances().size(), 1u);
    EXPECT_EQ(asset->GetRuntimeInstances()[0]->GetParameter(0)->intValue, 42);
    Run(2);
    EXPECT_EQ(TakeLog(), Log({"a", "b"}));
}

TEST_F(ActionListManagerTest, AScriptGoesOnWhenItsSubSceneBecomesTheMainScene)
{
    ASSERT_TRUE(KickStarter::sceneChanger()->AddSubScene("Second"));
    Run(0.1);
    engine::Scene* second = KickStarter::sceneChanger()->GetSubScene("Second")->GetScene();
    Cutscene& list = AddList({Step("a", 1), Step("b")});
    engine::scenes.Move(list.Owner(), *second);
    list.Interact();

    ASSERT_TRUE(KickStarter::sceneChanger()->RemoveScene("Empty"));
    Run(2);
    EXPECT_EQ(TakeLog(), Log({"a", "b"}));
    EXPECT_FALSE(KickStarter::actionListManager()->IsGameplayBlocked());
}
