/*
 * Keeps one record for each known run of a list asset, and starts, ends, pauses, resumes and saves
 * runs through these records. AddToList registers a run and clears away the asset's others where
 * they may not run together. A paused run leaves its resume indices in its record, from which
 * Resume later builds a new scene object and list. Records that are no longer necessary stay until
 * PurgeLists drops them, so a record being here doesn't mean that its list runs. Scene changes are
 * passed on to the running lists.
 */
#include "scripting/ActionListAssetManager.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/RuntimeActionList.h"
#include "speech/Conversation.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionListAssetManager)

namespace Vel
{

// Ending a list may change the records, so the walks that end some go through a copy.

void ActionListAssetManager::AddToList(RuntimeActionList* runtimeActionList, ActionListAsset* asset,
                                       bool addToSkipQueue, int startIndex, bool removeMultipleInstances)
{
    std::erase_if(activeLists, [&](const auto& record) { return record->IsFor(runtimeActionList); }); // of its last run
    // The flag removes the asset's other runs even when the asset allows several at once.
    if (!asset || !asset->canRunMultipleInstances || removeMultipleInstances)
    {
        const auto isOther = [&](const auto& record) { return record->IsFor(asset); };
        // The records leave activeLists before they are reset, so whatever Reset leads to no
        // longer finds them here. The copy keeps them alive until then.
        const std::vector<std::shared_ptr<ActiveList>> before = activeLists;
        std::erase_if(activeLists, isOther);
        for (const auto& record : before)
        {
            if (isOther(record)) record->Reset(false);
        }
    }
    // There may be no ActionListManager at this moment; the run is then registered outside the
    // skip queue.
    const ActionListManager* manager = KickStarter::actionListManager();
    const bool isInQueue = manager && manager->CanAddToSkipQueue(runtimeActionList, addToSkipQueue);
    activeLists.push_back(std::make_shared<ActiveList>(runtimeActionList, isInQueue, startIndex));
}

void ActionListAssetManager::AddToList(std::shared_ptr<ActiveList> record)
{
    activeLists.push_back(std::move(record));
}

std::shared_ptr<ActiveList> ActionListAssetManager::GetActiveList(const ActionList* list) const
{
    // Searches by list, not by asset, so that runs of the same asset are told apart.
    const auto found = std::ranges::find_if(activeLists, [&](const auto& record) { return record->IsFor(list); });
    return found == activeLists.end() ? nullptr : *found;
}

bool ActionListAssetManager::IsListRunning(const ActionListAsset* asset) const
{
    return GetNumInstances(asset) > 0;
}

int ActionListAssetManager::GetNumInstances(const ActionListAsset* asset) const
{
    // Paused runs and those kept for another reason have records too, but don't count.
    return static_cast<int>(std::ranges::count_if(activeLists, [&](const auto& record)
                                                  { return record->IsFor(asset) && record->IsRunning(); }));
}

bool ActionListAssetManager::IsGameplayBlocked() const
{
    return std::ranges::any_of(activeLists, &ActiveList::PausesGameplay);
}

// --- Ending ---

int ActionListAssetManager::EndAssetList(const ActionListAsset* asset, const Action* action, bool forceEndAll)
{
    if (!asset) return 0;

    int count = 0;
    // Ending a list can remove records from activeLists during the walk, so it goes by index and
    // holds its own pointer to the current record.
    for (std::size_t index = 0; index < activeLists.size();)
    {
        const std::shared_ptr<ActiveList> record = activeLists[index++];
        if (!record->IsFor(asset)) continue;
        // Lets a step end the other runs of its asset without ending the one it belongs to.
        if (record->actionList && record->actionList->Contains(action)) continue;

        // PurgeLists keeps records that are still necessary, so this has to come before End for
        // the record to go.
        record->ClearNecessity();
        const std::size_t before = activeLists.size();
        record->End();
        // The size tells whether the record has gone. If not, it isn't counted, and the walk moves
        // on, as the index has been raised already.
        if (activeLists.size() == before)
        {
            VelDebug::LogWarning("Ended asset " + asset->name + ", but ActiveList data is retained.", asset);
            continue;
        }
        ++count;
        // With three runs of an asset that allows several, a plain call ends one and returns 1;
        // with forceEndAll it goes on and returns 3 once their records are gone.
        if (asset->canRunMultipleInstances && !forceEndAll) return count;
        // The remaining records may have moved, so the search starts again from the front.
        index = 0;
    }
    return count;
}

void ActionListAssetManager::EndAssetList(const RuntimeActionList* runtimeActionList)
{
    if (const std::shared_ptr<ActiveList> record = GetActiveList(runtimeActionList)) record->End();
}

void ActionListAssetManager::PurgeLists()
{
    std::erase_if(activeLists, [](const auto& record) { return !record->IsNecessary(); });
}

// --- Pausing ---

std::vector<RuntimeActionList*> ActionListAssetManager::Pause(const ActionListAsset* asset)
{
    std::vector<RuntimeActionList*> paused;
    for (const auto& record : std::vector(activeLists))
    {
        // A record can outlive its list, so there may be none to pause.
        auto* list = record->IsFor(asset) ? engine::Cast<RuntimeActionList>(record->actionList) : nullptr;
        if (!list || !record->isRunning) continue;

        // This just asks for the pause: the steps under way finish first, and the places to go on
        // from arrive later through AssignResumeIndices.
        list->Pause();
        record->UpdateParameterData();
        paused.push_back(list);
    }
    return paused;
}

void ActionListAssetManager::AssignResumeIndices(const RuntimeActionList* runtimeActionList,
                                                 const std::vector<int>& resumeIndices)
{
    for (const auto& record : activeLists)
    {
        if (!record->IsFor(runtimeActionList)) continue;

        record->SetResumeIndices(resumeIndices);
        record->UpdateParameterData(); // its last steps may have changed them
    }
}

void ActionListAssetManager::Resume(ActionListAsset* asset, bool rerunPausedActions)
{
    // An asset that can't run several times at once is left alone while it runs.
    if (!asset || (IsListRunning(asset) && !asset->canRunMultipleInstances)) return;

    bool isResumed = false;
    for (const auto& record : std::vector(activeLists))
    {
        // Without resume indices there is no place to go on from, so such a record is passed over.
        if (!record->IsFor(asset) || record->IsRunning() || record->resumeIndices.empty()) continue;

        isResumed = true;
        // Counted anew for each record, as the runs resumed before may count by now. The first
        // object of an asset named Intro is called Intro, and with one instance running the next
        // is Intro 1.
        const int running = GetNumInstances(asset);
        engine::SceneObject& object =
            engine::scenes.CreateObject(running == 0 ? asset->name : asset->name + " " + std::to_string(running));
        auto& list = object.AddComponent<RuntimeActionList>();
        // The new list gets its steps, start index and conversation before the record sets it
        // going. These come from the record where they belong to the run rather than the asset.
        list.DownloadActions(*asset, record->conversationOnEnd, record->startIndex, false, record->inSkipQueue, true);
        record->Resume(&list, rerunPausedActions);
        // Several paused runs can go on together only if the asset allows it; otherwise the first
        // one found is enough.
        if (!asset->canRunMultipleInstances) break;
    }
    // Starting from the beginning is the last resort, for when no record could be resumed and
    // nothing of the asset runs.
    if (isResumed || IsListRunning(asset)) return;

    VelDebug::LogWarning("No resume data found for '" + asset->name + " (" + asset->GetType().GetName() +
                             ")' - running from start.",
                         asset);
    AdvGame::RunActionListAsset(asset);
}

// --- Scene changes ---

void ActionListAssetManager::OnEnabled()
{
    Listen(EventManager::OnBeforeChangeScene, &ActionListAssetManager::OnBeforeChangeScene);
    Listen(EventManager::OnAfterChangeScene, &ActionListAssetManager::OnAfterChangeScene);
}

std::vector<RuntimeActionList*> ActionListAssetManager::GetRuns() const
{
    // The pointers are gathered first, so the callers don't walk activeLists while the lists react
    // to the scene change.
    std::vector<RuntimeActionList*> runs;
    for (const auto& record : activeLists)
    {
        // The cast is unchecked: it relies on the records here belonging to runtime lists, and on
        // a running record having its list.
        if (record->IsRunning()) runs.push_back(static_cast<RuntimeActionList*>(record->actionList.Get()));
    }
    return runs;
}

void ActionListAssetManager::OnBeforeChangeScene(const std::string& /*nextSceneName*/)
{
    for (RuntimeActionList* list : GetRuns())
        list->OnBeforeChangeScene();
}

void ActionListAssetManager::OnAfterChangeScene(LoadingGame /*loadingGame*/)
{
    for (RuntimeActionList* list : GetRuns())
        list->OnAfterChangeScene();
}

// --- Saving ---

std::string ActionListAssetManager::GetSaveData()
{
    // Records that have served their purpose are dropped first, so they don't end up in the save.
    PurgeLists();

    std::string data;
    for (const auto& record : activeLists)
    {
        const std::string text = record->GetSaveData(nullptr);
        if (text.empty()) continue;

        data += text;
        if (record != activeLists.back()) data += "|";
    }
    return data;
}

void ActionListAssetManager::LoadData(const std::string& data)
{
    // The loaded state replaces the current records. This manager belongs to no sub-scene, hence
    // the null pointer for each record.
    activeLists.clear();
    for (const std::string& record : engine::Split(data, "|"))
        ActiveList::LoadData(record, nullptr);
}

void ActionListAssetManager::DrawStatus() const
{
    if (std::ranges::none_of(activeLists, &ActiveList::IsRunning)) return;

    engine::gui.Label("ActionList Assets running:");
    // Once something runs, the records of paused lists are shown as well.
    for (const auto& record : activeLists)
        record->ShowGUI();
}

} // namespace Vel
