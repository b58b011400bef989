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
#include "speech/Conversation.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionList)

namespace Vel
{

void ActionList::OnCreated()
{
    std::erase(parameters, nullptr);
    DownloadParameters();
}

void ActionList::DownloadParameters()
{
    if (source != ActionListSource::AssetFile) return;

    actions.clear();
    if (!assetFile || assetFile->actions.empty()) return;

    actions = assetFile->actions;
    for (const auto& action : actions)
    {
        if (action) action->isAssetFile = false;
    }

    const bool hadParameters = useParameters;
    useParameters = assetFile->useParameters;
    if (!useParameters || syncParamValues) return;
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
    if (index >= static_cast<int>(actions.size())) return Kill();
    if (index == 0 && triggerTime > 0)
    {
        start = StartRoutine(PauseUntilStart(addToSkipQueue));
        return;
    }
    ResetList();
    ResetSkips();
    BeginActionList(index, addToSkipQueue);
}

bool ActionList::CanRun() const
{
    if (Owner().IsActive()) return true;

    VelDebug::LogWarning("Cannot run ActionList '" + GetName() + "' because its scene object is disabled.", this);
    return false;
}

engine::Routine ActionList::PauseUntilStart(bool addToSkipQueue)
{
    co_await engine::Seconds(triggerTime);
    ResetList();
    ResetSkips();
    BeginActionList(0, addToSkipQueue);
}

void ActionList::BeginActionList(int index, bool addToSkipQueue)
{
    pauseWhenActionFinishes = false;
    ActionListManager* manager = KickStarter::actionListManager();
    if (!manager) return WarnOfMissing("ActionListManager");

    manager->AddToList(this, addToSkipQueue, index);
    AnnounceBegin(nullptr, index);
}

void ActionList::AnnounceBegin(ActionListAsset* asset, int index)
{
    if (EventManager* events = KickStarter::eventManager())
        events->Call_OnBeginActionList(this, asset, index, isSkipping);

    // Who heard of it may have ended the list.
    const ActionListManager* manager = KickStarter::actionListManager();
    if (manager && manager->IsListRegistered(this)) StartBranch({index});
}

void ActionList::WarnOfMissing(const std::string& manager) const
{
    VelDebug::LogWarning("Cannot run " + GetName() + " because no " + manager + " was found.", &Owner());
}

// --- Ending ---

void ActionList::Kill()
{
    StopAllRoutines();
    if (ActionListManager* manager = KickStarter::actionListManager()) manager->EndList(this);
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnEndActionList(this, nullptr, isSkipping);
}

void ActionList::ResetList()
{
    ++runNumber;
    isSkipping = false;
    waitedAnyFrame = false;
    skippedSteps = 0;
    parallelSkipOutputs = 0;
    StopAllRoutines();
    for (const auto& action : actions)
    {
        if (action) action->Reset(this);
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
    if (isSkipping && parallelSkipOutputs > 0) return true;
    return std::ranges::any_of(actions, [](const auto& action) { return action && action->isRunning; });
}

bool ActionList::Contains(const Action* action) const
{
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
    if (actionListType == ActionListType::RunInBackground) return Interact(index, false);
    if (index < 0 || index >= static_cast<int>(actions.size())) return;
    if (!isSkippable) return Interact();
    if (isSkipping || !CanRun()) return;

    ResetList();
    const ActionListManager* manager = KickStarter::actionListManager();
    if (manager && manager->CanResetSkipVars(this)) ResetSkips();
    isSkipping = true;
    BeginActionList(index, false);
}

// --- Pausing ---

void ActionList::Pause()
{
    resumeIndices.clear();
    pauseWhenActionFinishes = true;
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnPauseActionList(this);
}

void ActionList::FinishPause()
{
    if (ActionListManager* manager = KickStarter::actionListManager())
        manager->AssignResumeIndices(this, resumeIndices);
    CheckEndCutscene();
}

void ActionList::Resume(int startIndex, const std::vector<int>& indices, const std::string& parameterData,
                        bool rerunPreviousAction)
{
    resumeIndices = indices;
    if (indices.empty())
    {
        Kill();
        return Interact();
    }
    ResetList();
    ResetSkips();
    SetParameterData(parameterData);
    pauseWhenActionFinishes = false;
    if (!AddResumeToManager(startIndex)) return;

    if (EventManager* events = KickStarter::eventManager()) events->Call_OnResumeActionList(this);

    // So that a branch that ends at once leaves time for the others.
    waitedAnyFrame = true;
    const int run = runNumber;
    for (int index : indices)
    {
        const bool isStep = index >= 0 && index < static_cast<int>(actions.size()) && actions[index];
        if (rerunPreviousAction || !isStep)
        {
            StartBranch({index});
        }
        else
        {
            const std::shared_ptr<Action> action = actions[index];
            PrepareStep(*action);
            if (const auto next = EndAction(*action, index)) StartBranch(*next);
        }
        if (run != runNumber) return;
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
    static const ActionParameters none;
    if (!useParameters) return none;
    if (source == ActionListSource::InScene) return parameters;
    if (!assetFile || !assetFile->useParameters) return none;
    return syncParamValues ? assetFile->GetParameters() : parameters;
}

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
    if (!settings) return false;

    switch (settings->actionCommentLogging)
    {
    case ActionCommentLogging::Never: return false;
    case ActionCommentLogging::OnlyIfVisible: return action.showComment;
    case ActionCommentLogging::Always: return true;
    }
    return false;
}

// --- Layers ---

void ActionList::TurnOn()
{
    if (const SettingsManager* settings = KickStarter::settingsManager()) SetLayer(settings->hotspotLayer);
}

void ActionList::TurnOff()
{
    if (const SettingsManager* settings = KickStarter::settingsManager()) SetLayer(settings->deactivatedLayer);
}

void ActionList::SetLayer(const std::string& layerName)
{
    if (const int layer = engine::layers.Find(layerName); layer >= 0) Owner().layer = layer;
}

// --- New lists ---

void ActionList::Initialise()
{
    actions = {GetDefaultAction()};
}

std::shared_ptr<Action> ActionList::GetDefaultAction()
{
    return Action::CreateNew(ActionsManager::GetDefaultAction());
}

} // namespace Vel
