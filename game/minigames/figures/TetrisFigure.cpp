/*
 * Decides whether pressed tiles form a known figure anywhere on the grid, by comparing sorted
 * indexes up to a common shift.
 */
#include "game/minigames/figures/TetrisFigure.h"
#include "game/minigames/figures/FigureConfig.h"

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

bool TetrisFigure::IsFigure(std::vector<int> pressedTiles) const
{
    // The models are ascending, so the pressed tiles must be too; the parameter is a copy and the
    // caller's order survives.
    std::ranges::sort(pressedTiles);
    return std::ranges::any_of(_figureConfig->FigureModels,
                               [&](const FigureModel& model) { return CheckFigure(pressedTiles, model); });
}

bool TetrisFigure::CheckFigure(const std::vector<int>& pressedTiles, const FigureModel& model)
{
    // The same shape elsewhere. It may go on in the next row.
    const int shift = model.TileIndexes.front() - pressedTiles.front();
    // Pressed 3, 4, 5, 14 against a model 0, 1, 2, 11 gives a shift of -3 and a match. Lists of
    // different length never match.
    return std::ranges::equal(pressedTiles, model.TileIndexes, {}, [=](int tile) { return tile + shift; });
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
