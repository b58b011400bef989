#pragma once
#include "engine/audio/AudioMixer.h"

namespace engine
{

/// Sounds that share a volume: a parameter of a mixer.
class MixerGroup : public Asset
{
    REFLECT(MixerGroup, Asset, mixer, parameter)

public:
    Ref<AudioMixer> mixer;
    std::string parameter;

    /// As a factor; 1 without a mixer.
    float GetVolume() const;
};

} // namespace engine
