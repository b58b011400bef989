/*
 * Plays the three maze sounds through one Sound component, so StopSound serves them all.
 */
#include "game/minigames/maze/MazeSoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeSoundController)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazeSoundController::PlayThreadSlideSound()
{
    _sound->Play(_threadSlideSound, false);
}

void MazeSoundController::PlayWinLevelSound()
{
    _sound->Play(_winLevelSound, false);
}

void MazeSoundController::PlayResetThreadSound()
{
    // Winding back takes as long as the thread is, so this sound goes on until StopSound.
    _sound->Play(_resetThreadSound, true);
}

void MazeSoundController::StopSound()
{
    _sound->Stop();
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
