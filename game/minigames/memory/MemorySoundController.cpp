/*
 * Plays the memory puzzle's three clips through one shared Sound component; MemoryPuzzleController
 * chooses the moment: a tile opened, a pair found or a pair missed.
 */
#include "game/minigames/memory/MemorySoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::MemorySoundController)

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

void MemorySoundController::PlayOpenTileSound()
{
    _sound->Play(_openTileSound, false);
}

void MemorySoundController::PlayCorrectSound()
{
    _sound->Play(_correctSound, false);
}

void MemorySoundController::PlayWrongSound()
{
    _sound->Play(_wrongSound, false);
}

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
