#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

enum class OrbitBallType
{
    TypeA,
    TypeB,
    TypeC,
    TypeD,
    TypeE,
    TypeF
};
ENUM_NAMES(OrbitBallType, TypeA, TypeB, TypeC, TypeD, TypeE, TypeF)

enum class OrbitBallState
{
    Stash,
    Selected, ///< in the player's hand
    OrbitOff,
    OrbitOn ///< for good
};
ENUM_NAMES(OrbitBallState, Stash, Selected, OrbitOff, OrbitOn)

struct BallModel
{
    REFLECT_VALUE(BallModel, orbitBallType, OrbitBallStates, OrbitBallSprites, OrbitBallSpeed, StashRotattionAngle)

    OrbitBallType orbitBallType = OrbitBallType::TypeA;
    // What it looks like in which state
    std::vector<OrbitBallState> OrbitBallStates;
    std::vector<engine::Ref<engine::Sprite>> OrbitBallSprites;
    float OrbitBallSpeed = 0;      ///< degrees per second
    float StashRotattionAngle = 0; ///< degrees
};

class BallConfig : public engine::Asset
{
    REFLECT(BallConfig, engine::Asset, BallModels, StashTypeIndexes)

public:
    std::vector<BallModel> BallModels;           ///< one for each kind, in their order
    std::vector<OrbitBallType> StashTypeIndexes; ///< what lies in the places of the stash

    const BallModel& ModelOf(OrbitBallType type) const { return BallModels[static_cast<std::size_t>(type)]; }
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
