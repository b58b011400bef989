#pragma once
#include "engine/core/Ref.h"
#include "scripting/ActionListSource.h"
#include "scripting/SetParametersBase.h"

namespace Vel
{

class SubScene;
enum class LoadingGame;

/// Why a scene opened with a game that goes on, rather than anew.
enum class SceneLoadCondition
{
    All,
    DueToLoadingSave,
    DueToSwitchingPlayer
};
ENUM_NAMES(SceneLoadCondition, All, DueToLoadingSave, DueToSwitchingPlayer)

/// Runs a list when its scene opens.
class ActionListStarter : public SetParametersBase
{
    REFLECT(ActionListStarter, SetParametersBase, actionListSource, actionList, actionListAsset, runOnStart, runOnLoad,
            sceneLoadCondition, setParameters, runMultipleTimes, runInstantly)
    REFLECT_OPERATIONS(RunActionList)

public:
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<ActionList> actionList;
    engine::Ref<ActionListAsset> actionListAsset;
    bool runOnStart = false;
    bool runOnLoad = false;
    SceneLoadCondition sceneLoadCondition = SceneLoadCondition::All; ///< matters where players can be switched
    bool setParameters = false;
    bool runMultipleTimes = false; ///< once with each set of values; for assets
    bool runInstantly = false;     ///< skips a list that can be skipped

    void RunActionList() { RunActionLists(); }
    void RunActionLists();

    std::vector<ActionListAsset*> GetReferencedActionListAssets() const override;

protected:
    void OnEnabled() override;

private:
    void RunAsset();
    void OnStartScene();
    void OnAfterChangeScene(LoadingGame loadingGame);
    void OnAddSubScene(SubScene* subScene);
};

} // namespace Vel
