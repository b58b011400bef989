/*
 * Declares the component that ties the lighthouse puzzle's clips to the player that sounds them.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class LighthouseSoundController : public engine::Component
{
    REFLECT(LighthouseSoundController, engine::Component, _pickCardSound, _rightSound, _wrongSound)
    NEEDS(_sound)

public:
    void PlayPickCardSound();
    void PlayRightSound();
    void PlayWrongSound();

private:
    engine::Ref<engine::AudioClip> _pickCardSound;
    engine::Ref<engine::AudioClip> _rightSound;
    engine::Ref<engine::AudioClip> _wrongSound;
    // NEEDS asks for this one but not for the clips, and the Play methods use it without a check.
    engine::Ref<Vel::Sound> _sound;
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
