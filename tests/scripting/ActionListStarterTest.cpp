#include "actions/variable/ActionVarSet.h"
#include "persistence/LoadingGame.h"
#include "scripting/ActionListStarter.h"
#include "scripting/GVar.h"
#include "scripting/RuntimeVariables.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class ActionListStarterTest : public ScriptTest
{
protected:
    /// Runs an asset with the values 0, 1 and 2 for its parameter.
    static ActionListStarter& AddStarter(ActionListAsset& asset)
    {
        asset.useParameters = true;
        asset.parameters = {Number(-5)};
        auto& starter = Add<ActionListStarter>();
        starter.actionListSource = ActionListSource::AssetFile;
        starter.actionListAsset = &asset;
        starter.setParameters = true;
        starter.initialGUIData.fromParameters = {Number(0)};
        for (int value : {1, 2})
            starter.successiveGUIData.push_back({{Number(value)}, {}});
        return starter;
    }

    static std::shared_ptr<ActionParameter> Number(int value)
    {
        const auto parameter = std::make_shared<ActionParameter>(0);
        parameter->parameterType = ParameterType::Integer;
        parameter->intValue = value;
        return parameter;
    }
};

TEST_F(ActionListStarterTest, RunsAnAssetOnceWithEachSetOfValues)
{
    const auto text = std::make_shared<GVar>();
    text->type = VariableType::String;
    KickStarter::runtimeVariables()->globalVars = {text};
    const auto addToText = ActionVarSet::CreateNew_Global(0, "[param:0]");
    addToText->setVarMethodString = ActionVarSet::SetVarMethodString::CombinedWithOtherString;

    ActionListAsset& asset = AddAsset({addToText});
    ActionListStarter& starter = AddStarter(asset);
    starter.runMultipleTimes = true;

    engine::LogCapture log;
    starter.RunActionLists();
    EXPECT_EQ(text->textVal, "");
    EXPECT_TRUE(log.Contains("has 'Can run multiple instances?' unchecked."));

    asset.canRunMultipleInstances = true;
    starter.RunActionLists();
    EXPECT_EQ(text->textVal, "012");
}

TEST_F(ActionListStarterTest, RunsWhenItsSceneOpensForItsReason)
{
    auto& starter = Add<ActionListStarter>();
    starter.actionList = &AddList({Step("run")});
    starter.runOnLoad = true;
    starter.sceneLoadCondition = SceneLoadCondition::DueToLoadingSave;
    settings->playerSwitching = PlayerSwitching::Allow;

    EventManager& events = *KickStarter::eventManager();
    events.Call_OnStartScene();
    events.Call_OnAfterChangeScene(LoadingGame::No);
    events.Call_OnAfterChangeScene(LoadingGame::JustSwitchingPlayer);
    EXPECT_EQ(TakeLog(), Log());
    events.Call_OnAfterChangeScene(LoadingGame::InNewScene);
    EXPECT_EQ(TakeLog(), Log({"run"}));

    starter.runOnStart = starter.runInstantly = true;
    events.Call_OnStartScene();
    EXPECT_EQ(TakeLog(), Log({"skip run"}));
}
