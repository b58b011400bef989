#pragma once
#include "engine/resources/Asset.h"
#include "scripting/ActionListType.h"
#include "scripting/ActionParameter.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Action;
class RuntimeActionList;

/// A script that several scenes, menus and items share. Each run is a `RuntimeActionList` of its own.
class ActionListAsset : public engine::Asset
{
    REFLECT(ActionListAsset, engine::Asset, actions, isSkippable, actionListType, unfreezePauseMenus, useParameters,
            canRunMultipleInstances, canSurviveSceneChanges, revertToDefaultParametersAfterRunning, parameters, tagID)

public:
    std::vector<std::shared_ptr<Action>> actions; ///< some may be none
    bool isSkippable = true;
    ActionListType actionListType = ActionListType::PauseGameplay;
    bool unfreezePauseMenus = true; ///< may run while a pause menu is open, when it began there
    bool useParameters = false;
    bool canRunMultipleInstances = false; ///< at the same time; else a new run ends the last one
    bool canSurviveSceneChanges = false;  ///< unless it can be skipped
    bool revertToDefaultParametersAfterRunning = false;
    ActionParameters parameters; ///< as designed; runs read the values of `GetParameters`
    int tagID = 0;

    // --- Running ---

    void Interact();
    void Interact(const ActionParameters& newParameters);
    RuntimeActionList* Interact(int parameterID, int parameterValue);
    void RunFromIndex(int index);
    std::vector<RuntimeActionList*> GetRuntimeInstances() const;
    void KillAllInstances();

    bool IsSkippable() const { return isSkippable && actionListType == ActionListType::PauseGameplay; }
    bool Contains(const Action* action) const;

    // --- Parameters ---

    int NumParameters() const { return useParameters ? static_cast<int>(parameters.size()) : 0; }
    ActionParameters& DefaultParameters() { return parameters; }
    /// With the values that the next run takes. Empty when the asset uses none.
    const ActionParameters& GetParameters();
    ActionParameter* GetParameter(int ID);
    ActionParameter* GetParameter(const std::string& label);
    /// By ID; those that the asset does not have are ignored.
    void AssignParameterValues(const ActionParameters& newParameters);
    /// Back to the designed values.
    void ResetParameters() { runtimeParameters.clear(); }
    void AfterDownloading();

    void OnLoaded() override;

private:
    ActionParameters runtimeParameters;
};

} // namespace Vel
