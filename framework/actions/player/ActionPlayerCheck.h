/*
 * Declares the check on the active player's ID, with a factory for steps that are made in code.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Whether this player is the active one.
class ActionPlayerCheck : public ActionCheck
{
    REFLECT(ActionPlayerCheck, ActionCheck, playerID, playerIDParameterID)
    STEP(Player, "Check",
         "Queries which Player is currently being controlled. This only applies to games for which 'Player switching' "
         "has been allowed in the Settings Manager.")

public:
    // AssignValues binds the parameter straight to this field; there is no separate runtime copy.
    int playerID = 0;
    int playerIDParameterID = -1;

    static std::shared_ptr<ActionPlayerCheck> CreateNew(int playerIDToCheck);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;
};

} // namespace Vel
