#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

enum class HiveColor
{
    Blue,
    Green,
    Yellow,
    Red
};
ENUM_NAMES(HiveColor, Blue, Green, Yellow, Red)

class FlowersConfig : public engine::Asset
{
    REFLECT(FlowersConfig, engine::Asset, BeesColors, FlowerRotateSound, SmallFlowerApplySound)

public:
    /// Of the bees at the start: for each petal of the big flower, then of the small one.
    std::vector<HiveColor> BeesColors;
    engine::Ref<engine::AudioClip> FlowerRotateSound;
    engine::Ref<engine::AudioClip> SmallFlowerApplySound;
};

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
