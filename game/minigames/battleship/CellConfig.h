/*
 * Describes how squares look and sound: an asset maps states to sprites and holds the sounds for
 * the outcomes of a shot.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

// A new state also needs its name in ENUM_NAMES, a case in the cell's PlaySound and a decision in
// IsUntouched.
enum class CellState
{
    Empty,
    Ship,
    ShipHidden,
    Hit,
    Killed,
    Miss
};
ENUM_NAMES(CellState, Empty, Ship, ShipHidden, Hit, Killed, Miss)

struct CellModel
{
    REFLECT_VALUE(CellModel, CellState, CellSprite)

    BattleshipPuzzle::CellState CellState = BattleshipPuzzle::CellState::Empty;
    engine::Ref<engine::Sprite> CellSprite;
};

class CellConfig : public engine::Asset
{
    REFLECT(CellConfig, engine::Asset, CellModels, MissSound, HitSound, KillSound)

public:
    std::vector<CellModel> CellModels; ///< one for each state
    engine::Ref<engine::AudioClip> MissSound;
    engine::Ref<engine::AudioClip> HitSound;
    engine::Ref<engine::AudioClip> KillSound;
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
