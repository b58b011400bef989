#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::WaterPuzzle
{

/// How much water the containers hold at the start, from left to right.
struct WaterTankPresetModel
{
    REFLECT_VALUE(WaterTankPresetModel, WaterFillingStartValues)

    std::vector<float> WaterFillingStartValues;
};

class WaterPuzzleConfig : public engine::Asset
{
    REFLECT(WaterPuzzleConfig, engine::Asset, WaterFillingStep, WinningWaterAmount, WaterFillingModels,
            ChangeWaterFillingSound, WinSound)

public:
    float WaterFillingStep = 1;   ///< what one arrow moves
    float WinningWaterAmount = 0; ///< in every container
    std::vector<WaterTankPresetModel> WaterFillingModels;
    engine::Ref<engine::AudioClip> ChangeWaterFillingSound;
    engine::Ref<engine::AudioClip> WinSound;
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
