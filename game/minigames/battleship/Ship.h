#pragma once
#include "game/minigames/battleship/FieldConfig.h"

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

enum class ShipState
{
    Normal,
    Hit,
    Killed
};

class Ship
{
public:
    explicit Ship(const BattleshipPuzzle::ShipModel& model) : _shipModel(model) {}

    ShipState CurrenState() const { return _currenState; }
    const BattleshipPuzzle::ShipModel& ShipModel() const { return _shipModel; }

    /// If the cell is one of its own, which is hit for the first time.
    void TryTakeDamage(int cellIndex);

private:
    ShipState _currenState = ShipState::Normal;
    BattleshipPuzzle::ShipModel _shipModel;
    std::size_t _hitCells = 0;
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
