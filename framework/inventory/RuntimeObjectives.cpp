/*
 * Moves objectives through their states and keeps their instances in two lists, one of the present
 * player's own and one shared. New instances are announced through the event manager, and
 * OnObjectiveUpdate answers updates by starting sub-objectives and by leading parents on. Parents
 * are led through SetObjectiveState again, so one change can set off a nested chain, which
 * stepsUnderWay keeps from going round in circles. Both lists are saved as text. The objectives of
 * a player who isn't the present one exist just as such text, which is read, changed and written
 * back.
 */
#include "inventory/RuntimeObjectives.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/MainData.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include <algorithm>

REGISTER_TYPE(Vel::RuntimeObjectives)

namespace Vel
{
namespace
{

using Instances = RuntimeObjectives::ObjectiveInstances;

// Instances without a linked objective are passed over before their ID is asked for. The first
// match wins.
std::shared_ptr<ObjectiveInstance> FindInstance(const Instances& instances, int objectiveID)
{
    const auto found = std::ranges::find_if(instances, [=](const auto& one)
                                            { return one->linkedObjective && one->ObjectiveID() == objectiveID; });
    return found == instances.end() ? nullptr : *found;
}

// The separator must be the one at which ReadInstances splits. The order of the list is kept.
std::string WriteInstances(const Instances& instances)
{
    std::vector<std::string> records;
    for (const auto& instance : instances)
        records.push_back(instance->SaveData());
    return engine::Join(records, "|");
}

/// Without those whose objective no longer exists.
Instances ReadInstances(const std::string& text)
{
    Instances instances;
    for (const std::string& record : engine::Split(text, "|"))
    {
        auto instance = std::make_shared<ObjectiveInstance>(record);
        if (instance->linkedObjective) instances.push_back(std::move(instance));
    }
    return instances;
}

/// None, after a warning, when there is no such objective or state.
std::shared_ptr<ObjectiveInstance> MakeInstance(int objectiveID, int stateID)
{
    // The instance is built before anything is checked, as it looks up its own objective and
    // state. A missing current state covers both failures, and the linked objective then tells
    // which of the two it was.
    auto instance = std::make_shared<ObjectiveInstance>(objectiveID, stateID);
    if (instance->CurrentState()) return instance;

    const std::string missing = instance->linkedObjective
                                    ? " to " + std::to_string(stateID) + " because it does not exist!"
                                    : " because that ID does not exist!";
    VelDebug::LogWarning("Cannot set the state of objective " + std::to_string(objectiveID) + missing);
    return nullptr;
}

} // namespace

void RuntimeObjectives::OnEnabled()
{
    Listen(EventManager::OnObjectiveUpdate, &RuntimeObjectives::OnObjectiveUpdate);
}

// --- Progress ---

void RuntimeObjectives::SetObjectiveState(int objectiveID, int newStateID, bool selectAfter)
{
    // An objective that was given before keeps its instance and its place in the list; just its
    // state changes. The steps further down are for new ones.
    if (const auto instance = Find(objectiveID))
    {
        instance->SetCurrentStateID(newStateID);
        if (selectAfter) SetSelectedObjective(instance);
        return;
    }
    const auto instance = MakeInstance(objectiveID, newStateID);
    // With an unknown objective or state nothing is added, and the selection stays as it was.
    if (!instance) return;

    // This choice decides with which save data the instance is written later: that of the player
    // or the global one.
    const bool isPlayersOwn = KickStarter::inventoryManager()->ObjectiveIsPerPlayer(objectiveID);
    (isPlayersOwn ? playerObjectiveInstances : globalObjectiveInstances).push_back(instance);
    if (selectAfter) SetSelectedObjective(instance);
    // The instance must be in its list before the script and the event run. Otherwise a look-up
    // from there wouldn't find it, and StartSubObjectives could give the same objective a second
    // time. The local pointer keeps it alive even if the script cancels it.
    if (ActionListAsset* onEnter = instance->CurrentState()->actionListOnEnter) onEnter->Interact();
    EventManager::Call_OnObjectiveUpdate(instance.get());
}

void RuntimeObjectives::SetObjectiveState(int objectiveID, ObjectiveStateType newStateType, bool selectAfter)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    const Objective* objective = manager->GetObjective(objectiveID);
    if (!objective) return;

