/*
 * Holds the steps and parameters of a shared script and passes each request to run it on to
 * AdvGame. The values for runs are kept apart from the designed ones: GetParameters makes runtime
 * copies on demand, and AssignParameterValues writes into those copies, so it has to come before
 * the run is requested. The asset doesn't keep its runs; GetRuntimeInstances and KillAllInstances
 * find them through the records of ActionListAssetManager.
 */
#include "scripting/ActionListAsset.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/RuntimeActionList.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionListAsset)

namespace Vel
{

void ActionListAsset::OnLoaded()
{
    // GetParameters dereferences each designed parameter, so empty entries have to go first. Empty
    // steps stay, which is why the loop below checks for them.
    std::erase(parameters, nullptr);
    for (const auto& action : actions)
    {
        if (action) action->isAssetFile = true;
    }
}

// --- Running ---

void ActionListAsset::Interact()
{
    AdvGame::RunActionListAsset(this);
}

void ActionListAsset::Interact(const ActionParameters& newParameters)
{
    // The values go into the asset's own runtime copies, so later runs see them too until
    // ResetParameters clears them.
    AssignParameterValues(newParameters);
    Interact();
}

RuntimeActionList* ActionListAsset::Interact(int parameterID, int parameterValue)
{
    return AdvGame::RunActionListAsset(this, parameterID, parameterValue);
}

void ActionListAsset::RunFromIndex(int index)
{
    AdvGame::RunActionListAsset(this, index, true);
}

std::vector<RuntimeActionList*> ActionListAsset::GetRuntimeInstances() const
{
    const ActionListAssetManager* manager = KickStarter::actionListAssetManager();

    std::vector<RuntimeActionList*> instances;
    for (const auto& record : manager->ActiveLists())
    {
        if (!record->IsFor(this)) continue;
        if (auto* list = engine::Cast<RuntimeActionList>(record->actionList)) instances.push_back(list);
    }
    return instances;
}

void ActionListAsset::KillAllInstances()
{
    ActionListAssetManager* manager = KickStarter::actionListAssetManager();

    // The last argument makes it go on after the first run, even where the asset may run several
    // times at once.
    const int count = manager->EndAssetList(this, nullptr, true);
    VelDebug::Log("Ended " + std::to_string(count) + " instances of the ActionList Asset '" + name + "'", this);
}

bool ActionListAsset::Contains(const Action* action) const
{
    return action && std::ranges::find(actions, action, &std::shared_ptr<Action>::get) != actions.end();
}

// --- Parameters ---

const ActionParameters& ActionListAsset::GetParameters()
{
    // Returned by reference, so the empty set has to outlive the call.
    static const ActionParameters none;
    if (!useParameters) return none;

    // Adds the copies that are missing and leaves the others with their current values. With
    // designed IDs 0, 1 and 2 and copies of 0 and 1, just 2 is added; after ResetParameters, all
    // three are copied afresh.
    for (const auto& designed : parameters)
    {
        if (!ActionList::GetParameter(designed->ID, runtimeParameters))
            runtimeParameters.push_back(std::make_shared<ActionParameter>(*designed, true));
    }
    return runtimeParameters;
}

ActionParameter* ActionListAsset::GetParameter(int ID)
{
    return ActionList::GetParameter(ID, GetParameters());
}

ActionParameter* ActionListAsset::GetParameter(const std::string& label)
{
    return ActionList::GetParameter(label, GetParameters());
}

void ActionListAsset::AssignParameterValues(const ActionParameters& newParameters)
{
    for (const auto& given : newParameters)
    {
        // Without useParameters nothing is found here, so the given values have no effect.
        if (ActionParameter* parameter = GetParameter(given->ID)) parameter->CopyValues(*given);
    }
}

void ActionListAsset::AfterDownloading()
{
    if (revertToDefaultParametersAfterRunning) ResetParameters();
}

} // namespace Vel
