/*
 * Declares a step that kills a scene list or the runs of an asset, as listSource decides. It keeps
 * no progress between calls, because Run never waits.
 */
#pragma once
#include "actions/ListSource.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionStopActionList : public Action
{
    REFLECT(ActionStopActionList, Action, listSource, actionList, constantID, parameterID, invActionList,
            killAllInstances)
    STEP(ActionList, "Kill", "Instantly stops a list from running.")

public:
    ListSource listSource = ListSource::InScene;
    engine::Ref<ActionList> actionList;
    int constantID = 0;
    int parameterID = -1;
    engine::Ref<ActionListAsset> invActionList;
    bool killAllInstances = false; ///< of an asset that may run several times at once

    static std::shared_ptr<ActionStopActionList> CreateNew(ActionList* actionList);
    static std::shared_ptr<ActionStopActionList> CreateNew(ActionListAsset* actionListAsset);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // The result of binding actionList. Run kills this one, so it depends on AssignValues having
    // been called.
    engine::Ref<ActionList> runtimeActionList;
};

} // namespace Vel
