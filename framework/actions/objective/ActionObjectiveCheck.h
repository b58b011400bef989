#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Objective;
class ObjectiveState;

/// Goes on by the state of an objective: output 0 when the player doesn't have it, then one for each state.
class ActionObjectiveCheck : public Action
{
    REFLECT(ActionObjectiveCheck, Action, objectiveID, objectiveParameterID, setPlayer, playerID, numSockets)
    STEP(Objective, "Check state", "Queries the current state of an objective.")

public:
    int objectiveID = 0;
    int objectiveParameterID = -1;
    bool setPlayer = false; ///< not the active one
    int playerID = 0;
    int numSockets = 2;

    int NumSockets() const override { return numSockets; }
    void AssignValues(const ActionParameters& parameters) override;
    int GetNextOutputIndex() override;

protected:
    const Objective* FindObjective() const;
    const ObjectiveState* FindState() const;
};

} // namespace Vel
