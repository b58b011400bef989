/*
 * Picks the cells at which the opponent fires and learns from the results. ResetCells comes first,
 * as it sets the board width by which Step divides; after that each MakeHit is answered by
 * CheckHit, which applies the result to the cell last chosen. While _lastHits holds hits on a ship
 * still afloat, shots follow the lists of neighbours around its first hit; otherwise a random cell
 * from _aliveCells is taken.
 */
#include "game/minigames/battleship/AIOpponent.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/battleship/Cell.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BattleshipPuzzle::AIOpponent)

namespace Tinmoor2::MiniGames::BattleshipPuzzle
{

namespace
{

int ChooseRandomly(const std::vector<int>& cells)
{
    return cells[static_cast<std::size_t>(engine::random.Range(0, static_cast<int>(cells.size())))];
}

} // namespace

void AIOpponent::ResetCells()
{
    ResetHits();
    _lastHitIndex = -1;
    _aliveCells.clear();
    // The board is taken as square: 100 cells give a width of 10.
    _cellsPerRowOrColumn = static_cast<int>(std::sqrt(_cells.size()));
    for (int index = 0; index < static_cast<int>(_cells.size()); ++index)
    {
        CellAt(index).SetCurrentState(CellState::Empty);
        _aliveCells.push_back(index);
    }
}

void AIOpponent::ResetHits()
{
    _lastHits.clear();
    _neighbours = {};
    _lastHitDirection = {};
}

// --- Where to fire ---

int AIOpponent::MakeHit()
{
    _lastHitIndex = _lastHits.empty() ? MakeRandomHit() : MakeTacticalHit();
    std::erase(_aliveCells, _lastHitIndex);
    return _lastHitIndex;
}

int AIOpponent::MakeRandomHit()
{
    if (_aliveCells.empty())
    {
        // The ships touch after all.
        for (int index = 0; index < static_cast<int>(_cells.size()); ++index)
        {
            // DeleteKilledCellNeighbours has removed cells that were never fired at; those still
            // Empty come back.
            if (CellAt(index).CurrentState() == CellState::Empty) _aliveCells.push_back(index);
        }
    }
    return ChooseRandomly(_aliveCells);
}

// If the limit were 2, one hit would lead to a random neighbour, two to the known line first and
// then a neighbour, and three to the line alone; the cells beside the hits and then a random cell
// come last.
int AIOpponent::MakeTacticalHit()
{
    const int hits = static_cast<int>(_lastHits.size());
    std::optional<int> choice;
    if (hits >= _maxNeighboursForDirection) choice = MakeDirectionalNeighBourHit();
    if (!choice && hits <= _maxNeighboursForDirection) choice = MakeRandomNeighBourHit();
    if (!choice) choice = MakeHitBesideShip();
    return choice ? *choice : MakeRandomHit();
}

std::optional<int> AIOpponent::MakeRandomNeighBourHit() const
{
    std::vector<int> candidates;
    for (const Neighbours& neighbours : _neighbours)
    {
        // Only the nearest cell in each direction is offered, since the ones behind it matter only
        // once it is hit.
        if (!neighbours.empty()) candidates.push_back(neighbours.front());
    }
    if (candidates.empty()) return {};
    return ChooseRandomly(candidates);
}

std::optional<int> AIOpponent::MakeDirectionalNeighBourHit() const
{
    if (!_lastHitDirection) return {};

    // Indexed by HitDirection, so its order must follow the values Up, Down, Left, Right.
    static constexpr std::array opposite = {Down, Up, Right, Left};
    for (const HitDirection direction : {*_lastHitDirection, opposite[*_lastHitDirection]})
    {
        if (!_neighbours[direction].empty()) return _neighbours[direction].front();
    }
    return {};
}

std::optional<int> AIOpponent::MakeHitBesideShip() const
{
    // On along the line first: the ship is longer than the lists of neighbours reach.
    std::vector<HitDirection> directions = {Up, Down, Left, Right};
    // The order becomes Left, Right, Up, Down.
    if (_lastHitDirection == Left || _lastHitDirection == Right)
        std::ranges::rotate(directions, directions.begin() + 2);
    for (const HitDirection direction : directions)
    {
        for (const int hit : _lastHits)
        {
            const std::optional<int> cell = Step(hit, direction);
            if (cell && IsAliveIndex(*cell)) return cell;
        }
    }
    return {};
}

// --- What came of it ---

void AIOpponent::CheckHit(CellState state)
{
    // UpdateNeighbours reads the new state from the cell, so it is set first.
    CellAt(_lastHitIndex).SetCurrentState(state);
    UpdateNeighbours();
    if (state == CellState::Hit)
    {
        // Only the first hit fills the lists; later ones shorten them in UpdateNeighbours.
        if (_lastHits.empty()) SetupNeighbours();
        _lastHits.push_back(_lastHitIndex);
    }
    if (state == CellState::Killed)
    {
        for (const int hit : _lastHits)
            CellAt(hit).SetCurrentState(CellState::Killed);
        ResetHits();
        DeleteKilledCellNeighbours();
    }
}

void AIOpponent::UpdateNeighbours()
{
    for (const HitDirection direction : {Up, Down, Left, Right})
    {
        Neighbours& neighbours = _neighbours[direction];
        if (neighbours.empty() || neighbours.front() != _lastHitIndex) continue;

        // A hit makes the next cell outward the front one; another result closes the direction, as
        // the ship does not go on past it.
        if (CellAt(_lastHitIndex).CurrentState() == CellState::Hit)
        {
            _lastHitDirection = direction;
            neighbours.erase(neighbours.begin());
        }
        else neighbours.clear();
        return;
    }
}

void AIOpponent::SetupNeighbours()
{
    for (const HitDirection direction : {Up, Down, Left, Right})
    {
        for (int steps = 1; steps <= _maxNeighboursForDirection; ++steps)
        {
            const std::optional<int> cell = Step(_lastHitIndex, direction, steps);
            // A cell off the board or already ruled out ends the line, since a ship cannot reach
            // across it.
            if (!cell || !IsAliveIndex(*cell)) break;
            _neighbours[direction].push_back(*cell);
        }
    }
}

void AIOpponent::DeleteKilledCellNeighbours()
{
    for (int index = 0; index < static_cast<int>(_cells.size()); ++index)
    {
        if (CellAt(index).CurrentState() != CellState::Killed) continue;
        for (const int rows : {-1, 0, 1})
        {
            for (const int columns : {-1, 0, 1})
            {
                // A killed cell at 55 on a board 10 wide removes 44 to 46, 54 to 56 and 64 to 66.
                if (const std::optional<int> neighbour = Step(index, rows, columns))
                    std::erase(_aliveCells, *neighbour);
            }
        }
    }
}

// --- The grid ---

bool AIOpponent::IsAliveIndex(int index) const
{
    return std::ranges::find(_aliveCells, index) != _aliveCells.end() &&
           CellAt(index).CurrentState() == CellState::Empty;
}

std::optional<int> AIOpponent::Step(int from, int rows, int columns) const
{
    const int row = from / _cellsPerRowOrColumn + rows;
    const int column = from % _cellsPerRowOrColumn + columns;
    const auto isOnBoard = [this](int place) { return place >= 0 && place < _cellsPerRowOrColumn; };
    // Row and column are checked apart: on a board 10 wide, one step right from 29 gives nothing,
    // not 30.
    if (!isOnBoard(row) || !isOnBoard(column)) return {};
    return row * _cellsPerRowOrColumn + column;
}

std::optional<int> AIOpponent::Step(int from, HitDirection direction, int steps) const
{
    switch (direction)
    {
    case Up: return Step(from, -steps, 0);
    case Down: return Step(from, steps, 0);
    case Left: return Step(from, 0, -steps);
    case Right: return Step(from, 0, steps);
    }
    return {};
}

} // namespace Tinmoor2::MiniGames::BattleshipPuzzle
