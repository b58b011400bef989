/*
 * Declares a cell that holds its index, its button, its thread and its visited mark, and the event
 * that carries a clicked cell to its listeners.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/maze/MazeThread.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::MazePuzzle
{

/// A cell of the maze, or the place outside to which the thread leaves.
class MazeCell : public engine::Component
{
    REFLECT(MazeCell, engine::Component)
    NEEDS(_button)

public:
    int CellIndex() const { return _cellIndex; }
    void SetCellIndex(int index) { _cellIndex = index; }
    bool IsVisited() const { return _isVisited; }
    // Dereferences without a check, so OnEnabled or Reset must have found the thread first.
    MazeThread& Thread() const { return *_mazeThread; }

    void Reset();
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    // Stays 0 until the field numbers the cell.
    int _cellIndex = 0;
    engine::Ref<engine::Button> _button;
    engine::Ref<MazeThread> _mazeThread;
    bool _isVisited = false;

    void OnClicked();
};

struct CellClickedEvent : Tinmoor2Event
{
    MazeCell* Cell;
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
