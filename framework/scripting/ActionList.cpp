/*
 * Runs a script's steps as branches that ScriptRunner drives, and keeps the list's record with
 * ActionListManager. Interact goes through Start, which clears the last run, to BeginActionList,
 * which enters the record, and AnnounceBegin, which sends the event and starts the first branch.
 * Kill stops the branches, ends the record and sends the end event. Skip and SkipRest hand
 * branches over to be skipped, with isSkipping as the shared mark; Pause collects step indices,
 * and Resume starts branches from such indices. Steps and parameters are the list's own or come
 * from an asset, as source says.
 */
#include "scripting/ActionList.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "scripting/Action.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/ActiveList.h"
#include "scripting/ScriptRunner.h"
#include "speech/Conversation.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::ActionList)

namespace Vel
{

void ActionList::OnCreated()
{
    // Both GetParameter searches dereference every entry without a test, so empty ones have to go
    // first.
    std::erase(parameters, nullptr);
    DownloadParameters();
}

void ActionList::DownloadParameters()
{
    if (source != ActionListSource::AssetFile) return;

    actions.clear();
    if (!assetFile || assetFile->actions.empty()) return;

    // Copies only the pointers: the list runs the asset's own step objects, and a field changed
    // through one is changed for the other.
    actions = assetFile->actions;
    for (const auto& action : actions)
    {
        if (action) action->isAssetFile = false;
    }

    const bool hadParameters = useParameters;
    useParameters = assetFile->useParameters;
    if (!useParameters || syncParamValues) return;
    // Values set on this list survive as long as the counts agree: 3 against 3 are kept, 2 against
    // 3 are built anew from the asset.
    if (hadParameters && parameters.size() == assetFile->parameters.size()) return;

    parameters.clear();
    for (const auto& designed : assetFile->parameters)
    {
        parameters.push_back(std::make_shared<ActionParameter>(*designed, !hadParameters));
    }
}

// --- Starting ---

void ActionList::Interact()
{
    Interact(0, true);
}

void ActionList::Interact(int index, bool addToSkipQueue)
{
    if (!CanRun()) return;
    // With three steps, index 3 lies behind the last one and ends the list; so does index 0 in an
    // empty list.
    if (index >= static_cast<int>(actions.size())) return Kill();
    if (index == 0 && triggerTime > 0) return StartAfterDelay(addToSkipQueue);
    Start(index, addToSkipQueue);
}

// Unlike Interact, this asks neither CanRun nor triggerTime.
void ActionList::GoOnFrom(int index)
{
    if (index < static_cast<int>(actions.size())) Start(index, true);
    else Kill();
}

void ActionList::Start(int index, bool addToSkipQueue)
{
    ResetList();
    ResetSkips();
    BeginActionList(index, addToSkipQueue);
}

std::shared_ptr<ActiveList> ActionList::FindRecord() const
{
    const ActionListManager* manager = KickStarter::actionListManager();
    return manager ? manager->GetActiveList(this) : nullptr;
}

bool ActionList::CanRun() const
{
    if (Owner().IsActive()) return true;

    VelDebug::LogWarning("Cannot run ActionList '" + GetName() + "' because its scene object is disabled.", this);
    return false;
}

void ActionList::StartAfterDelay(bool addToSkipQueue)
{
    isDelayed = true;
    ScriptBranch branch = NewBranch(0);
    branch.place = ScriptBranch::Place::Delayed;
    branch.wait = triggerTime;
    // Travels with the branch, since the list is entered with the manager only after the wait.
    branch.addToSkipQueue = addToSkipQueue;
    scriptRunner.Wait(std::move(branch));
}

void ActionList::BeginActionList(int index, bool addToSkipQueue)
{
    pauseWhenActionFinishes = false;
    ActionListManager* manager = KickStarter::actionListManager();
    if (!manager) return WarnOfMissing("ActionListManager");

    // Has to come before AnnounceBegin, which starts no branch when it finds no record of the
    // list.
    manager->AddToList(this, addToSkipQueue, index);
    AnnounceBegin(nullptr, index);
}

void ActionList::AnnounceBegin(ActionListAsset* asset, int index)
{
    scriptRunner.CountStart();
    // Set before the event, so that its listeners learn whether this run is skipped.
    if (scriptRunner.IsSkipping() && IsSkippable()) isSkipping = true;
    EventManager::Call_OnBeginActionList(this, asset, index, isSkipping);

    // Who heard of it may have ended the list.
    if (!FindRecord()) return;

    // What a list leads to that is skipped by itself is skipped as well.
    const bool beginsSkip = isSkipping && !scriptRunner.IsSkipping() && KickStarter::actionListManager();
    if (beginsSkip) scriptRunner.AddSkipped(NewBranch(index));
    else scriptRunner.Start(NewBranch(index));
}

void ActionList::WarnOfMissing(const std::string& manager) const
{
    VelDebug::LogWarning("Cannot run " + GetName() + " because no " + manager + " was found.", &Owner());
}

// --- Ending ---

void ActionList::Kill()
{
    StopBranches();
    if (ActionListManager* manager = KickStarter::actionListManager()) manager->EndList(this);
    // isSkipping still holds the state of the run that has ended; the next ResetList clears it.
    EventManager::Call_OnEndActionList(this, nullptr, isSkipping);
}

void ActionList::ResetList()
{
    // Branches stop first, so that none is still at work on a step while that is reset.
    StopBranches();
    isSkipping = false;
    waitedAnyFrame = false;
    for (const auto& action : actions)
    {
        if (action) action->Reset(this);
    }
}

void ActionList::StopBranches()
{
    ++runNumber;
    isDelayed = false;
    delayedBranches = 0;
    // The member is emptied before the loop, so a change to it while routines stop can't disturb
    // the iteration. The list holds branches weakly, and those already gone are passed over.
    for (const auto& waiting : std::exchange(branches, {}))
    {
        if (const std::shared_ptr<ScriptBranch> branch = waiting.lock()) branch->routine.Stop();
    }
}

void ActionList::ResetSkips()
{
    for (const auto& action : actions)
    {
        if (action) action->ResetLastResult();
    }
}

bool ActionList::AreActionsRunning() const
{
    return std::ranges::any_of(actions, [](const auto& action) { return action && action->isRunning; });
}

bool ActionList::Contains(const Action* action) const
{
    // The test for null matters because actions may have empty slots, which a null argument would
    // otherwise match.
    return action && std::ranges::find(actions, action, &std::shared_ptr<Action>::get) != actions.end();
}

std::vector<std::shared_ptr<Action>> ActionList::GetActions() const
{
    if (source == ActionListSource::InScene) return actions;
    return assetFile ? assetFile->actions : std::vector<std::shared_ptr<Action>>();
}

// --- Skipping ---

void ActionList::Skip(int index)
{
    // A background list isn't skipped but run normally, and stays out of the skip queue.
    if (actionListType == ActionListType::RunInBackground) return Interact(index, false);
    if (index < 0 || index >= static_cast<int>(actions.size())) return;
    if (!isSkippable) return Interact();
    if (isSkipping || !CanRun()) return;

    if (IsRunning()) SkipRest();
    else
    {
        ResetList();
        ResetSkips();
        // Must follow ResetList, which clears the flag, and precede BeginActionList, which reads
        // it to choose how the first branch starts.
        isSkipping = true;
        BeginActionList(index, false);
    }
    // Comes last, when SkipRest or BeginActionList has handed over the branches to be skipped.
    if (ActionListManager* manager = KickStarter::actionListManager()) manager->RunSkip();
}

void ActionList::SkipRest()
{
    if (isSkipping || !(IsRunning() || IsWaitingToStart())) return;

    isSkipping = true;
    for (const auto& waiting : std::exchange(branches, {}))
    {
        const std::shared_ptr<ScriptBranch> branch = waiting.lock();
        if (!branch) continue;

        // Only a branch that is waiting and belongs to the current run is handed over, and that
        // before its routine is stopped.
        if (branch->isWaiting && IsCurrent(*branch)) scriptRunner.AddSkipped(*branch);
        branch->routine.Stop();
    }
}

// --- Pausing ---

void ActionList::Pause()
{
    resumeIndices.clear();
    for (int index = 0; index < std::ssize(actions); ++index)
    {
        // Adds the index once for each branch that has arrived: two at step 4 give 4, 4, and
        // Resume then starts two branches there.
        if (actions[index]) resumeIndices.insert(resumeIndices.end(), actions[index]->NumArrived(), index);
    }
    pauseWhenActionFinishes = true;
    EventManager::Call_OnPauseActionList(this);
}

void ActionList::FinishPause()
{
    if (ActionListManager* manager = KickStarter::actionListManager())
        manager->AssignResumeIndices(this, resumeIndices);
}

void ActionList::Resume(int startIndex, const std::vector<int>& indices, const std::string& parameterData,
                        bool rerunPreviousAction)
{
    resumeIndices = indices;
    // Without a place to go on from, the list starts over, and parameterData isn't used.
    if (indices.empty())
    {
        Kill();
        return Interact();
    }
    ResetList();
    ResetSkips();
    // Loaded before any branch starts, so that the steps work with the restored values.
    SetParameterData(parameterData);
    pauseWhenActionFinishes = false;
    if (!AddResumeToManager(startIndex)) return;

    EventManager::Call_OnResumeActionList(this);

    // So that a branch that ends at once leaves time for the others.
    waitedAnyFrame = true;
    ScriptBranch branch = NewBranch(0);
    for (int index : indices)
    {
        const bool isStep = index >= 0 && index < static_cast<int>(actions.size()) && actions[index];
        branch.index = index;
        branch.step = isStep ? actions[index] : nullptr;
        // The same branch object serves every index, so the AfterStep of an earlier round has to
        // be undone.
        branch.place = ScriptBranch::Place::BeforeStep;
        if (isStep && !rerunPreviousAction)
        {
            // The step isn't run again, so it is prepared here and the branch goes on behind it.
            PrepareStep(*branch.step);
            branch.place = ScriptBranch::Place::AfterStep;
        }
        scriptRunner.Start(branch);
        // Starting a branch may end this run; the remaining indices must not be started after
        // that.
        if (!IsCurrent(branch)) return;
    }
}

bool ActionList::AddResumeToManager(int startIndex)
{
    ActionListManager* manager = KickStarter::actionListManager();
    if (!manager)
    {
        WarnOfMissing("ActionListManager");
        return false;
    }
    manager->AddToList(this, true, startIndex);
    return true;
}

// --- Parameters ---

const ActionParameters& ActionList::GetParameters() const
{
    // Static because a reference to it is returned, which has to outlive the call.
    static const ActionParameters none;
    if (!useParameters) return none;
    if (source == ActionListSource::InScene) return parameters;
    if (!assetFile || !assetFile->useParameters) return none;
    return syncParamValues ? assetFile->GetParameters() : parameters;
}

// Returns the first match when IDs repeat, and null when there is none. The parameter stays owned
// by the collection.
ActionParameter* ActionList::GetParameter(int ID, const ActionParameters& parameters)
{
    for (const auto& parameter : parameters)
    {
        if (parameter->ID == ID) return parameter.get();
    }
    return nullptr;
}

ActionParameter* ActionList::GetParameter(const std::string& label, const ActionParameters& parameters)
{
    for (const auto& parameter : parameters)
    {
        if (parameter->label == label) return parameter.get();
    }
    return nullptr;
}

std::string ActionList::GetParameterData() const
{
    std::vector<std::string> values;
    for (const auto& parameter : GetParameters())
        values.push_back(parameter->GetSaveData());
    return engine::Join(values, parameterSeparator);
}

void ActionList::SetParameterData(const std::string& data)
{
    if (data.empty()) return;

    const std::vector<std::string> values = engine::Split(data, parameterSeparator);
    const ActionParameters& targets = GetParameters();
    // Values are matched by position, not by ID. With two saved values and three parameters, the
    // third keeps what it has.
    for (std::size_t index = 0; index < std::min(values.size(), targets.size()); ++index)
    {
        targets[index]->LoadData(values[index]);
    }
}

// --- Comments ---

void ActionList::PrintActionComment(const Action& action) const
{
    if (ShouldPrintComment(action)) action.PrintComment(this, nullptr);
}

bool ActionList::ShouldPrintComment(const Action& action)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    switch (settings->actionCommentLogging)
    {
    case ActionCommentLogging::Never: return false;
    case ActionCommentLogging::OnlyIfVisible: return action.showComment;
    case ActionCommentLogging::Always: return true;
    }
    // Reached only by a value outside the enumerators.
    return false;
}

// --- Layers ---

void ActionList::TurnOn()
{
    SetLayer(KickStarter::settingsManager()->hotspotLayer);
}

void ActionList::TurnOff()
{
    SetLayer(KickStarter::settingsManager()->deactivatedLayer);
}

void ActionList::SetLayer(const std::string& layerName)
{
    // An unknown name gives a negative index and leaves the layer as it is; 0 is a valid layer.
    if (const int layer = engine::layers.Find(layerName); layer >= 0) Owner().layer = layer;
}

// --- New lists ---

void ActionList::Initialise()
{
    actions = {GetDefaultAction()};
}

std::shared_ptr<Action> ActionList::GetDefaultAction()
{
    // Gives null when the default names no known class, so Initialise may leave one empty slot.
    return Action::CreateNew(ActionsManager::GetDefaultAction());
}

} // namespace Vel
