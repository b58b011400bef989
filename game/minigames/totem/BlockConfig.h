#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::TotemPuzzle
{

// Saves hold the numbers of these.

enum class BlockType
{
    Fish,
    Animal,
    Can,
    Bird,
    God
};
ENUM_NAMES(BlockType, Fish, Animal, Can, Bird, God)

enum class PaletteColor
{
    Clear,
    Blue,
    Green,
    Black,
    Red,
    White
};
ENUM_NAMES(PaletteColor, Clear, Blue, Green, Black, Red, White)

/// A block as it can look.
struct BlockModel
{
    REFLECT_VALUE(BlockModel, BlockType, PaletteColor, BlockSprite, SelectedScaleMultiplier)

    TotemPuzzle::BlockType BlockType = TotemPuzzle::BlockType::Fish;
    TotemPuzzle::PaletteColor PaletteColor = TotemPuzzle::PaletteColor::Clear;
    engine::Ref<engine::Sprite> BlockSprite;
    float SelectedScaleMultiplier = 1.1f;
};

class BlockConfig : public engine::Asset
{
    REFLECT(BlockConfig, engine::Asset, BlockModels, CorrectTotemComposition, StartTotemComposition)

public:
    std::vector<BlockModel> BlockModels; ///< every kind in every colour that it can take
    // For each place, in their order
    std::vector<BlockModel> CorrectTotemComposition;
    std::vector<BlockModel> StartTotemComposition;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
