/*
 * Declares the sounds of the totem puzzle behind named methods, so that TotemPuzzleController
 * needs to know neither the clips nor the player. The clips are reflected fields.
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

namespace Tinmoor2::MiniGames::TotemPuzzle
{

class TotemSoundController : public engine::Component
{
    REFLECT(TotemSoundController, engine::Component, _pickColorSound, _putColorSound, _pickBlockSound, _putBlockSound,
            _winSound)
    NEEDS(_sound)

public:
    void PlayPickColorSound();
    void PlayPutColorSound();
    void PlayPickBlockSound();
    void PlayPutBlockSound();
    void PlayWinSound();

private:
    engine::Ref<engine::AudioClip> _pickColorSound;
    engine::Ref<engine::AudioClip> _putColorSound;
    engine::Ref<engine::AudioClip> _pickBlockSound;
    engine::Ref<engine::AudioClip> _putBlockSound;
    engine::Ref<engine::AudioClip> _winSound;
    // Unlike the clips, it is listed as a need, and each method uses it without a check.
    engine::Ref<Vel::Sound> _sound;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
