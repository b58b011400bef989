/*
 * Declares the sounds of the maze, which the puzzle controller starts and stops.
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

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazeSoundController : public engine::Component
{
    REFLECT(MazeSoundController, engine::Component, _threadSlideSound, _winLevelSound, _resetThreadSound)
    NEEDS(_sound)

public:
    void PlayThreadSlideSound();
    void PlayWinLevelSound();
    /// Until it is stopped.
    void PlayResetThreadSound();
    // Ends the sound of winding back, and is also called when the puzzle starts or is hidden.
    void StopSound();

private:
    engine::Ref<engine::AudioClip> _threadSlideSound;
    engine::Ref<engine::AudioClip> _winLevelSound;
    engine::Ref<engine::AudioClip> _resetThreadSound;
    engine::Ref<Vel::Sound> _sound;
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
