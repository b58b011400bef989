/*
 * Keeps the pictures of the scores, indexed by the score itself, so a row of four items takes
 * five.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class Sprite;
}

namespace Tinmoor2::MiniGames::GuessPuzzle
{

class ScoreBoardConfig : public engine::Asset
{
    REFLECT(ScoreBoardConfig, engine::Asset, ScoreSprites)

public:
    std::vector<engine::Ref<engine::Sprite>> ScoreSprites; ///< for each score, from 0
};

} // namespace Tinmoor2::MiniGames::GuessPuzzle
