#pragma once
#include "engine/core/Ref.h"
#include <vector>

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

class FigureConfig;
struct FigureModel;

/// Knows which tiles make a figure.
class TetrisFigure
{
public:
    explicit TetrisFigure(FigureConfig* figureConfig) : _figureConfig(figureConfig) {}

    /// In any order.
    bool IsFigure(std::vector<int> pressedTiles) const;

private:
    engine::Ref<FigureConfig> _figureConfig;

    static bool CheckFigure(const std::vector<int>& pressedTiles, const FigureModel& model);
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
