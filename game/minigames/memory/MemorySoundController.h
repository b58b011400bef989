/*
 * Gives the memory puzzle one method for each outcome it has to make heard, so that the controller
 * needs to know neither the clips nor the component that plays them.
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

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

class MemorySoundController : public engine::Component
{
    REFLECT(MemorySoundController, engine::Component, _openTileSound, _correctSound, _wrongSound)
    NEEDS(_sound)

public:
    void PlayOpenTileSound();
    void PlayCorrectSound();
    void PlayWrongSound();

private:
    // Must be set before a tile is opened.
    engine::Ref<engine::AudioClip> _openTileSound;
    engine::Ref<engine::AudioClip> _correctSound;
    engine::Ref<engine::AudioClip> _wrongSound;
    engine::Ref<Vel::Sound> _sound;
};

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
