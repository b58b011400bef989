/*
 * Declares a step that holds one simulated input: its type, its name and, for an axis, its value.
 */
#pragma once
#include "interaction/input/SimulateInputType.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionInputSimulate : public Action
{
    REFLECT(ActionInputSimulate, Action, simulateInput, inputAxis, inputAxisParameterID, simulateValue)
    STEP(Input, "Simulate", "Simulates the pressing of an input button or axis.")

public:
    SimulateInputType simulateInput = SimulateInputType::Button;
    std::string inputAxis; ///< the name, also of a button
    // Lets a parameter replace the name when AssignValues runs.
    int inputAxisParameterID = -1;
    float simulateValue = 1; ///< of an axis

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};

} // namespace Vel
