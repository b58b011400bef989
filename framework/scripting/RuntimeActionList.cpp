#include "scripting/RuntimeActionList.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "menus/PlayerMenus.h"
#include "scripting/Action.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::RuntimeActionList)

namespace Vel
{
namespace
{

/// Their cross references lead to each other, as those of the originals do.
std::vector<std::shared_ptr<Action>> CopySteps(const std::vector<std::shared_ptr<Action>>& steps)
{
    std::vector<std::shared_ptr<Action>> copies;
    engine::Copy copy;
    for (const auto& step : steps)
    {
        auto& duplicate = copies.emplace_back();
        if (!step) continue;

        duplicate.reset(static_cast<Action*>(step->GetType().Create()));
        copy.Map(*step, *duplicate);
        copy.Fields(step.get(), duplicate.get(), step->GetType());
    }
    copy.FollowReferences();
    return copies;
}

} // namespace

void RuntimeActionList::DownloadActions(ActionListAsset& asset, Conversation* endConversation, int index, bool doSkip,
                                        bool addToSkipQueue, bool dontRun)
{
    assetSource = &asset;
    useParameters = asset.useParameters;
    parameters.clear();
    for (const auto& parameter : asset.GetParameters())
    {
        parameters.push_back(std::make_shared<ActionParameter>(*parameter, true));
    }
    unfreezePauseMenus = asset.unfreezePauseMenus;
    actionListType = asset.actionListType;
    isSkippable = asset.IsSkippable();
    conversation = endConversation;

    actions = asset.canRunMultipleInstances ? CopySteps(asset.actions) : asset.actions;
    asset.AfterDownloading();

    // Before it runs, since it may end at once.
    if (SurvivesSceneChanges()) engine::scenes.KeepAcrossLoads(Owner());
    if (dontRun) return;
    if (doSkip) Skip(index);
    else Interact(index, addToSkipQueue);
}

void RuntimeActionList::DestroySelf()
{
    if (!isHeld) engine::Destroy(&Owner());
}

void RuntimeActionList::BeginActionList(int index, bool addToSkipQueue)
{
    ActionListAssetManager* manager = KickStarter::actionListAssetManager();

    manager->AddToList(this, assetSource, addToSkipQueue, index, isSkipping);
    AnnounceBegin(assetSource, index);
}

void RuntimeActionList::Kill()
{
    StopBranches();
    KickStarter::actionListAssetManager()->EndAssetList(this);
    EventManager::Call_OnEndActionList(this, assetSource, isSkipping);
}

void RuntimeActionList::ReturnLastResultToSource(int output, int index)
{
    if (assetSource && index < static_cast<int>(assetSource->actions.size()) && assetSource->actions[index])
        assetSource->actions[index]->SetLastResult(output);
}

void RuntimeActionList::FinishPause()
{
    KickStarter::actionListAssetManager()->AssignResumeIndices(this, resumeIndices);
}

void RuntimeActionList::PrintActionComment(const Action& action) const
{
    if (ShouldPrintComment(action)) action.PrintComment(this, assetSource);
}

/// The run keeps the record that it goes on from.
bool RuntimeActionList::AddResumeToManager(int /*startIndex*/)
{
    if (KickStarter::actionListAssetManager()) return true;

    WarnOfMissing("ActionListAssetManager");
    return false;
}

/// Scenes come and go, also such as have no list manager.
std::shared_ptr<ActiveList> RuntimeActionList::FindRecord() const
{
    const ActionListAssetManager* manager = KickStarter::actionListAssetManager();
    return manager->GetActiveList(this);
}

bool RuntimeActionList::RunsWhilePaused() const
{
    if (actionListType != ActionListType::PauseGameplay || unfreezePauseMenus) return false;

    const PlayerMenus* menus = KickStarter::playerMenus();
    return menus->ArePauseMenusOn(nullptr);
}

// --- Scene changes ---

bool RuntimeActionList::SurvivesSceneChanges() const
{
    return assetSource && assetSource->canSurviveSceneChanges && !assetSource->IsSkippable();
}

void RuntimeActionList::OnBeforeChangeScene()
{
    if (SurvivesSceneChanges()) isChangingScene = true;
    else Kill();
}

} // namespace Vel
