#pragma once
#include "scripting/Action.h"

/// Takes one of its outputs by chance, each as often as its weight says.
class RunWithWeight : public Vel::Action
{
    REFLECT(RunWithWeight, Vel::Action, weightNumber, totalWeight, weightValues)
    STEP(Custom, "Run With Weights", "Run With Weights")

public:
    int weightNumber = 1;          ///< the number of outputs
    int totalWeight = 0;           ///< the sum of the weights; if it is more, the rest leads nowhere
    std::vector<int> weightValues; ///< one for each output

    int NumSockets() const override { return weightNumber; }
    int GetNextOutputIndex() override;
};
