/*
 * Turns a click on the cell's button into a CellClickedEvent and keeps whether the cell was
 * visited in this run. The maze field numbers the cells, resets them and decides which can be
 * clicked.
 */
#include "game/minigames/maze/MazeCell.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeCell)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazeCell::OnEnabled()
{
    _mazeThread = Owner().GetComponentInChildren<MazeThread>();
    Listen(_button->clicked, &MazeCell::OnClicked);
}

void MazeCell::Reset()
{
    SetInteractable(false);
    if (!_mazeThread) _mazeThread = Owner().GetComponentInChildren<MazeThread>(true); // before it is shown
    _mazeThread->ResetThread();
    _isVisited = false;
}

void MazeCell::SetInteractable(bool isInteractable)
{
    _button->isInteractable = isInteractable;
}

void MazeCell::OnClicked()
{
    LogPuzzle("Clicked cell by index: " + std::to_string(_cellIndex));
    // Marked before the event goes out, so whoever handles it finds the cell visited. Only Reset
    // clears the mark.
    _isVisited = true;
    EventAggregator::Post(this, CellClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