    // The search runs from the back and passes over empty entries. With states 0 Active, 1
    // Complete and 2 Complete, asking for Complete gives state 2. If no state is of that type,
    // nothing happens.
    const auto state = std::find_if(objective->states.rbegin(), objective->states.rend(),
                                    [=](const auto& one) { return one && one->stateType == newStateType; });
    if (state != objective->states.rend()) SetObjectiveState(objectiveID, (*state)->ID, selectAfter);
}

void RuntimeObjectives::SetObjectiveState(int objectiveID, int newStateID, int playerID)
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const InventoryManager* manager = KickStarter::inventoryManager();
    // A negative player ID, the present player and shared objectives all go to the live lists. The
    // text of the present player would be the wrong place, since SavePlayerObjectives overwrites
    // it from the live list.
    const bool isOfOther =
        playerID >= 0 && playerID != saves.CurrentPlayerID() && manager->ObjectiveIsPerPlayer(objectiveID);
    // The bool picks the overload for the live lists. An int as the third argument would call this
    // very method again.
    if (!isOfOther) return SetObjectiveState(objectiveID, newStateID, false);

    const PlayerData* playerData = saves.GetPlayerData(playerID);
    // A player without saved data starts from an empty text.
    ObjectiveInstances instances = ReadInstances(playerData ? playerData->playerObjectivesData : "");
    const auto instance = FindInstance(instances, objectiveID);
    // ChangeState and TellOfState are separate calls so that the text can be stored between them.
    const bool hasChanged = instance && instance->ChangeState(newStateID);
    if (!instance)
    {
        if (const auto added = MakeInstance(objectiveID, newStateID)) instances.push_back(added);
    }
    // First, as the script of the state may give that player others.
    saves.AssignObjectivesToPlayer(WriteInstances(instances), playerID);
    if (hasChanged) instance->TellOfState();
}

void RuntimeObjectives::CancelObjective(int objectiveID)
{
    const auto instance = Find(objectiveID);
    if (!instance) return;

    // The instance is erased from whichever list holds it; for the other one this does nothing.
    // The selection has a pointer of its own and must be dropped too, or the cancelled objective
    // would stay selected.
    std::erase(playerObjectiveInstances, instance);
    std::erase(globalObjectiveInstances, instance);
    if (selectedObjectiveInstance == instance) selectedObjectiveInstance = nullptr;
}

// --- Sub-objectives ---

void RuntimeObjectives::OnObjectiveUpdate(Objective* objective, ObjectiveState* state)
{
    if (!objective || !state) return;

    // A negative category means that the state has no sub-objectives, just as a negative binID
    // below means that the objective is part of nothing.
    if (state->autoStartSubObjectives && state->LinkedCategoryID() >= 0)
        StartSubObjectives(*objective, state->LinkedCategoryID());
    // Any type but Active counts as an end, and is handed on so that siblings can be compared with
    // it.
    if (state->stateType != ObjectiveStateType::Active && objective->binID >= 0)
        UpdateParents(*objective, state->stateType);
}

void RuntimeObjectives::StartSubObjectives(const Objective& objective, int categoryID)
{
    for (const Objective* subObjective : KickStarter::inventoryManager()->GetObjectivesInCategory(categoryID))
    {
        // An objective may lie in the very category that it opens, so it is skipped. Those already
        // given are skipped as well, or their progress would be set back to state 0.
        if (subObjective != &objective && !Find(subObjective->ID)) SetObjectiveState(subObjective->ID, 0, false);
    }
}

