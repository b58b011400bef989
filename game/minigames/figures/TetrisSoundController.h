/*
 * Declares the puzzle's sounds as one method for each occasion, so that the controller needs to
 * know neither the clips nor the player.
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

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

class TetrisSoundController : public engine::Component
{
    REFLECT(TetrisSoundController, engine::Component, _clickSound, _resetSound, _correctFigureSound, _wrongFigureSound,
            _winSound)
    NEEDS(_sound)

public:
    void PlayClickSound();
    void PlayResetSound();
    void PlayCorrectFigureSound();
    void PlayWrongFigureSound();
    void PlayWinSound();

private:
    // The clips are reflected but not listed under NEEDS, unlike the player.
    engine::Ref<engine::AudioClip> _clickSound;
    engine::Ref<engine::AudioClip> _resetSound;
    engine::Ref<engine::AudioClip> _correctFigureSound;
    engine::Ref<engine::AudioClip> _wrongFigureSound;
    engine::Ref<engine::AudioClip> _winSound;
    // Shared by all five methods.
    engine::Ref<Vel::Sound> _sound;
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
