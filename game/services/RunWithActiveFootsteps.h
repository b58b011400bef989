#pragma once
#include "scripting/Action.h"

namespace Vel
{
class FootstepSounds;
}

/// Has an output for each of the game's surfaces, and takes that of the ground below the player.
class RunWithActiveFootsteps : public Vel::Action
{
    REFLECT(RunWithActiveFootsteps, Vel::Action, parameterID, playerID)
    STEP(Custom, "Run With Active Footsteps", "Run With Active Footsteps")

public:
    int parameterID = -1; ///< the parameter that tells which player
    int playerID = -1;

    int NumSockets() const override;
    void AssignValues(const Vel::ActionParameters& parameters) override;
    int GetNextOutputIndex() override;

private:
    engine::Ref<Vel::FootstepSounds> runtimeFootstepSounds;
};
