#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/battleship/CellConfig.h"
#include "game/minigames/battleship/Ship.h"
#include <vector>

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

class Cell;

enum class FieldType
{
    None,
    User,
    Opponent ///< hides its ships
};
ENUM_NAMES(FieldType, None, User, Opponent)

class CellsField : public engine::Component
{
    REFLECT(CellsField, engine::Component, _fieldType, _cells)
    NEEDS(_cells)

public:
    bool AreShipsLeft() const { return !_ships.empty(); }

    void InitializeField(const FieldModel& model);
    /// Lets the other side see what it has missed.
    void RevealShips();
    /// Those that were not shot at.
    void SetCellsInteractable(bool isInteractable);
    void UpdateShipsByCell(const Cell& cell);
    /// A shot at the cell. Returns what has become of it.
    CellState UpdateShipsByIndex(int cellIndex);

private:
    FieldType _fieldType = FieldType::None;
    std::vector<engine::Ref<Cell>> _cells; ///< row by row
    std::vector<Ship> _ships;              ///< afloat

    void ResetField();
    Cell& CellAt(int index) const { return *_cells[static_cast<std::size_t>(index)]; }
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
