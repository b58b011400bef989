#pragma once
#include "actions/ListSource.h"
#include "scripting/Action.h"
#include "scripting/ActionListManager.h"

namespace Vel
{

class RuntimeActionList;

/// Runs another list, with values for its parameters, and may wait for its end: also that of a conversation which that
/// list opens.
class ActionRunActionList : public Action
{
public:
    enum class RunMode
    {
        RunOnly,
        SetParametersAndRun,
        SetParametersOnly
    };

private:
    REFLECT(ActionRunActionList, Action, listSource, actionList, constantID, parameterID, invActionList,
            assetParameterID, runFromStart, jumpToAction, jumpToActionParameterID, jumpToActionActual, runInParallel,
            runMode, localParameters, parameterIDs, setParameters)
    STEP(ActionList, "Run",
         "Runs any list (either scene-based like Cutscenes, Triggers and Interactions, or an asset).")

public:
    ListSource listSource = ListSource::InScene;
    engine::Ref<ActionList> actionList;
    int constantID = 0;
    int parameterID = -1;
    engine::Ref<ActionListAsset> invActionList;
    int assetParameterID = -1;
    bool runFromStart = true;
    int jumpToAction = 0; ///< the first step to run, unless the reference below names it
    int jumpToActionParameterID = -1;
    engine::Ref<Action> jumpToActionActual;
    bool runInParallel = true; ///< off only in older data, where the other list replaced this one
    RunMode runMode = RunMode::RunOnly;
    ActionParameters localParameters; ///< the values, in the order of the other list's parameters
    std::vector<int> parameterIDs;    ///< for each, the parameter of this list that supplies it; -1 for none
    bool setParameters = false;       ///< the run mode in older data

    static std::shared_ptr<ActionRunActionList> CreateNew(ActionList* actionList, int startingActionIndex = 0);
    static std::shared_ptr<ActionRunActionList> CreateNew(ActionListAsset* actionListAsset,
                                                          int startingActionIndex = 0);

    void Upgrade() override;
    void AssignParentList(ActionList* newParentList) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    /// The other list is skipped too, and just as well to be waited for.
    bool RunNormallyWhenSkip() const override { return true; }
    void Reset(ActionList* list) override;

private:
    RunMode runtimeRunMode = RunMode::RunOnly;
    engine::Ref<ActionList> parentList;
    engine::Ref<RuntimeActionList> runtimeActionList; ///< the asset's run that this step has started
    ActionListManager::NestedAwaitingActiveList nested;
    bool hasUpgradedAgain = false;

    bool StartList();
    bool StartAsset();
    bool IsStillRunning();
    void AwaitConversation(Conversation* conversation, ActionList* list);
    void StopAwaiting();

    int GetStartIndex(const std::vector<std::shared_ptr<Action>>& actions) const;
    const ActionParameters& GetTargetParameters() const;
    void SendParameters();
};
ENUM_NAMES(ActionRunActionList::RunMode, RunOnly, SetParametersAndRun, SetParametersOnly)

} // namespace Vel
