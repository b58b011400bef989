#pragma once
#include "engine/core/Ref.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Asset.h"
#include <array>
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

/// How many things of each kind a tile shows.
struct RiddleTileModel
{
    REFLECT_VALUE(RiddleTileModel, TileSprite, CanCount, FishCount, RodCount, CartCount, MushroomCount, PickCount,
                  StoneCount)

    engine::Ref<engine::Sprite> TileSprite;
    int CanCount = 0;
    int FishCount = 0;
    int RodCount = 0;
    int CartCount = 0;
    int MushroomCount = 0;
    int PickCount = 0;
    int StoneCount = 0;

    std::array<int, 7> Counts() const
    {
        return {CanCount, FishCount, RodCount, CartCount, MushroomCount, PickCount, StoneCount};
    }
};

struct RiddleBoardModel
{
    REFLECT_VALUE(RiddleBoardModel, FormulaResultModel, FormulaElementMultiplier, FormulaOperations, RiddleTileModels)

    RiddleTileModel FormulaResultModel;
    // For each place of the formula; its tile counts by both
    std::vector<int> FormulaElementMultiplier;
    std::vector<int> FormulaOperations;
    std::vector<RiddleTileModel> RiddleTileModels; ///< first those in the formula, then those in the stash
};

class RiddleBoardConfig : public engine::Asset
{
    REFLECT(RiddleBoardConfig, engine::Asset, PickSound, PutSound, RiddleBoardModels)

public:
    engine::Ref<engine::AudioClip> PickSound;
    engine::Ref<engine::AudioClip> PutSound;
    std::vector<RiddleBoardModel> RiddleBoardModels;
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
