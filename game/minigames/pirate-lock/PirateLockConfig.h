/*
 * Holds the sounds of the lock and the order in which its tiles must be pressed.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

class PirateLockConfig : public engine::Asset
{
    REFLECT(PirateLockConfig, engine::Asset, TileClickedSound, WinSound, WrongSequenceSound, CorrectTilesSequence)

public:
    engine::Ref<engine::AudioClip> TileClickedSound;
    engine::Ref<engine::AudioClip> WinSound;
    engine::Ref<engine::AudioClip> WrongSequenceSound;
    // With {3, 1, 2} the third entry of _lockTiles goes first. List no tile twice: a pressed tile
    // takes no second click.
    std::vector<int> CorrectTilesSequence; ///< the first tile is 1
};

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
