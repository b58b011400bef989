/*
 * Starts another list, if wanted with new values for its parameters, and can hold this list until
 * the other is over. AssignValues fetches the values first; Run then calls StartList or
 * StartAsset, which send the parameters before anything starts. Later calls of Run poll
 * IsStillRunning. While a conversation holds the other list, nested keeps the entry that was
 * marked as pending at the manager, and StopAwaiting withdraws it when the wait ends or the step
 * is reset.
 */
#include "actions/actionlist/ActionRunActionList.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/RuntimeActionList.h"
#include "scripting/SetParametersBase.h"
#include "speech/Conversation.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionRunActionList)

namespace Vel
{

std::shared_ptr<ActionRunActionList> ActionRunActionList::CreateNew(ActionList* actionList, int startingActionIndex)
{
    const auto step = Action::CreateNew<ActionRunActionList>();
    step->actionList = actionList;
    step->jumpToAction = startingActionIndex;
    // An index of 0 or less means a start from the beginning: 0 gives true, while 3 gives false
    // and leaves jumpToAction at 3.
    step->runFromStart = startingActionIndex < 1;
    step->runInParallel = true;
    return step;
}

std::shared_ptr<ActionRunActionList> ActionRunActionList::CreateNew(ActionListAsset* actionListAsset,
                                                                    int startingActionIndex)
{
    // The cast picks the scene overload, as a bare nullptr would fit both. The null list does no
    // harm because listSource is switched to the asset next.
    const auto step = CreateNew(static_cast<ActionList*>(nullptr), startingActionIndex);
    step->listSource = ListSource::AssetFile;
    step->invActionList = actionListAsset;
    return step;
}

// Both conversions clear the condition that triggers them, so a second call changes nothing. This
// matters because a step can be upgraded more than once: ActionWaitMultiple::Reset calls Upgrade
// on the other steps of its list.
void ActionRunActionList::Upgrade()
{
    Action::Upgrade();
    if (!runInParallel)
    {
        runInParallel = true;
        // The other list now runs beside this one, so this one has to stop here to give the same
        // result as being replaced.
        if (!endings.empty()) endings.front().resultAction = ResultAction::Stop;
    }
    if (setParameters)
    {
        setParameters = false;
        runMode = RunMode::SetParametersAndRun;
    }
}

void ActionRunActionList::AssignParentList(ActionList* newParentList)
{
    parentList = newParentList;
}

void ActionRunActionList::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    const bool isInScene = listSource == ListSource::InScene;
    if (isInScene)
    {
        bind(actionList, actionList, constantID, parameterID);
        bind(jumpToAction, jumpToActionParameterID);
    }
    else
    {
        bind(invActionList, assetParameterID);
    }

    // The values are for the list that the designer chose, not for the one that a parameter names.
    runtimeRunMode = (isInScene ? parameterID : assetParameterID) >= 1 ? RunMode::RunOnly : runMode;

    // The two vectors belong together by index, and the loop ends with the shorter. Where no
    // parameter is found, the value stored in the step stays: with parameterIDs {4, -1}, the first
    // value is copied from parameter 4 and the second is kept.
    for (std::size_t index = 0; index < std::min(localParameters.size(), parameterIDs.size()); ++index)
    {
        const ActionParameter* source = GetParameterWithID(parameters, parameterIDs[index]);
        if (source && localParameters[index]) localParameters[index]->CopyValues(*source);
    }
}

// --- Starting ---

float ActionRunActionList::Run()
{
    if (isRunning)
    {
        isRunning = IsStillRunning();
        if (isRunning) return defaultPauseTime;

        StopAwaiting();
        return 0;
    }
    runtimeActionList = nullptr;
    const bool hasStarted = listSource == ListSource::InScene ? StartList() : StartAsset();
    isRunning = hasStarted && willWait;
    return isRunning ? defaultPauseTime : 0;
}

bool ActionRunActionList::StartList()
{
    ActionListManager* manager = KickStarter::actionListManager();
    if (!manager || !actionList || actionList->Contains(this))
    {
        LogWarning(actionList ? "The ActionList '" + actionList->GetName() + "' can't run itself."
                              : "Could not find ActionList to run.",
                   parentList);
        return false;
    }
    // The list is ended before its parameters change, so that a run in progress does not go on
    // with the new values. This happens in SetParametersOnly mode as well.
    manager->EndList(actionList);
    SendParameters();
    // False tells Run that nothing was started, so it does not wait even with willWait set.
    if (runtimeRunMode == RunMode::SetParametersOnly) return false;

    actionList->Interact(GetStartIndex(actionList->actions), !parentList || !parentList->IsSkippable());
    return true;
}

bool ActionRunActionList::StartAsset()
{
    ActionListAssetManager* manager = KickStarter::actionListAssetManager();
    if (!invActionList || invActionList->Contains(this))
    {
        LogWarning(invActionList ? "The ActionList asset '" + invActionList->name + "' can't run itself."
                                 : "Could not find ActionList asset to run",
                   parentList);
        return false;
    }
    SendParameters();
    if (runtimeRunMode == RunMode::SetParametersOnly) return false;

    // An asset limited to one run has its present run ended before the new one starts. In
    // SetParametersOnly mode the method has already returned, and that run goes on.
    if (!invActionList->canRunMultipleInstances) manager->EndAssetList(invActionList);
    runtimeActionList = AdvGame::RunActionListAsset(invActionList, GetStartIndex(invActionList->actions),
                                                    !parentList || !parentList->IsSkippable());
    return true;
}

