/*
 * Passes the clip for each moment of the puzzle to one sound player; the methods differ only in
 * the clip.
 */
#include "game/minigames/figures/TetrisSoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::TetrisSoundController)

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

void TetrisSoundController::PlayClickSound()
{
    _sound->Play(_clickSound, false);
}

void TetrisSoundController::PlayResetSound()
{
    _sound->Play(_resetSound, false);
}

void TetrisSoundController::PlayCorrectFigureSound()
{
    _sound->Play(_correctFigureSound, false);
}

void TetrisSoundController::PlayWrongFigureSound()
{
    _sound->Play(_wrongFigureSound, false);
}

// Follows the correct-figure sound within the same check, as the last figure is found and the win
// noticed together.
void TetrisSoundController::PlayWinSound()
{
    _sound->Play(_winSound, false);
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
