/*
 * Declares the asset that lists the maze stages; the controller picks one by its index, counted
 * from 0.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazeStageConfig;

class MazeConfig : public engine::Asset
{
    REFLECT(MazeConfig, engine::Asset, MazeStages)

public:
    std::vector<engine::Ref<MazeStageConfig>> MazeStages; ///< in the order of play
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
