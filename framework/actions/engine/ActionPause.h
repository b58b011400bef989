/*
 * Describes a step that does nothing but wait, with its length set directly or through a
 * parameter.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class ActionPause : public Action
{
    REFLECT(ActionPause, Action, timeToPause, parameterID)
    STEP(Engine, "Wait", "Waits a set time before continuing.")

public:
    float timeToPause = 0; ///< seconds; a negative time is one frame
    // AssignValues can overwrite timeToPause through this.
    int parameterID = -1;

    static std::shared_ptr<ActionPause> CreateNew(float waitTime);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    float SkippedTime() const override { return timeToPause; }
};

} // namespace Vel
