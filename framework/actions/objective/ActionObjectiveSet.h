#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Gives the player an objective, or leads it on.
class ActionObjectiveSet : public Action
{
    REFLECT(ActionObjectiveSet, Action, objectiveID, objectiveParameterID, newStateID, selectAfter, setPlayer, playerID)
    STEP(Objective, "Set state", "Updates an objective's current state.")

public:
    int objectiveID = 0;
    int objectiveParameterID = -1;
    int newStateID = 0;
    bool selectAfter = false;
    bool setPlayer = false; ///< not the active one
    int playerID = 0;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};

} // namespace Vel
