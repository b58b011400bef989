// Skipping cutscenes
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "characters/PlayerTemplate.h"
#include "engine/audio/AudioSource.h"
#include "events/EventManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeActionList.h"
#include "speech/Sound.h"
#include <algorithm>

namespace Vel
{

bool ActionListManager::IsInSkippableCutscene() const
{
    if (!IsGameplayBlocked()) return false;
    if (HasSkipQueue()) return true;

    return std::ranges::any_of(AllLists(),
                               [](const auto& record)
                               {
                                   if (!record->IsRunning()) return false;
                                   return record->actionListAsset ? record->actionListAsset->IsSkippable()
                                                                  : record->actionList->IsSkippable();
                               });
}

// --- The skip queue: the lists that one cutscene is made of ---

bool ActionListManager::HasSkipQueue() const
{
    return std::ranges::any_of(AllLists(),
                               [](const auto& record) { return record->IsRunning() && record->inSkipQueue; });
}

/// Also while only lists outside of it run on: those that have ended are skipped as well.
bool ActionListManager::IsSkipQueueOpen() const
{
    return std::ranges::any_of(AllLists(), &ActiveList::inSkipQueue);
}

std::shared_ptr<ActiveList> ActionListManager::CreateRecord(ActionList* list, bool addToSkipQueue, int startIndex)
{
    // A list that is not to be added was started by one in the queue, which starts it again when it is skipped.
    const bool isStartedByQueue = !addToSkipQueue && IsSkipQueueOpen();
    const auto record = std::make_shared<ActiveList>(list, CanAddToSkipQueue(list, addToSkipQueue), startIndex);
    record->isRepeatedBySkip = record->inSkipQueue || isStartedByQueue;
    return record;
}

bool ActionListManager::CanAddToSkipQueue(const ActionList* list, bool originalValue)
{
    if (!list->IsSkippable()) return false;
    if (IsSkipQueueOpen()) return originalValue;

    const Player* player = KickStarter::player();
    noPlayerOnStartQueue = !player;
    if (player) playerIDOnStartQueue = player->ID();
    return true;
}

bool ActionListManager::CanResetSkipVars(const ActionList* list) const
{
    const auto* copy = engine::Cast<RuntimeActionList>(list);
    const ActionListAsset* asset = copy ? copy->assetSource.Get() : nullptr;
    for (const auto& record : ListsWith(list))
    {
        if (record->IsFor(list) || record->IsFor(asset)) return record->CanResetSkipVars();
    }
    return true;
}

void ActionListManager::ResetSkipVars(bool ignoreBlockCheck)
{
    if (!ignoreBlockCheck && IsGameplayBlocked()) return;

    ignoreNextConversationSkip = false;
    for (const auto& record : AllLists())
    {
        const bool awaitsSkip = std::ranges::find(listsToSkip, record) != listsToSkip.end();
        if (!awaitsSkip) record->inSkipQueue = record->isRepeatedBySkip = false;
    }
    skippableCutsceneSpawnedObjects.clear();
    skippableCutsceneVariables.clear();
    GlobalVariables::BackupAll();
    if (LocalVariables* localVariables = KickStarter::localVariables()) localVariables->BackupAllValues();
}

void ActionListManager::RegisterCutsceneSpawnedObject(engine::SceneObject* object)
{
    if (!object || !IsInSkippableCutscene()) return;
    if (std::ranges::find(skippableCutsceneSpawnedObjects, object, &engine::Ref<engine::SceneObject>::Get) ==
        skippableCutsceneSpawnedObjects.end())
    {
        skippableCutsceneSpawnedObjects.push_back(object);
    }
}

void ActionListManager::RegisterCutsceneVariable(GVar* variable, const ActionList* list)
{
    const auto record = list ? GetActiveList(list) : nullptr;
    if (!record || !record->isRepeatedBySkip) return;
    if (std::ranges::find(skippableCutsceneVariables, variable, &engine::Ref<GVar>::Get) !=
        skippableCutsceneVariables.end())
    {
        return;
    }
    variable->BackupValue();
    skippableCutsceneVariables.push_back(variable);
}

// --- Skipping ---

void ActionListManager::EndCutscene()
{
    endCutscene.Stop();
    endCutscene = StartRoutine(EndCutsceneCo());
}

engine::Routine ActionListManager::EndCutsceneCo()
{
    if (!IsInSkippableCutscene()) co_return;

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isBlackedOut = settings && settings->blackOutWhenSkipping;
    if (isBlackedOut && KickStarter::mainCamera()) KickStarter::mainCamera()->ForceOverlayForFrames(400);

    if (EventManager* events = KickStarter::eventManager()) events->Call_OnSkipCutscene();
    StopSounds();
    co_await ReturnToQueuePlayer();

    if (SceneChanger* sceneChanger = KickStarter::sceneChanger())
    {
        for (engine::SceneObject* object : skippableCutsceneSpawnedObjects)
            sceneChanger->ScheduleForDeletion(object);
    }
    skippableCutsceneSpawnedObjects.clear();
    for (GVar* variable : skippableCutsceneVariables)
    {
        if (variable) variable->RestoreBackupValue();
    }
    skippableCutsceneVariables.clear();

    listsToSkip.clear();
    std::vector<std::shared_ptr<ActiveList>> toEnd;
    for (const auto& record : AllLists())
    {
        if (record->inSkipQueue) listsToSkip.push_back(record);
        else if (record->actionList && record->actionList->IsSkippable()) toEnd.push_back(record);
    }
    for (const auto& record : toEnd)
        record->Reset(true);
    while (!listsToSkip.empty())
    {
        const std::shared_ptr<ActiveList> record = listsToSkip.front();
        listsToSkip.pop_front();
        record->Skip();
        while (AreAnyListsSkipping())
            co_await engine::NextFrame();
    }

    if (isBlackedOut && KickStarter::mainCamera()) KickStarter::mainCamera()->ForceOverlayForFrames(0);
}

bool ActionListManager::AreAnyListsSkipping() const
{
    return std::ranges::any_of(AllLists(), [](const auto& record)
                               { return record->actionList && record->actionList->IsSkipping(); });
}

void ActionListManager::StopSounds() const
{
    for (Sound* sound : EngineVersionHandler::FindObjectsOfType<Sound>())
    {
        const engine::AudioSource* source = sound->audioSource();
        if (source && !source->loop && sound->soundType != SoundType::Music) sound->Stop();
    }
}

/// The cutscene may have switched players; it is skipped with the one whom it began with.
engine::Routine ActionListManager::ReturnToQueuePlayer()
{
    SettingsManager* settings = KickStarter::settingsManager();
    if (!settings || settings->playerSwitching == PlayerSwitching::DoNotAllow) co_return;
    if (noPlayerOnStartQueue || playerIDOnStartQueue < 0) co_return;

    Player* current = KickStarter::player();
    if (current && current->ID() == playerIDOnStartQueue) co_return;

    PlayerTemplate* playerTemplate = settings->GetPlayerTemplate(playerIDOnStartQueue);
    if (!playerTemplate) co_return;

    if (current) current->Halt(true);
    engine::Ref<Player> player = playerTemplate->GetSceneInstance();
    PlayerSpawner* spawner = KickStarter::playerSpawner();
    if (!player && spawner)
        co_await spawner->SpawnPlayerCo(playerTemplate, [&player](Player* spawned) { player = spawned; });
    KickStarter::SetPlayer(player);
}

} // namespace Vel