// A reference found at an index above 0 wins over the number: with the referenced step at 4 and
// jumpToAction at 2, the result is 4; without a reference it is 2. The reference still finds its
// step after others have been inserted before it.
int ActionRunActionList::GetStartIndex(const std::vector<std::shared_ptr<Action>>& actions) const
{
    if (runFromStart) return 0;

    const Action* step = jumpToActionActual;
    const auto found = std::ranges::find(actions, step, &std::shared_ptr<Action>::get);
    const int index = step && found != actions.end() ? static_cast<int>(found - actions.begin()) : 0;
    return index > 0 ? index : jumpToAction;
}

// --- Waiting ---

bool ActionRunActionList::IsStillRunning()
{
    const ActionListManager* manager = KickStarter::actionListManager();
    if (!manager) return false;

    ActionList* list = actionList;
    const ActionListAsset* asset = nullptr; ///< of which there is only one run, whichever it is
    if (listSource == ListSource::AssetFile)
    {
        if (!invActionList) return false;
        // If several runs are allowed, only the one started by this step counts. Otherwise the
        // first current run of the asset is taken, even if something else started it, and asset
        // stays set so that a conversation can still be matched when no run is left.
        if (invActionList->canRunMultipleInstances) list = runtimeActionList;
        else
        {
            asset = invActionList;
            const std::vector<RuntimeActionList*> runs = invActionList->GetRuntimeInstances();
            list = runs.empty() ? nullptr : runs.front();
        }
    }
    if (!list && !asset) return false;

    // If the other list is itself held up by a conversation further down, this list is marked as
    // pending too, so the state passes up through nested lists. The test of nested.activeList
    // keeps it from being marked again at each poll.
    if (const auto record = manager->GetActiveList(list); record && record->IsRunning())
    {
        // It waits for a conversation itself.
        if (!nested.activeList && manager->IsNestedAwaiting(record)) AwaitConversation(nullptr, list);
        return true;
    }
    if (list && list->IsWaitingToStart())
    {
        // A list that has yet to start still counts as running. When this list is being skipped,
        // the other is skipped along with it, provided that it may be.
        if (parentList && parentList->IsSkipping() && list->IsSkippable()) list->SkipRest();
        return true;
    }
    // One may have followed another since.
    if (nested.conversation && nested.conversation->HoldsList(list, asset)) return true;

    for (Conversation* conversation : engine::scenes.FindAll<Conversation>(true))
    {
        if (!conversation->HoldsList(list, asset)) continue;

        // The old entry is withdrawn first, because AwaitConversation overwrites nested and the
        // manager could then no longer be told to drop it.
        StopAwaiting();
        AwaitConversation(conversation, list);
        return true;
    }
    return false;
}

/// The player can act while the conversation is open, although this list runs.
void ActionRunActionList::AwaitConversation(Conversation* conversation, ActionList* list)
{
    ActionListManager* manager = KickStarter::actionListManager();
    nested = {manager->GetActiveList(parentList), conversation, list};
    manager->SetActionPendingState(nested, true);
}

void ActionRunActionList::StopAwaiting()
{
    ActionListManager* manager = KickStarter::actionListManager();
    // nested.activeList is empty when nothing was marked, so calling this without a wait in
    // progress only clears nested.
    if (manager && nested.activeList) manager->SetActionPendingState(nested, false);
    nested = {};
}

void ActionRunActionList::Reset(ActionList* list)
{
    StopAwaiting();
    Action::Reset(list);
}

// --- Parameters ---

const ActionParameters& ActionRunActionList::GetTargetParameters() const
{
    // The pointer must not be null here. StartList and StartAsset see to that by returning before
    // SendParameters when their target is missing.
    return listSource == ListSource::AssetFile ? invActionList->GetParameters() : actionList->GetParameters();
}

void ActionRunActionList::SendParameters()
{
    if (runtimeRunMode == RunMode::RunOnly) return;

    const ActionParameters& target = GetTargetParameters();
    // Done once for each step object: the IDs are copied by position, so that the local values
    // carry those of the target. With 3 local values and 2 target parameters, it warns and sets
    // the first 2 IDs.
    if (!hasUpgradedAgain)
    {
        hasUpgradedAgain = true;
        if (!localParameters.empty() && localParameters.size() != target.size())
        {
            LogWarning("Parameter mismatch detected - please check the 'ActionList: Run' Action for its parameter "
                       "values.",
                       parentList);
        }
        for (std::size_t index = 0; index < std::min(localParameters.size(), target.size()); ++index)
        {
            if (localParameters[index]) localParameters[index]->ID = target[index]->ID;
        }
    }
    // Both vectors are replaced together, since AssignValues relies on equal indices belonging to
    // each other.
    auto synced = SetParametersBase::SyncLists(target, {localParameters, parameterIDs});
    localParameters = std::move(synced.fromParameters);
    parameterIDs = std::move(synced.parameterIDs);
    SetParametersBase::BulkAssignParameterValues(target, localParameters, listSource == ListSource::AssetFile,
                                                 isAssetFile);
}

} // namespace Vel
