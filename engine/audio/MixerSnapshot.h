#pragma once
#include "engine/audio/AudioMixer.h"

namespace engine
{

/// A state for a mixer to move to: what some of its parameters shall be.
class MixerSnapshot : public Asset
{
    REFLECT(MixerSnapshot, Asset, mixer, parameters)

public:
    Ref<AudioMixer> mixer;
    std::vector<MixerParameter> parameters;

    /// None when it leaves this parameter alone.
    const MixerParameter* Find(std::string_view parameter) const;
    /// Its mixer moves there, in real time.
    void MoveTo(float seconds);
};

} // namespace engine
