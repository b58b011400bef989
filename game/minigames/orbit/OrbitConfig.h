/*
 * Holds the puzzle's answer: a radius and the accepted ball type for each orbit.
 */
#pragma once
#include "engine/resources/Asset.h"
#include "game/minigames/orbit/BallConfig.h"
#include <vector>

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

struct OrbitModel
{
    REFLECT_VALUE(OrbitModel, Radius, correctBallType)

    float Radius = 1;
    OrbitBallType correctBallType = OrbitBallType::TypeA;
};

class OrbitConfig : public engine::Asset
{
    REFLECT(OrbitConfig, engine::Asset, OrbitModels)

public:
    // Matched to the controller's `_orbits` by index: entry 0 describes the first orbit.
    std::vector<OrbitModel> OrbitModels;
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
