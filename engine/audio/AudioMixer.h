#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class MixerSnapshot;

struct MixerParameter
{
    REFLECT_VALUE(MixerParameter, name, decibels)

    std::string name;
    float decibels = 0; ///< 0 leaves a sound as it is, -80 silences it

    // While it is on its way there, in real time:
    float from = 0;
    float changeTime = 0;
    double changeStart = 0;
};

struct WeightedSnapshot
{
    Ref<MixerSnapshot> snapshot;
    float weight = 1;
};

/// Volumes by name, which groups of sounds follow.
class AudioMixer : public Asset
{
    REFLECT(AudioMixer, Asset, parameters)

public:
    std::vector<MixerParameter> parameters;

    /// 0 for a name that it doesn't have.
    float GetDecibels(std::string_view parameter) const;
    /// Only warns when there is no such parameter.
    void SetDecibels(std::string_view parameter, float decibels);

    /// Moves each parameter to the weighted mean of the snapshots that name it. The others stay as they are.
    void MoveTo(std::span<const WeightedSnapshot> snapshots, float seconds);
};

} // namespace engine
