/*
 * Tracks one objective in play: the state it is in, the one it came from and when that changed.
 * SetCurrentStateID first lets ChangeState check and write the new state, and only after a real
 * change lets TellOfState run the script and raise the event. SaveData and the string constructor
 * are the two ends of one format and must change together. Sub-objectives aren't held here but
 * looked up through the category of the current state.
 */
#include "inventory/ObjectiveInstance.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include <chrono>
#include <ctime>

REGISTER_TYPE(Vel::ObjectiveInstance)

namespace Vel
{

// Adds up three parts in steps of 100 nanoseconds: the time since 1970, the span from year 1 to
// 1970, and the distance of the local zone from UTC. One hour east of UTC, tm_gmtoff is 3600,
// which adds 36,000,000,000 ticks.
static std::int64_t GetLocalTicks()
{
    constexpr std::int64_t ticksBefore1970 = 621'355'968'000'000'000;
    constexpr std::int64_t ticksPerSecond = 10'000'000;

    const auto now = std::chrono::system_clock::now();
    const std::time_t seconds = std::chrono::system_clock::to_time_t(now);
    std::tm local{};
    localtime_r(&seconds, &local);
    const auto sinceEpoch = std::chrono::duration_cast<std::chrono::nanoseconds>(now.time_since_epoch());
    return ticksBefore1970 + sinceEpoch.count() / 100 + local.tm_gmtoff * ticksPerSecond;
}

static Objective* FindObjective(int objectiveID)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    return manager->GetObjective(objectiveID);
}

ObjectiveInstance::ObjectiveInstance(int objectiveID, int startingStateID)
    : linkedObjective(FindObjective(objectiveID)), currentStateID(startingStateID), updateTime(GetLocalTicks())
{
}

// The fields are ID, state, time, mark and previous state. With fewer than two of them, or an ID
// that isn't a number, the instance keeps its defaults and has no objective.
ObjectiveInstance::ObjectiveInstance(const std::string& savedData)
{
    std::vector<std::string> fields = engine::Split(savedData, ":");
    const auto objectiveID = engine::ParseInt(fields[0]);
    if (fields.size() < 2 || !objectiveID) return;

    // Shorter data is padded with empty fields so that the indices up to 4 exist. A number that
    // can't be read becomes 0.
    fields.resize(5);
    linkedObjective = FindObjective(*objectiveID);
    currentStateID = engine::ParseInt(fields[1]).value_or(0);
    updateTime = engine::ParseInt64(fields[2]).value_or(0);
    // SaveData writes "True" with a capital, hence the lower case before comparing.
    isMarked = engine::ToLower(fields[3]) == "true";
    previousStateID = engine::ParseInt(fields[4]).value_or(0);
}

std::string ObjectiveInstance::SaveData() const
{
    return std::to_string(ObjectiveID()) + ":" + std::to_string(currentStateID) + ":" + std::to_string(updateTime) +
           ":" + (isMarked ? "True" : "False") + ":" + std::to_string(previousStateID);
}

int ObjectiveInstance::ObjectiveID() const
{
    return linkedObjective ? linkedObjective->ID : -1;
}

ObjectiveState* ObjectiveInstance::CurrentState() const
{
    return linkedObjective ? linkedObjective->GetState(currentStateID) : nullptr;
}

bool ObjectiveInstance::IsInState(ObjectiveStateType stateType) const
{
    const ObjectiveState* state = CurrentState();
    return state && state->stateType == stateType;
}

// Completed and failed states each have their own switch on the objective. Asking for the state it
// is already in also returns true, but logs nothing.
bool ObjectiveInstance::IsLocked(int newStateID) const
{
    // IsInState is false without an objective, so the pointer is only followed when there is one.
    const bool isComplete = IsInState(ObjectiveStateType::Complete) && linkedObjective->lockStateWhenComplete;
    const bool isFailed = IsInState(ObjectiveStateType::Fail) && linkedObjective->lockStateWhenFail;
    if (!isComplete && !isFailed) return false;

    if (newStateID != currentStateID)
    {
        VelDebug::Log("Cannot update the state of " + std::string(isComplete ? "completed" : "failed") + " Objective " +
                      linkedObjective->Title() + " as it is locked.");
    }
    return true;
}

void ObjectiveInstance::SetCurrentStateID(int value)
{
    if (ChangeState(value)) TellOfState();
}

// Nothing is written unless every check passes. Going from state 0 to state 1 leaves
// previousStateID at 0 and currentStateID at 1.
bool ObjectiveInstance::ChangeState(int stateID)
{
    if (!linkedObjective || IsLocked(stateID)) return false;

    if (!linkedObjective->GetState(stateID))
    {
        VelDebug::LogWarning("Cannot set the state of objective " + std::to_string(ObjectiveID()) + " to " +
                             std::to_string(stateID) + " because it does not exist!");
        return false;
    }
    if (stateID == currentStateID) return false;

    previousStateID = std::exchange(currentStateID, stateID);
    updateTime = GetLocalTicks();
    return true;
}

// Needs a valid current state, which a successful ChangeState has just made sure of.
void ObjectiveInstance::TellOfState()
{
    const auto self = weak_from_this().lock(); // the script may cancel it
    if (ActionListAsset* onEnter = CurrentState()->actionListOnEnter) onEnter->Interact();
    // If the script has already moved the objective on, listeners find the newer state in this
    // instance.
    EventManager::Call_OnObjectiveUpdate(this);
}

std::vector<std::shared_ptr<ObjectiveInstance>> ObjectiveInstance::GetSubObjectives() const
{
    const ObjectiveState* state = CurrentState();
    if (!state || state->LinkedCategoryID() < 0) return {};
    return KickStarter::runtimeObjectives()->GetObjectives(std::vector{state->LinkedCategoryID()});
}

std::vector<std::shared_ptr<ObjectiveInstance>> ObjectiveInstance::GetSubObjectives(ObjectiveStateType stateType) const
{
    auto subObjectives = GetSubObjectives();
    // The vector is a local copy, so erasing from it removes nothing from the player's objectives.
    std::erase_if(subObjectives, [=](const auto& one) { return !one->IsInState(stateType); });
    return subObjectives;
}

} // namespace Vel
