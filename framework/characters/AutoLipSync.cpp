/*
 * Moves a jaw by the voice that is playing: each late frame Hear measures the loudness and eases
 * output towards it, and OnLateFrame adds output to one part of the jaw's rotation.
 */
#include "characters/AutoLipSync.h"
#include "characters/Char.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "persistence/Options.h"
#include <algorithm>

REGISTER_TYPE(Vel::AutoLipSync)

namespace Vel
{

void AutoLipSync::OnCreated()
{
    _audio = GetComponent<engine::AudioSource>();
    _character = GetComponent<Char>();
    // The character's speech source goes before one on this object.
    if (_character && _character->speechAudioSource) _audio = _character->speechAudioSource;
    // At least one sample, as Hear divides by the size.
    array.resize(std::max(width, 1));
    if (jawBone) originalRotation = jawBone->GetLocalRotation();
}

void AutoLipSync::OnLateFrame()
{
    if (_audio && _audio->IsPlaying()) Hear();
    else output = 0;
    // A silent character's jaw is left to its animation once output is back at 0.
    if (!jawBone || (_character && !_character->isTalking() && engine::Approximately(output, 0))) return;

    engine::Quaternion rotation = isAdditive ? jawBone->GetLocalRotation() : originalRotation;
    // In the order of Coord, whose value is the index.
    float* const parts[] = {&rotation.w, &rotation.x, &rotation.y, &rotation.z};
    *parts[static_cast<int>(coordinateToAffect)] += rotationFactor < 0 ? output : -output;
    jawBone->SetLocalRotation(rotation);
}

void AutoLipSync::Hear()
{
    _audio->GetOutput(array);
    float loudness = 0;
    for (const float sample : array)
        loudness += std::abs(sample) / static_cast<float>(array.size());
    const float speechVolume = Options::GetSpeechVolume();
    // Undoes the player's volume setting: 0.1 heard at half volume counts as 0.2.
    if (speechVolume > 0) loudness /= speechVolume;

    if (std::abs(loudness - volume) > bin) volume = loudness;
    // A loudness of 0.2 gives 0.12; from 0.5 on it stays at 0.3.
    volume = engine::Clamp01(2 * volume) * 0.3f;
    // The clamp keeps a long frame from overshooting. A factor of 10 and a frame of 0.02 s close a
    // fifth of the gap.
    output += (volume - output) * engine::Clamp01(engine::clock.GetFrameTime() * std::abs(rotationFactor));
}

} // namespace Vel