/// An objective that has ended may lead those on whose part it is.
void RuntimeObjectives::UpdateParents(const Objective& objective, ObjectiveStateType ending)
{
    const auto siblings = KickStarter::inventoryManager()->GetObjectivesInCategory(objective.binID);
    // A sibling that was never given counts as not ended, and all must have ended in the same way.
    // With one complete, one failed and a third now completing, this is false, so just the "any"
    // states can apply.
    const bool haveAllEnded =
        std::ranges::all_of(siblings,
                            [&](const Objective* sibling)
                            {
                                const auto instance = Find(sibling->ID);
                                return sibling == &objective || (instance && instance->IsInState(ending));
                            });
    // GetObjectives returns a copy, so Lead may add or cancel objectives while this loop runs.
    for (const auto& parent : GetObjectives())
    {
        const ObjectiveState* state = parent->CurrentState();
        const bool isPart = state && state->LinkedCategoryID() == objective.binID;
        // The last check passes over parents that an earlier step of this loop has cancelled, and
        // shared instances hidden by one of the player's own with the same ID. Lead goes by ID and
        // would reach a different instance.
        if (!isPart || parent->linkedObjective == &objective || Find(parent->ObjectiveID()) != parent) continue;

        const bool isComplete = ending == ObjectiveStateType::Complete;
        const int onAll = isComplete ? state->AutoStateIDOnAllSubObsComplete() : state->AutoStateIDOnAllSubObsFail();
        const int onAny = isComplete ? state->AutoStateIDOnAnySubObsComplete() : state->AutoStateIDOnAnySubObsFail();
        // The state for all goes before the one for any, but a negative ID means that none is set.
        // With everything ended, onAll at -1 and onAny at 2, the parent goes to state 2.
        if (haveAllEnded && onAll >= 0) Lead(parent->ObjectiveID(), onAll);
        else if (onAny >= 0) Lead(parent->ObjectiveID(), onAny);
    }
}

/// Objectives that are parts of each other may lead on for ever.
void RuntimeObjectives::Lead(int objectiveID, int stateID)
{
    // Suppose objective 4 is led to state 1, which ends objective 7, which leads 4 to state 1
    // again. The pair (4, 1) is still listed then, so the second call stops. Leading 4 to state 2
    // would pass, as that is another pair.
    const std::pair step(objectiveID, stateID);
    if (std::ranges::find(stepsUnderWay, step) != stepsUnderWay.end())
    {
        VelDebug::LogWarning("Objective " + std::to_string(objectiveID) + " leads itself to state " +
                             std::to_string(stateID) + " again and again, by objectives that are parts of each other.");
        return;
    }
    // The pair must stay listed until the call returns, because nested steps run inside it. They
    // remove their own entries before they return, so the last entry is this one again.
    stepsUnderWay.push_back(step);
    SetObjectiveState(objectiveID, stateID, false);
    stepsUnderWay.pop_back();
}

// --- What there is ---

std::shared_ptr<ObjectiveInstance> RuntimeObjectives::Find(int objectiveID) const
{
    // If both lists hold the ID, the player's own instance hides the shared one.
    const auto instance = FindInstance(playerObjectiveInstances, objectiveID);
    return instance ? instance : FindInstance(globalObjectiveInstances, objectiveID);
}

ObjectiveState* RuntimeObjectives::GetObjectiveState(int objectiveID) const
{
    const ObjectiveInstance* instance = GetObjective(objectiveID);
    return instance ? instance->CurrentState() : nullptr;
}

ObjectiveState* RuntimeObjectives::GetObjectiveState(int objectiveID, int playerID) const
{
    SaveSystem& saves = *KickStarter::saveSystem();
    const InventoryManager* manager = KickStarter::inventoryManager();
    const bool isOfOther =
        playerID >= 0 && playerID != saves.CurrentPlayerID() && manager->ObjectiveIsPerPlayer(objectiveID);
    if (!isOfOther) return GetObjectiveState(objectiveID);

    const PlayerData* playerData = saves.GetPlayerData(playerID);
    // The instances are built from the saved text just for this look-up. The live lists and the
    // saved data stay as they are.
    const auto instance = FindInstance(ReadInstances(playerData ? playerData->playerObjectivesData : ""), objectiveID);
    return instance ? instance->CurrentState() : nullptr;
}

