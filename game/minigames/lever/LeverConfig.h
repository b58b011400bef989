#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::LeverPuzzle
{

enum class LeverType
{
    TypeA,
    TypeB,
    TypeC,
    TypeD
};
ENUM_NAMES(LeverType, TypeA, TypeB, TypeC, TypeD)

enum class LeverCategory
{
    Regular,
    Stick, ///< must be found first
    Door   ///< must be found first
};
ENUM_NAMES(LeverCategory, Regular, Stick, Door)

struct LeverModel
{
    REFLECT_VALUE(LeverModel, LeverType, LeverCategory, LeadMovementValue, DrivenMovementValue)

    LeverPuzzle::LeverType LeverType = LeverPuzzle::LeverType::TypeA;
    LeverPuzzle::LeverCategory LeverCategory = LeverPuzzle::LeverCategory::Regular;
    // In places up, around the column's ends
    int LeadMovementValue = 1;   ///< when it is tapped
    int DrivenMovementValue = 1; ///< when another one is
};

class LeverConfig : public engine::Asset
{
    REFLECT(LeverConfig, engine::Asset, LeverModels, MoveSound, WinSound, AddItemSound, StartLeverPositions)

public:
    std::vector<LeverModel> LeverModels;
    engine::Ref<engine::AudioClip> MoveSound;
    engine::Ref<engine::AudioClip> WinSound;
    engine::Ref<engine::AudioClip> AddItemSound;
    std::vector<int> StartLeverPositions; ///< the place in each column
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
