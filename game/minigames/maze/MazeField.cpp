/*
 * Runs one maze stage on a grid of cells. Initialize takes the stage and has the view change the
 * pictures, which calls Reset to open the start cells. Each step then comes in two halves:
 * GetClickStepResult locks the field and draws the thread, and MazeClickFinishEvent opens the next
 * cells, counts and reports back. A reset event winds the thread back over the visited cells and
 * ends in the same Reset.
 */
#include "game/minigames/maze/MazeField.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenSequence.h"
#include "game/minigames/maze/MazeCell.h"
#include "game/minigames/maze/MazeFieldView.h"
#include "game/minigames/maze/MazeResetButton.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeField)

namespace Tinmoor2::MiniGames::MazePuzzle
{

namespace
{

// An anchor's value also serves as the index into a cell's Connections and into the offsets of
// GetNeighbour, so all three must keep this order.
constexpr std::array anchors = {MazeConnectionAnchor::Up, MazeConnectionAnchor::Right, MazeConnectionAnchor::Down,
                                MazeConnectionAnchor::Left};

bool IsPassage(MazeCellConnectionType connection)
{
    return connection == MazeCellConnectionType::Allowed || connection == MazeCellConnectionType::Finish;
}

MazeConnectionAnchor GetOpposite(MazeConnectionAnchor anchor)
{
    // Half a turn among four sides: Left is 3, and (3 + 2) % 4 gives 1, which is Right.
    return MazeConnectionAnchor((static_cast<int>(anchor) + 2) % 4);
}

} // namespace

void MazeField::OnEnabled()
{
    Listen(EventAggregator::Event<MazeClickFinishEvent>::EventCallback, &MazeField::OnClickFinished);
    Listen(EventAggregator::Event<ResetMazeFieldEvent>::EventCallback, &MazeField::ResetMaze);
}

// --- A stage ---

void MazeField::Initialize(MazeStageConfig* stageConfig, int stageIndex, bool shouldSkipFading)
{
    if (windBack) windBack->Stop();
    // Set before the view is called, because Reset reads the stage and, without fading, runs
    // before SetStage returns.
    _mazeStageConfig = stageConfig;
    _stageIndex = stageIndex;
    SetFieldInteractable(false);
    _mazeFieldView->SetStage(stageConfig, {this, &MazeField::Reset}, shouldSkipFading);
}

void MazeField::Reset()
{
    for (MazeCell* exit : _exitCells)
        exit->Reset();
    _previousCell = nullptr;
    _allowedCells.clear();
    _visitedCells.clear();
    // With no beads to collect the goal is met from the start, since the count in UpdateStepResult
    // begins at 1 and would never equal 0.
    _mazeClickStepResult = {.HasCollectedAllBeads = _mazeStageConfig->BeadsCount == 0};
    _currentBeadsCount = 0;
    _visitedCellsCount = 0;
    for (std::size_t index = 0; index < _cells.size(); ++index)
    {
        MazeCell& cell = *_cells[index];
        // The index must be set before ModelOf is asked, which looks the cell up by it.
        cell.SetCellIndex(static_cast<int>(index));
        cell.Reset();
        if (!ModelOf(cell).HasStart) continue;

        // Comes after cell.Reset(), which has just locked the cell.
        cell.SetInteractable(true);
        _allowedCells.emplace_back(&cell);
    }
    _mazeResetButton->SetInteractable(true);
}

void MazeField::ResetMaze(engine::Object*, const ResetMazeFieldEvent&)
{
    if (!HasStage()) return;

    SetFieldInteractable(false);
    windBack = std::make_shared<engine::TweenSequence>();
    // Backwards, so the thread shrinks from its end: cells visited as 10, 11, 18 are wound back as
    // 18, 11, 10.
    for (auto index = _visitedCells.rbegin(); index != _visitedCells.rend(); ++index)
        windBack->Append(_cells[static_cast<std::size_t>(*index)]->Thread().GetResetVisitedTween());
    windBack->onComplete = {this, &MazeField::OnWoundBack};
    windBack->Play();
}

void MazeField::OnWoundBack()
{
    Reset();
    EventAggregator::Post(this, MazeResetFinishedEvent());
}

// --- A step ---

void MazeField::GetClickStepResult(MazeCell* cell, engine::Reaction onComplete)
{
    _clickedCell = cell;
    _clickCompletedResult = std::move(onComplete);
    // Locks the cells and the reset button, so no second step begins while this one is still
    // drawn.
    SetFieldInteractable(false);

    if (ModelOf(*cell).HasStart) cell->Thread().SetThread(FindConnection(*cell, MazeCellConnectionType::Start));
    else
    {
        // The sides are seen from each cell: going from 10 to 11, the thread enters 11 on its Left
        // and leaves 10 on its Right.
        const MazeConnectionAnchor inner = FindAnchorTo(*cell, _previousCell ? _previousCell->CellIndex() : -1);
        if (_previousCell) _previousCell->Thread().UpdateThread(GetOpposite(inner));
        cell->Thread().SetThread(inner);
    }
    _previousCell = cell;
    _visitedCells.push_back(cell->CellIndex());
}

void MazeField::OnClickFinished(engine::Object*, const MazeClickFinishEvent&)
{
    // After a win only the report is left to do; counting again would take the last cell twice.
    if (_mazeClickStepResult.HasWon)
    {
        _clickCompletedResult();
        return;
    }
    UpdateAllowedCells();
    UpdateStepResult();
}

void MazeField::UpdateAllowedCells()
{
    _allowedCells.clear();
    for (const MazeConnectionAnchor anchor : anchors)
    {
        const int neighbour = GetNeighbour(*_clickedCell, anchor);
        // Only the clicked cell's side is asked here, while FindAnchorTo asks the entered cell's
        // side. A stage must therefore open a passage on both sides, or the thread gets None as
        // its anchor.
        if (neighbour < 0 || !IsPassage(ModelOf(*_clickedCell).Connections[static_cast<std::size_t>(anchor)])) continue;

        MazeCell& cell = *_cells[static_cast<std::size_t>(neighbour)];
        // The thread may not enter a cell twice, which also lets each bead count once.
        if (cell.IsVisited()) continue;

        cell.SetInteractable(true);
        _allowedCells.emplace_back(&cell);
    }
}

void MazeField::UpdateStepResult()
{
    const MazeCellModel& model = ModelOf(*_clickedCell);
    // Counted before the check for the end, so that leaving from the very last cell still records
    // a full visit.
    if (++_visitedCellsCount == static_cast<int>(_cells.size())) _mazeClickStepResult.HasVisitedAllCells = true;
    if (model.HasBeed && ++_currentBeadsCount == _mazeStageConfig->BeadsCount)
        _mazeClickStepResult.HasCollectedAllBeads = true;

    // Reaching the end cell without all the beads is an ordinary step, and the thread may go on
    // from there.
    if (model.HasEnd && _mazeClickStepResult.HasCollectedAllBeads)
    {
        _mazeClickStepResult.HasWon = true;
        LeaveMaze();
        return;
    }
    _mazeResetButton->SetInteractable(true);
    _mazeResetButton->ShowDeadEnd(_allowedCells.empty());
    _clickCompletedResult();
}

void MazeField::LeaveMaze()
{
    // UpdateAllowedCells has just opened the neighbours, so they are locked again for the way out.
    SetFieldInteractable(false);
    MazeThread& outside = _exitCells[static_cast<std::size_t>(_stageIndex)]->Thread();
    // The two threads move in turn: first the last cell's to its Finish side, then the one
    // outside, which receives the step's reaction.
    _clickedCell->Thread().UpdateThread(FindConnection(*_clickedCell, MazeCellConnectionType::Finish),
                                        {this, [this, &outside] { outside.UpdateExitThread(_clickCompletedResult); }});
}

// --- The grid ---

const MazeCellModel& MazeField::ModelOf(const MazeCell& cell) const
{
    // Not checked for range: the stage must describe as many cells as the field has.
    return _mazeStageConfig->Cells[static_cast<std::size_t>(cell.CellIndex())];
}

int MazeField::GetNeighbour(const MazeCell& cell, MazeConnectionAnchor anchor) const
{
    static constexpr std::array offsets = {-FIELD_WIDTH, 1, FIELD_WIDTH, -1};
    const int neighbour = cell.CellIndex() + offsets[static_cast<std::size_t>(anchor)];
    // On a field of 49 cells, going up from 3 gives -4 and so -1, and going down from 45 gives 52
    // and so -1. Going right from 6 gives 7, so the stage's walls must close the ends of the rows.
    return neighbour < static_cast<int>(_cells.size()) ? std::max(neighbour, -1) : -1;
}

MazeConnectionAnchor MazeField::FindConnection(const MazeCell& cell, MazeCellConnectionType type) const
{
    for (const MazeConnectionAnchor anchor : anchors)
    {
        if (ModelOf(cell).Connections[static_cast<std::size_t>(anchor)] == type) return anchor;
    }
    return MazeConnectionAnchor::None;
}

MazeConnectionAnchor MazeField::FindAnchorTo(const MazeCell& cell, int neighbour) const
{
    for (const MazeConnectionAnchor anchor : anchors)
    {
        const bool isOpen = IsPassage(ModelOf(cell).Connections[static_cast<std::size_t>(anchor)]);
        if (isOpen && GetNeighbour(cell, anchor) == neighbour) return anchor;
    }
    return MazeConnectionAnchor::None;
}

// Also hides the dead end sign, whichever value is passed.
void MazeField::SetFieldInteractable(bool isInteractable)
{
    _mazeResetButton->SetInteractable(isInteractable);
    _mazeResetButton->ShowDeadEnd(false);
    for (MazeCell* cell : _cells)
        cell->SetInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
