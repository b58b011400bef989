/*
 * Keeps the records of lists that belong to scenes, and answers for those of assets too by asking
 * ActionListAssetManager. Lists are registered with AddToList; when one ends, OnEndActionList
 * purges the records that are no longer needed, which may bring about an autosave. That autosave
 * waits until no script blocks the player and no conversation holds a list. When the manager is
 * disabled, its records go to the next manager, directly or through handedOver, and an autosave
 * that is due is made or handed on with them.
 */
#include "scripting/ActionListManager.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include "scripting/Action.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActiveList.h"
#include "scripting/RuntimeActionList.h"
#include "scripting/ScriptRunner.h"
#include "speech/Conversation.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::ActionListManager)

namespace Vel
{

// Ending a list may change the records, so the walks that end some go through a copy.

namespace
{

/// Of a manager that has gone before its successor is there: a sub-scene may run on as the main scene.
std::vector<std::shared_ptr<ActiveList>> handedOver;
/// A script that asked for an autosave has led to the next scene, and others go on there.
bool isAutosaveHandedOver = false;

} // namespace

void ActionListManager::OnEnabled()
{
    // Emptied while it is read, so that no later manager takes the same records again.
    for (auto& record : std::exchange(handedOver, {}))
    {
        // Records whose list went with its scene are dropped here; those of lists that live on are
        // kept.
        if (record->actionList) activeLists.push_back(std::move(record));
    }
    Listen(EventManager::OnEndActionList, &ActionListManager::OnEndActionList);
    Listen(EventManager::OnManuallyTurnVelOff, &ActionListManager::KillAllLists);
    // Comes after the records are taken over, because AutosaveAfterScripts looks at them to decide
    // whether to wait.
    if (std::exchange(isAutosaveHandedOver, false)) AutosaveAfterScripts();
}

void ActionListManager::OnDisabled()
{
    // A list that leads to another scene ends with this one.
    const bool endsWithSave = std::ranges::any_of(activeLists, [](const auto& record)
                                                  { return record->IsRunning() && record->actionList->autosaveAfter; });
    // A save is due if the routine still waits for its moment, or if a running list was to save at
    // its end. It is made only when the same game goes on elsewhere, not when another one is
    // loaded or begun.
    if ((autosave.IsRunning() || endsWithSave) && LeadsOn())
    {
        // Lists of assets are recorded in a manager that is kept across scene loads. If one of
        // them still blocks the player, the save is left to the next manager; otherwise it is made
        // now.
        isAutosaveHandedOver = KickStarter::actionListAssetManager()->IsGameplayBlocked();
        if (!isAutosaveHandedOver) SaveSystem::SaveAutoSave();
    }

    // If another manager has taken over already, its OnEnabled may have run, so it gets the
    // records directly. Otherwise they wait in handedOver.
    ActionListManager* successor = KickStarter::actionListManager();
    auto& heirs = successor && successor != this ? successor->activeLists : handedOver;
    heirs.insert(heirs.end(), activeLists.begin(), activeLists.end());
    activeLists.clear();
}

std::vector<std::shared_ptr<ActiveList>> ActionListManager::AllLists() const
{
    // A copy of both sets, so callers may end lists while they walk through it.
    std::vector<std::shared_ptr<ActiveList>> records = activeLists;
    if (const ActionListAssetManager* assets = KickStarter::actionListAssetManager())
        records.insert(records.end(), assets->ActiveLists().begin(), assets->ActiveLists().end());
    return records;
}

// --- Runs ---

void ActionListManager::AddToList(ActionList* list, bool addToSkipQueue, int startIndex)
{
    // A list has one record here, so starting it again replaces that of its last run, along with
    // any resume indices in it.
    std::erase_if(activeLists, [&](const auto& record) { return record->IsFor(list); });
    activeLists.push_back(std::make_shared<ActiveList>(list, CanAddToSkipQueue(list, addToSkipQueue), startIndex));
}

void ActionListManager::AddToList(std::shared_ptr<ActiveList> record)
{
    activeLists.push_back(std::move(record));
}

std::shared_ptr<ActiveList> ActionListManager::GetActiveList(const ActionList* list) const
{
    const ActionListAssetManager* assets = KickStarter::actionListAssetManager();
    // Runs of assets are recorded in the other manager, so the callers of this method needn't tell
    // the two kinds apart.
    if (engine::Cast<RuntimeActionList>(list)) return assets->GetActiveList(list);

    const auto found = std::ranges::find_if(activeLists, [&](const auto& record) { return record->IsFor(list); });
    return found == activeLists.end() ? nullptr : *found;
}

bool ActionListManager::IsListRunning(const ActionList* list) const
{
    const std::shared_ptr<ActiveList> record = GetActiveList(list);
    return record && record->IsRunning();
}

bool ActionListManager::IsListRegistered(const ActionList* list) const
{
    // Unlike IsListRunning, this is also true of a paused list, whose record is kept.
    return GetActiveList(list) != nullptr;
}

void ActionListManager::EndList(const ActionList* list)
{
    if (const std::shared_ptr<ActiveList> record = GetActiveList(list)) record->End();
}

void ActionListManager::KillAllLists()
{
    // Stopped first, so that an autosave still waiting doesn't take place once the scripts have
    // been cut off.
    autosave.Stop();
    for (const auto& record : AllLists())
        record->Reset(true);
}

void ActionListManager::KillAll()
{
    if (ActionListManager* manager = KickStarter::actionListManager()) manager->KillAllLists();
}

void ActionListManager::KillAllFromScene(int sceneIndex)
{
    for (const auto& record : std::vector(activeLists))
    {
        // Leaves out records without a list, which have no owner to ask for its scene, and those
        // that run an asset.
        if (!record->actionList || record->actionListAsset) continue;
        if (EngineVersionHandler::GetSceneIndexFromSceneObject(&record->actionList->Owner()) == sceneIndex)
            record->Reset(true);
    }
}

void ActionListManager::KillAllFromScene(const std::string& sceneName)
{
    for (const auto& record : std::vector(activeLists))
    {
        if (!record->actionList || record->actionListAsset) continue;
        if (EngineVersionHandler::GetSceneNameFromSceneObject(&record->actionList->Owner()) == sceneName)
            record->Reset(true);
    }
}

void ActionListManager::AssignResumeIndices(const ActionList* list, const std::vector<int>& indices)
{
    for (const auto& record : activeLists)
    {
        // These are the places where a later Resume goes on, so the record has to be there still
        // when the list pauses.
        if (record->IsFor(list)) record->SetResumeIndices(indices);
    }
}

void ActionListManager::Resume(ActionList* list, bool rerunPausedActions)
{
    if (!list || IsListRunning(list)) return;

    // Having a record is enough to resume from it; a list that is unknown here starts from the
    // beginning.
    if (const std::shared_ptr<ActiveList> record = GetActiveList(list)) record->Resume(nullptr, rerunPausedActions);
    else list->Interact();
}

// --- Whether the player can act ---

bool ActionListManager::IsGameplayBlocked(const Action* actionToIgnore, bool showSaveDebug) const
{
    const ActionListAssetManager* assets = KickStarter::actionListAssetManager();
    const auto isBlocking = [&](const auto& record, const std::string& kind)
    {
        // PausesGameplay has to come first, as the list is dereferenced right after it. The list
        // that holds the ignored step doesn't block, so a step can ask this about the others.
        if (!record->PausesGameplay() || record->actionList->Contains(actionToIgnore) || IsPending(record))
            return false;

        if (showSaveDebug)
        {
            VelDebug::LogWarning("Cannot save at this time - the " + kind + " '" + record->actionList->GetName() +
                                     "' is blocking gameplay.",
                                 record->actionList);
        }
        return true;
    };

    // Lists of the scene are asked before those of assets, and the search ends at the first that
    // blocks, so at most one warning is logged for each call.
    for (const auto& record : activeLists)
    {
        if (isBlocking(record, "ActionList")) return true;
    }
    return std::ranges::any_of(assets->ActiveLists(),
                               [&](const auto& record) { return isBlocking(record, "ActionListAsset"); });
}

bool ActionListManager::AreAnyListsRunning() const
{
    return std::ranges::any_of(AllLists(), &ActiveList::IsRunning);
}

bool ActionListManager::IsGameplayBlockedAndUnfrozen() const
{
    return std::ranges::any_of(AllLists(), [](const auto& record)
                               { return record->CanUnfreezePauseMenus() && record->IsRunning(); });
}

bool ActionListManager::NestedAwaitingActiveList::operator==(const NestedAwaitingActiveList& other) const
{
    // The same record may wait on several conversations or lists at once, so an entry counts as
    // the same only if all three agree.
    return activeList == other.activeList && conversation == other.conversation && actionList == other.actionList;
}

void ActionListManager::SetActionPendingState(const NestedAwaitingActiveList& entry, bool state)
{
    // Setting the same state twice changes nothing. The iterator is used only for erasing, and
    // then nothing has been added before, so it is still valid.
    const auto found = std::ranges::find(nestedAwaitingActiveLists, entry);
    const bool isPending = found != nestedAwaitingActiveLists.end();
    if (state && !isPending) nestedAwaitingActiveLists.push_back(entry);
    if (!state && isPending) nestedAwaitingActiveLists.erase(found);
}

bool ActionListManager::IsNestedAwaiting(const std::shared_ptr<ActiveList>& record) const
{
    // Goes by the record alone, whichever conversation or list it waits for, and whether or not
    // that conversation is still open.
    return std::ranges::find(nestedAwaitingActiveLists, record, &NestedAwaitingActiveList::activeList) !=
           nestedAwaitingActiveLists.end();
}

/// Whether it waits for a conversation that is open.
bool ActionListManager::IsPending(const std::shared_ptr<ActiveList>& record) const
{
    // An entry without a conversation counts as pending for as long as it is there. One with a
    // conversation counts only while that holds a list.
    return std::ranges::any_of(
        nestedAwaitingActiveLists, [&](const NestedAwaitingActiveList& entry)
        { return entry.activeList == record && (!entry.conversation || entry.conversation->HoldsList()); });
}

// --- Autosaves ---

/// Whether the same game goes on in another scene.
bool ActionListManager::LeadsOn()
{
    const SceneChanger* changer = KickStarter::sceneChanger();
    const SaveSystem* saves = KickStarter::saveSystem();
    const StateHandler* state = KickStarter::stateHandler();
    // During shutdown or start-up some of these may be missing; then nothing leads on, and no save
    // is made.
    if (!changer || !saves || !state || !changer->IsLoading() || state->IsNewGame()) return false;

    // Loading a saved game also changes scenes, but an autosave then would mix the old game with
    // the one being loaded. A mere switch of player goes on with the same game.
    return saves->loadingGame() == LoadingGame::No || saves->loadingGame() == LoadingGame::JustSwitchingPlayer;
}

void ActionListManager::OnEndActionList(ActionList* /*list*/, ActionListAsset* /*asset*/, bool /*isSkipping*/)
{
    // The skip state is settled before the purge, since the purge may lead to an autosave that
    // asks whether a script is left.
    ResetSkipVars(false);
    PurgeLists();
}

void ActionListManager::PurgeLists()
{
    const auto hasEnded = [](const auto& record) { return !record->IsNecessary(); };
    // Has to be found out before the records are erased, as it is read from them. Only records of
    // this manager are looked at, and of these only the ones about to go.
    const bool shouldSave =
        std::ranges::any_of(activeLists, [&](const auto& record)
                            { return hasEnded(record) && record->actionList && record->actionList->autosaveAfter; });
    std::erase_if(activeLists, hasEnded);
    KickStarter::actionListAssetManager()->PurgeLists();
    // Comes after both purges, so that lists which have ended don't count as scripts still to
    // come.
    if (shouldSave) AutosaveAfterScripts();
}

void ActionListManager::AutosaveAfterScripts()
{
    // One waiting routine is enough for several lists that end one after another; they share a
    // single save.
    if (autosave.IsRunning()) return;

    // With nothing left to wait for, the save is made within this call rather than at the end of
    // the frame.
    if (IsAnyScriptLeft()) autosave = StartRoutine(AutosaveWhenPlayerCanAct());
    else SaveSystem::SaveAutoSave();
}

engine::Routine ActionListManager::AutosaveWhenPlayerCanAct()
{
    // Waits for at least one end of frame, so that what starts in the same frame as the list ended
    // is noticed. Both conditions are tested again each frame, since a new script may begin in the
    // meantime.
    do
        co_await engine::EndOfFrame();
    while (!KickStarter::stateHandler()->IsInGameplay() || IsAnyScriptLeft());
    SaveSystem::SaveAutoSave();
}

/// Whether something of the story is still to come, which a save would lose.
bool ActionListManager::IsAnyScriptLeft() const
{
    const auto holdsList = [](const Conversation* conversation) { return conversation->HoldsList(); };
    // Three things can still come: what the script runner has skipped, a list that pauses
    // gameplay, and a list that a conversation holds until it is over. Lists that run in the
    // background don't delay the save.
    return scriptRunner.HasSkipped() || std::ranges::any_of(AllLists(), &ActiveList::PausesGameplay) ||
           std::ranges::any_of(engine::scenes.FindAll<Conversation>(true), holdsList);
}

// --- Saving ---

std::string ActionListManager::GetSaveData(const SubScene* subScene)
{
    // The purge may itself ask for an autosave, if a list with autosaveAfter has ended since the
    // last one.
    PurgeLists();

    std::vector<std::string> texts;
    // Each record gives one text, joined by the same sign at which LoadData splits them again.
    for (const auto& record : activeLists)
        texts.push_back(record->GetSaveData(subScene));
    return engine::Join(texts, "|");
}

void ActionListManager::LoadData(const std::string& data, const SubScene* subScene)
{
    // Without a sub-scene the data replaces what is known. With one it is added, so the records of
    // the main scene and of other sub-scenes stay.
    if (!subScene) activeLists.clear();
    for (const std::string& record : engine::Split(data, "|"))
        ActiveList::LoadData(record, subScene);
}

void ActionListManager::DrawStatus() const
{
    if (std::ranges::none_of(activeLists, [](const auto& record) { return record->IsRunning(); })) return;

    engine::gui.Label("ActionLists running:");
    for (const auto& record : activeLists)
        record->ShowGUI();
}

} // namespace Vel
