/*
 * Declares a step that stores an active input's ID and the state to give it, as a plain bool
 * rather than a ChangeType.
 */
#pragma once
#include "actions/ChangeType.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionInputActive : public Action
{
    REFLECT(ActionInputActive, Action, activeInputID, newState)
    STEP(Input, "Toggle active", "Enables or disables an Active Input")

public:
    int activeInputID = 0;
    bool newState = false;

    static std::shared_ptr<ActionInputActive> CreateNew(int activeInputID, ChangeType changeType);

    float Run() override;
};

} // namespace Vel
