/*
 * Declares the component that joins the maze field, the saved record and the sounds. It holds just
 * the index of the current stage; the state of the thread stays in the field and the finished
 * stages in the repository.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazeConfig;
class MazeField;
class MazePuzzleRepository;
class MazeSoundController;
struct CellClickedEvent;
struct MazeClickStepResult;
struct MazeResetFinishedEvent;
struct ResetMazeFieldEvent;

/// A thread through several mazes. The game remembers which are done.
class MazePuzzleController : public engine::Component
{
    REFLECT(MazePuzzleController, engine::Component, _mazeConfig)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_mazeConfig, _mazeField, _mazePuzzleRepository, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle();

protected:
    void OnEnabled() override;

private:
    engine::Ref<MazeConfig> _mazeConfig;
    engine::Ref<MazeField> _mazeField;
    engine::Ref<MazePuzzleRepository> _mazePuzzleRepository;
    engine::Ref<MazeSoundController> _soundController;
    // Counted from 0 and used for both the stage list and the exit cells, so it must stay below
    // the number of stages.
    int _stageIndex = 0;

    void StartGame(engine::Object* sender, const MazePuzzleStartEvent& eventData);
    void MazePuzzleHide(engine::Object* sender, const MazePuzzleHideEvent& eventData);
    void OnFinishLoading(int saveId);
    // Sets up the stage at _stageIndex, which the caller must set first.
    void ResetPuzzle(bool shouldSkipFading);
    void OnCellClicked(engine::Object* sender, const CellClickedEvent& eventData);
    void OnResetClicked(engine::Object* sender, const ResetMazeFieldEvent& eventData);
    void OnResetFinished(engine::Object* sender, const MazeResetFinishedEvent& eventData);
    // Called after every completed step, not just after a win.
    void CheckForWin(const MazeClickStepResult& result);
    void FinishPuzzle();
    void CheckVisitedAllCellsAchievement();
    int StagesCount() const;
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
