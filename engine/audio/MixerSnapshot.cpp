/*
 * Looks up parameters by name, and hands the mixer this state alone as its goal.
 */
#include "engine/audio/MixerSnapshot.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::MixerSnapshot)

namespace engine
{

const MixerParameter* MixerSnapshot::Find(std::string_view parameter) const
{
    const auto found = std::ranges::find(parameters, parameter, &MixerParameter::name);
    return found == parameters.end() ? nullptr : &*found;
}

void MixerSnapshot::MoveTo(float seconds)
{
    // The mixer takes a list of weighted snapshots, so it gets a list of one.
    const WeightedSnapshot whole{this};
    if (mixer) mixer->MoveTo({&whole, 1}, seconds);
}

} // namespace engine
