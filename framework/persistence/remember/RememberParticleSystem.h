#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct ParticleSystemData : RememberData
{
    REFLECT_RECORD(ParticleSystemData, RememberData, isPaused, isPlaying, currentTime)

    bool isPaused = false;
    bool isPlaying = false;
    float currentTime = 0; ///< in seconds
};

/// Records whether particles fly, and for how long they have.
class RememberParticleSystem : public Recorder<ParticleSystemData>
{
    REFLECT(RememberParticleSystem, Remember)

protected:
    bool Fill(ParticleSystemData& data) override;
    void Apply(const ParticleSystemData& data) override;
};

} // namespace Vel
