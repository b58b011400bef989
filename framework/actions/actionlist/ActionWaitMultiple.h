#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Brings branches together: the list goes on once, when every step that leads here has done so.
class ActionWaitMultiple : public Action
{
    REFLECT(ActionWaitMultiple, Action, triggersToWait)
    STEP(ActionList, "Wait for preceding", "Waits until all preceding steps have run before the list continues.")

public:
    int triggersToWait = 0;

    void Reset(ActionList* actionList) override;
    int GetNextOutputIndex() override;
    int NumArrived() const override { return arrived; }

private:
    int arrived = 0;
};

} // namespace Vel
