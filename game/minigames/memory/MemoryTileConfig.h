/*
 * Holds the data of the memory tiles: a model gives a tile its type and its two pictures, and the
 * config lists the models by tile position.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

/// The picture below a tile.
enum class MemoryTileType
{
    One,
    Two,
    Three,
    Four,
    Five,
    Six,
    Seven,
    Eight,
    Nine,
    Ten
};
// Has to list the same names as the enum; MemoryTile logs them.
ENUM_NAMES(MemoryTileType, One, Two, Three, Four, Five, Six, Seven, Eight, Nine, Ten)

struct MemoryTileModel
{
    REFLECT_VALUE(MemoryTileModel, TileType, ClosedSprite, OpenedSprite)

    MemoryTileType TileType = MemoryTileType::One;
    // Sprites play no part in matching.
    engine::Ref<engine::Sprite> ClosedSprite;
    engine::Ref<engine::Sprite> OpenedSprite;
};

class MemoryTileConfig : public engine::Asset
{
    REFLECT(MemoryTileConfig, engine::Asset, Tilemodels)

public:
    std::vector<MemoryTileModel> Tilemodels; ///< as they lie; nothing shuffles them
};

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
