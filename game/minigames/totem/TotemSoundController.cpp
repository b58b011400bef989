/*
 * Plays one clip for each step of the totem puzzle, all through the same _sound.
 */
#include "game/minigames/totem/TotemSoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::TotemSoundController)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void TotemSoundController::PlayPickColorSound()
{
    _sound->Play(_pickColorSound, false);
}

// Used after a block is painted, and also when a selected palette is put back unused.
void TotemSoundController::PlayPutColorSound()
{
    _sound->Play(_putColorSound, false);
}

void TotemSoundController::PlayPickBlockSound()
{
    _sound->Play(_pickBlockSound, false);
}

// Serves both a swap and the return of a block by a second click.
void TotemSoundController::PlayPutBlockSound()
{
    _sound->Play(_putBlockSound, false);
}

void TotemSoundController::PlayWinSound()
{
    _sound->Play(_winSound, false);
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
