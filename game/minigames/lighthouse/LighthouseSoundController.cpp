/*
 * Plays one clip for each occasion in the lighthouse puzzle, all through the same Vel::Sound, so
 * the puzzle controller needs no clips of its own.
 */
#include "game/minigames/lighthouse/LighthouseSoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::LighthouseSoundController)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

void LighthouseSoundController::PlayPickCardSound()
{
    _sound->Play(_pickCardSound, false);
}

void LighthouseSoundController::PlayRightSound()
{
    _sound->Play(_rightSound, false);
}

void LighthouseSoundController::PlayWrongSound()
{
    _sound->Play(_wrongSound, false);
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
