#pragma once
#include "actions/ListSource.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Whether a list runs. With its first output leading back to it, the step waits for the end of that list.
class ActionCheckActionList : public ActionCheck
{
    REFLECT(ActionCheckActionList, ActionCheck, listSource, actionList, constantID, parameterID, actionListAsset,
            checkSelfSkipping)
    STEP(ActionList, "Check running", "Queries whether or not a list is currently running.")

public:
    ListSource listSource = ListSource::InScene;
    engine::Ref<ActionList> actionList;
    int constantID = 0;
    int parameterID = -1;
    engine::Ref<ActionListAsset> actionListAsset;
    bool checkSelfSkipping = false; ///< tests instead whether this step's own list is being skipped

    static std::shared_ptr<ActionCheckActionList> CreateNew_CheckSelfIsSkipping();
    static std::shared_ptr<ActionCheckActionList> CreateNew_CheckOther(ActionList* actionList);
    static std::shared_ptr<ActionCheckActionList> CreateNew_CheckOther(ActionListAsset* actionListAsset);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    bool CheckCondition() override;

private:
    engine::Ref<ActionList> runtimeActionList;
    engine::Ref<ActionListAsset> runtimeActionListAsset;
    bool isSkipping = false;
};

} // namespace Vel
