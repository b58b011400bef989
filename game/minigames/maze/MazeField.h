#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/maze/MazeStageConfig.h"
#include "game/minigames/maze/MazeThread.h"
#include <memory>
#include <vector>

namespace engine
{
class TweenSequence;
}

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazeCell;
class MazeFieldView;
class MazeResetButton;
struct ResetMazeFieldEvent;

/// What the last step has achieved.
struct MazeClickStepResult
{
    bool HasWon = false;
    bool HasCollectedAllBeads = false;
    bool HasVisitedAllCells = false;
};

struct MazeResetFinishedEvent : Tinmoor2Event
{
};

/// The cells through which the player lays a thread, one after the other.
class MazeField : public engine::Component
{
    REFLECT(MazeField, engine::Component, _cells, _mazeResetButton, _exitCells)
    NEEDS(_cells, _mazeResetButton, _exitCells, _mazeFieldView)

public:
    bool HasStage() const { return _mazeStageConfig; }
    void Initialize(MazeStageConfig* stageConfig, int stageIndex, bool shouldSkipFading);
    /// Leads the thread into the cell. The action comes once it is there, and the result is known.
    void GetClickStepResult(MazeCell* cell, engine::Reaction onComplete);
    const MazeClickStepResult& StepResult() const { return _mazeClickStepResult; }

protected:
    void OnEnabled() override;

private:
    static constexpr int FIELD_WIDTH = 7;

    std::vector<engine::Ref<MazeCell>> _cells; ///< row by row
    engine::Ref<MazeResetButton> _mazeResetButton;
    std::vector<engine::Ref<MazeCell>> _exitCells; ///< outside the maze, for each stage
    engine::Ref<MazeFieldView> _mazeFieldView;
    engine::Ref<MazeStageConfig> _mazeStageConfig;
    std::vector<engine::Ref<MazeCell>> _allowedCells; ///< where the thread can go on
    int _currentBeadsCount = 0;
    int _visitedCellsCount = 0;
    MazeClickStepResult _mazeClickStepResult;
    engine::Ref<MazeCell> _previousCell;
    std::vector<int> _visitedCells; ///< in their order
    engine::Reaction _clickCompletedResult;
    engine::Ref<MazeCell> _clickedCell;
    int _stageIndex = 0;
    std::shared_ptr<engine::TweenSequence> windBack;

    void Reset();
    void ResetMaze(engine::Object* sender, const ResetMazeFieldEvent& eventData);
    void OnWoundBack();
    void OnClickFinished(engine::Object* sender, const MazeClickFinishEvent& eventData);
    void UpdateAllowedCells();
    void UpdateStepResult();
    void LeaveMaze();

    const MazeCellModel& ModelOf(const MazeCell& cell) const;
    /// The index of the cell on that side; -1 outside the grid. A row goes on in the next one.
    int GetNeighbour(const MazeCell& cell, MazeConnectionAnchor anchor) const;
    MazeConnectionAnchor FindConnection(const MazeCell& cell, MazeCellConnectionType type) const;
    MazeConnectionAnchor FindAnchorTo(const MazeCell& cell, int neighbour) const;
    void SetFieldInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
