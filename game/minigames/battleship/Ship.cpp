/*
 * Counts hits on a ship: on cells 3 and 4, the first makes it Hit, the second Killed.
 */
#include "game/minigames/battleship/Ship.h"

void Tinmoor2::MiniGames::BattleshipPuzzle::Ship::TryTakeDamage(int cellIndex)
{
    const std::vector<int>& cells = _shipModel.CellIndexes;
    if (std::ranges::find(cells, cellIndex) == cells.end()) return;

    ++_hitCells;
    _currenState = _hitCells == cells.size() ? ShipState::Killed : ShipState::Hit;
}
