#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "inventory/ObjectiveStateType.h"
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Objective;
class ObjectiveState;

/// An objective that the player has been given, and how far that has come.
class ObjectiveInstance : public engine::Object, public std::enable_shared_from_this<ObjectiveInstance>
{
    REFLECT(ObjectiveInstance, engine::Object)

public:
    engine::Ref<Objective> linkedObjective;
    int currentStateID = 0;
    int previousStateID = -1;    ///< -1 when the objective had no earlier state
    std::int64_t updateTime = 0; ///< local time of the last change, in 100 nanoseconds since the beginning of year 1
    bool isMarked = false;       ///< free for the designer's use

    ObjectiveInstance() = default;
    explicit ObjectiveInstance(int objectiveID, int startingStateID = 0);
    /// As it was saved. Without an objective when there is no such one.
    explicit ObjectiveInstance(const std::string& savedData);

    int ObjectiveID() const;
    /// None when the objective has no such state.
    ObjectiveState* CurrentState() const;
    bool IsInState(ObjectiveStateType stateType) const;
    /// Tells of a change, unless the objective is over and stays so.
    void SetCurrentStateID(int value);
    /// Without telling of it. Returns whether there was a change.
    bool ChangeState(int stateID);
    /// Runs the script of the state that it has come to.
    void TellOfState();

    std::vector<std::shared_ptr<ObjectiveInstance>> GetSubObjectives() const;
    std::vector<std::shared_ptr<ObjectiveInstance>> GetSubObjectives(ObjectiveStateType stateType) const;

    std::string SaveData() const;

private:
    bool IsLocked(int newStateID) const;
};

} // namespace Vel