RuntimeObjectives::ObjectiveInstances RuntimeObjectives::GetObjectives(const CategoryIDs& categoryIDs) const
{
    // The vector is a copy, but its instances are shared with the live lists: changes to an
    // instance show there, changes to the vector don't.
    ObjectiveInstances instances = playerObjectiveInstances;
    instances.insert(instances.end(), globalObjectiveInstances.begin(), globalObjectiveInstances.end());
    std::erase_if(instances,
                  [&](const auto& one)
                  {
                      // Instances without an objective count as category -1. They stay when no
                      // filter is given, whereas a filter with an empty list removes everything.
                      const int category = one->linkedObjective ? one->linkedObjective->binID : -1;
                      return categoryIDs && std::ranges::find(*categoryIDs, category) == categoryIDs->end();
                  });
    return instances;
}

RuntimeObjectives::ObjectiveInstances RuntimeObjectives::GetObjectives(ObjectiveStateType stateType,
                                                                       const CategoryIDs& categoryIDs) const
{
    ObjectiveInstances instances = GetObjectives(categoryIDs);
    std::erase_if(instances, [=](const auto& one) { return !one->IsInState(stateType); });
    return instances;
}

RuntimeObjectives::ObjectiveInstances RuntimeObjectives::GetObjectives(ObjectiveDisplayType displayType,
                                                                       const CategoryIDs& categoryIDs) const
{
    ObjectiveInstances instances = GetObjectives(categoryIDs);
    std::erase_if(instances,
                  [=](const auto& one)
                  {
                      // An instance without a current state matches no display type.
                      const ObjectiveState* state = one->CurrentState();
                      return !state || !state->DisplayTypeMatches(displayType);
                  });
    return instances;
}

RuntimeObjectives::ObjectiveInstances RuntimeObjectives::GetSubObjectives(int objectiveID) const
{
    const ObjectiveInstance* instance = GetObjective(objectiveID);
    return instance ? instance->GetSubObjectives() : ObjectiveInstances();
}

RuntimeObjectives::ObjectiveInstances RuntimeObjectives::GetSubObjectives(int objectiveID,
                                                                          ObjectiveStateType stateType) const
{
    const ObjectiveInstance* instance = GetObjective(objectiveID);
    return instance ? instance->GetSubObjectives(stateType) : ObjectiveInstances();
}

void RuntimeObjectives::SetSelectedObjective(std::shared_ptr<ObjectiveInstance> instance)
{
    // The selection is set before the event, so listeners already see the new one. Selecting
    // nothing raises no event.
    selectedObjectiveInstance = instance;
    if (instance) EventManager::Call_OnObjectiveSelect(instance.get());
}

// --- Saving ---

void RuntimeObjectives::ClearAll()
{
    ClearUniqueToPlayer();
    globalObjectiveInstances.clear();
}

void RuntimeObjectives::ClearUniqueToPlayer()
{
    // The selection goes even if it was a shared objective, as it isn't noted from which list it
    // came.
    selectedObjectiveInstance = nullptr;
    playerObjectiveInstances.clear();
}

void RuntimeObjectives::SavePlayerObjectives(PlayerData& playerData) const
{
    playerData.playerObjectivesData = WriteInstances(playerObjectiveInstances);
}

void RuntimeObjectives::AssignPlayerObjectives(const PlayerData& playerData)
{
    // Reading makes new instances. A selection that was kept would point to one that is no longer
    // in the list.
    selectedObjectiveInstance = nullptr;
    playerObjectiveInstances = ReadInstances(playerData.playerObjectivesData);
}

void RuntimeObjectives::SaveGlobalObjectives(MainData& mainData) const
{
    mainData.globalObjectivesData = WriteInstances(globalObjectiveInstances);
}

void RuntimeObjectives::AssignGlobalObjectives(const MainData& mainData)
{
    // The selection is dropped here too, for the same reason, even if it was one of the player's
    // own.
    selectedObjectiveInstance = nullptr;
    globalObjectiveInstances = ReadInstances(mainData.globalObjectivesData);
}

} // namespace Vel
