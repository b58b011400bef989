#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

class TileColorsConfig : public engine::Asset
{
    REFLECT(TileColorsConfig, engine::Asset, TileColorSprites, TileOffSprite, TileOnSprite)

public:
    std::vector<engine::Ref<engine::Sprite>> TileColorSprites; ///< of the first figure that is found, the second...
    engine::Ref<engine::Sprite> TileOffSprite;
    engine::Ref<engine::Sprite> TileOnSprite;
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
