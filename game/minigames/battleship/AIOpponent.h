#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/minigames/battleship/CellConfig.h"
#include <array>
#include <optional>
#include <vector>

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

class Cell;

/// The computer's side: it notes its shots on a grid of its own, and knows that ships don't touch. After a hit it tries
/// around it, then along the line.
class AIOpponent : public engine::Component
{
    REFLECT(AIOpponent, engine::Component, _cells, _maxNeighboursForDirection)
    NEEDS(_cells)

public:
    void ResetCells();
    /// Where it fires.
    int MakeHit();
    /// What came of it.
    void CheckHit(CellState state);

private:
    enum HitDirection
    {
        Up,
        Down,
        Left,
        Right
    };
    /// Cells to try in a direction, the nearest first.
    using Neighbours = std::vector<int>;

    std::vector<engine::Ref<Cell>> _cells; ///< as many as the player's
    int _maxNeighboursForDirection = 2;    ///< how far it looks from a first hit
    int _cellsPerRowOrColumn = 0;
    std::vector<int> _aliveCells; ///< at which it may still fire
    int _lastHitIndex = -1;       ///< of the last shot

    // The ship that it hunts
    std::vector<int> _lastHits; ///< none when there is no such ship
    std::array<Neighbours, 4> _neighbours;
    std::optional<HitDirection> _lastHitDirection;

    void ResetHits();
    int MakeRandomHit();
    int MakeTacticalHit();
    std::optional<int> MakeRandomNeighBourHit() const;
    std::optional<int> MakeDirectionalNeighBourHit() const;
    std::optional<int> MakeHitBesideShip() const;

    void UpdateNeighbours();
    void SetupNeighbours();
    void DeleteKilledCellNeighbours();

    bool IsAliveIndex(int index) const;
    /// The cell some steps away; none off the board.
    std::optional<int> Step(int from, int rows, int columns) const;
    std::optional<int> Step(int from, HitDirection direction, int steps = 1) const;
    Cell& CellAt(int index) const { return *_cells[static_cast<std::size_t>(index)]; }
};

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
