/*
 * Turns the decibels of a mixer's parameter into a factor: -20 dB gives 0.1.
 */
#include "engine/audio/MixerGroup.h"
#include "engine/reflect/Register.h"
#include <cmath>

REGISTER_TYPE(engine::MixerGroup)

namespace engine
{

float MixerGroup::GetVolume() const
{
    return mixer ? std::pow(10.0f, mixer->GetDecibels(parameter) / 20) : 1;
}

} // namespace engine
