/*
 * Looks up mixer volumes by name and lets them glide. Nothing is updated per frame: a parameter
 * stores its start, target and time, and its present value is worked out whenever it is asked for.
 */
#include "engine/audio/AudioMixer.h"
#include "engine/audio/MixerSnapshot.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::MixerParameter)
REGISTER_TYPE(engine::AudioMixer)

namespace engine
{

namespace
{

float DecibelsNow(const MixerParameter& parameter)
{
    if (parameter.changeTime <= 0) return parameter.decibels;

    const double passed = clock.GetRealTime() - parameter.changeStart;
    // Halfway through a move from -20 to 0 this gives -10.
    return Lerp(parameter.from, parameter.decibels, static_cast<float>(passed / parameter.changeTime));
}

} // namespace

float AudioMixer::GetDecibels(std::string_view parameter) const
{
    const auto found = std::ranges::find(parameters, parameter, &MixerParameter::name);
    return found == parameters.end() ? 0 : DecibelsNow(*found);
}

void AudioMixer::SetDecibels(std::string_view parameter, float decibels)
{
    const auto found = std::ranges::find(parameters, parameter, &MixerParameter::name);
    if (found == parameters.end())
    {
        LogWarning("The mixer '" + name + "' has no parameter '" + std::string(parameter) + "'");
        return;
    }
    found->decibels = decibels;
    // Ends a move still under way, so that the new value holds at once.
    found->changeTime = 0;
}

void AudioMixer::MoveTo(std::span<const WeightedSnapshot> snapshots, float seconds)
{
    for (MixerParameter& parameter : parameters)
    {
        float sum = 0;
        float weights = 0;
        for (const auto& [snapshot, weight] : snapshots)
        {
            const MixerParameter* named = snapshot ? snapshot->Find(parameter.name) : nullptr;
            // Skipped snapshots add no weight either, so they don't pull the mean towards 0.
            if (!named || weight <= 0) continue;

            sum += named->decibels * weight;
            weights += weight;
        }
        if (weights == 0) continue;

        // Must be read before the target and times are overwritten, so that a move interrupted
        // midway continues from the present value without a jump.
        parameter.from = DecibelsNow(parameter);
        // With -20 at weight 1 and 0 at weight 3, the target is -20 / 4 = -5.
        parameter.decibels = sum / weights;
        parameter.changeTime = seconds;
        parameter.changeStart = clock.GetRealTime();
    }
}

} // namespace engine
