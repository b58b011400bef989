#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::TilesPuzzle
{

/// The angles at which the tiles of a board make its picture.
struct BoardModel
{
    REFLECT_VALUE(BoardModel, TilesRotations, IsAlternativeExists, AlternativeRotations)

    std::vector<float> TilesRotations;
    bool IsAlternativeExists = false;
    std::vector<float> AlternativeRotations; ///< as good, but not mixed with the others
};

class BoardConfig : public engine::Asset
{
    REFLECT(BoardConfig, engine::Asset, BoardModels, BoardSprites, TileSprites, TileRotateSound)

public:
    std::vector<BoardModel> BoardModels; ///< in the order of the boards
    // Kept for the artists
    std::vector<engine::Ref<engine::Sprite>> BoardSprites;
    std::vector<engine::Ref<engine::Sprite>> TileSprites;
    engine::Ref<engine::AudioClip> TileRotateSound;
};

} // namespace Tinmoor2::MiniGames::TilesPuzzle
