/*
 * Keeps one side's board: the cells show the state, while the ships count their hits. A shot marks
 * the cell, then goes to the ships still afloat, and a sunk one is drawn as killed and dropped
 * from the list. An empty list therefore means defeat.
 */
#include "game/minigames/battleship/CellsField.h"
#include "engine/reflect/Register.h"
#include "game/minigames/battleship/Cell.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::CellsField)

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

void CellsField::ResetField()
{
    _ships.clear();
    for (Cell* cell : _cells)
        cell->SetCurrentState(CellState::Empty);
}

void CellsField::InitializeField(const FieldModel& model)
{
    ResetField();
    const bool isUsers = _fieldType == FieldType::User;
    for (const ShipModel& ship : model.ShipModels)
    {
        for (const int index : ship.CellIndexes)
            CellAt(index).SetCurrentState(isUsers ? CellState::Ship : CellState::ShipHidden);
        _ships.emplace_back(ship);
    }
    // The player doesn't shoot at his own board. The opponent's is left for the caller to unlock.
    if (isUsers) SetCellsInteractable(false);
}

void CellsField::RevealShips()
{
    for (Cell* cell : _cells)
    {
        if (cell->CurrentState() == CellState::ShipHidden) cell->SetCurrentState(CellState::Ship);
    }
}

void CellsField::SetCellsInteractable(bool isInteractable)
{
    for (Cell* cell : _cells)
    {
        if (cell->IsUntouched()) cell->SetInteractable(isInteractable);
    }
}

void CellsField::UpdateShipsByCell(const Cell& cell)
{
    const auto found = std::ranges::find(_cells, &cell);
    // A cell of another field is ignored.
    if (found != _cells.end()) UpdateShipsByIndex(static_cast<int>(found - _cells.begin()));
}

CellState CellsField::UpdateShipsByIndex(int cellIndex)
{
    // Does nothing after a click, as the cell has hit itself by then; the computer's shots need
    // it.
    CellAt(cellIndex).TakeHit();
    for (Ship& ship : _ships)
    {
        ship.TryTakeDamage(cellIndex);
        if (ship.CurrenState() != ShipState::Killed) continue;
        for (const int index : ship.ShipModel().CellIndexes)
            CellAt(index).SetCurrentState(CellState::Killed);
    }
    // Waits until the loop is over, since erasing inside it would upset the iteration.
    std::erase_if(_ships, [](const Ship& ship) { return ship.CurrenState() == ShipState::Killed; });
    // Read last, so that a sinking shot returns Killed. For a ship on 3 and 4, a shot at 3 returns
    // Hit, and one at 4 turns both cells to Killed.
    return CellAt(cellIndex).CurrentState();
}

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
