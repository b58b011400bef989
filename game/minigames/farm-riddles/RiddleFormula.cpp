/*
 * Fills the places of the formula and judges whether the tiles in them give the wanted counts.
 * Initialize stores the result and a weight for each place. IsCorrectlyAssembled then sums what
 * lies in the places at that moment, so tiles may move in between, and shows or hides the cross
 * accordingly.
 */
#include "game/minigames/farm-riddles/RiddleFormula.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/farm-riddles/RiddleTile.h"
#include "game/minigames/farm-riddles/TilePlace.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleFormula)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

void RiddleFormula::Initialize(const RiddleBoardModel& board, std::span<const RiddleTileModel> tiles)
{
    // What an earlier visit has crossed out isn't any more.
    if (!wasCrossed) wasCrossed = _crossImage->IsEnabled();
    _crossImage->SetEnabled(*wasCrossed);

    _result = board.FormulaResultModel.Counts();
    _weights.clear();
    for (std::size_t index = 0; index < _tilePlaces.size(); ++index)
    {
        // The factors merge into one signed weight: a multiplier of 2 with an operation of -1
        // gives -2, and a tile with 3 fish then adds -6 to the fish. Both lists need an entry for
        // each place.
        _weights.push_back(board.FormulaElementMultiplier[index] * board.FormulaOperations[index]);
        _tilePlaces[index]->Initialize(tiles[index]);
    }
}

bool RiddleFormula::IsCorrectlyAssembled()
{
    // All seven kinds must match, also those whose wanted count is 0.
    const bool isCorrect = AssembleFormula() == _result;
    _crossImage->SetEnabled(!isCorrect);
    return isCorrect;
}

std::array<int, 7> RiddleFormula::AssembleFormula() const
{
    std::array<int, 7> sums = {};
    for (std::size_t place = 0; place < _tilePlaces.size(); ++place)
    {
        // Each place must have an inner tile by now, as the pointer is used unchecked. The counts
        // come in the same order as in _result.
        const std::array<int, 7> counts = _tilePlaces[place]->InnerTile()->RiddleTileModel().Counts();
        for (std::size_t kind = 0; kind < sums.size(); ++kind)
            sums[kind] += counts[kind] * _weights[place];
    }
    return sums;
}

void RiddleFormula::SetTilesInteractable(bool isInteractable)
{
    for (const TilePlace* place : _tilePlaces)
        place->InnerTile()->SetInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
