/*
 * Leads the player through the maze stages. A clicked cell is passed to the field, whose reaction
 * brings the step's result to CheckForWin; a win is saved and leads to the next stage or to the
 * end of the puzzle. The repository decides where play resumes, and sounds follow the same events.
 * The reset event is heard twice: the field winds the thread back, and here only its sound is
 * started.
 */
#include "game/minigames/maze/MazePuzzleController.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "game/minigames/maze/MazeCell.h"
#include "game/minigames/maze/MazeConfig.h"
#include "game/minigames/maze/MazeField.h"
#include "game/minigames/maze/MazePuzzleRepository.h"
#include "game/minigames/maze/MazeResetButton.h"
#include "game/minigames/maze/MazeSoundController.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazePuzzleController)

namespace Tinmoor2::MiniGames::MazePuzzle
{

namespace
{

using enum ListRule;
// These rules match the indexing in the field, which has no range checks: a model for each cell,
// four sides for each model, and an exit cell for each stage. With 3 stages there must be 3 exit
// cells.
const bool needsLists =
    NeedLists(&MazePuzzleController::StaticType, {
                                                     {"_mazeField._cells", Filled},
                                                     {"_mazeConfig.MazeStages", Filled},
                                                     {"_mazeConfig.MazeStages.Cells", OneForEach, "_mazeField._cells"},
                                                     {"_mazeConfig.MazeStages.Cells.Connections", OneForEach, "4"},
                                                     {"_mazeField._exitCells", OneForEach, "_mazeConfig.MazeStages"},
                                                 });

} // namespace

void MazePuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<MazePuzzleStartEvent>::EventCallback, &MazePuzzleController::StartGame);
    Listen(EventAggregator::Event<MazePuzzleHideEvent>::EventCallback, &MazePuzzleController::MazePuzzleHide);
    Listen(EventAggregator::Event<CellClickedEvent>::EventCallback, &MazePuzzleController::OnCellClicked);
    Listen(EventAggregator::Event<ResetMazeFieldEvent>::EventCallback, &MazePuzzleController::OnResetClicked);
    Listen(EventAggregator::Event<MazeResetFinishedEvent>::EventCallback, &MazePuzzleController::OnResetFinished);
    Listen(Vel::EventManager::OnFinishLoading, &MazePuzzleController::OnFinishLoading);
}

void MazePuzzleController::StartGame(engine::Object*, const MazePuzzleStartEvent&)
{
    TestResetPuzzle();
}

// With 3 stages and 1 saved, play resumes at index 1. With all 3 saved, the smaller of 3 and 2
// gives index 2.
void MazePuzzleController::TestResetPuzzle()
{
    _soundController->StopSound();
    // A game may have been loaded while nobody here was listening.
    _mazePuzzleRepository->UpdateSavedStages();
    // Once all are done, the last one can be played again.
    _stageIndex = std::min(_mazePuzzleRepository->GetStageIndex(), StagesCount() - 1);
    // Without fading, so the field is reset before this call returns.
    ResetPuzzle(true);
}

void MazePuzzleController::ResetPuzzle(bool shouldSkipFading)
{
    _mazeField->Initialize(_mazeConfig->MazeStages[static_cast<std::size_t>(_stageIndex)], _stageIndex,
                           shouldSkipFading);
}

void MazePuzzleController::OnFinishLoading(int)
{
    // Only the record is refreshed; the stage on screen stays until the next start or reset.
    _mazePuzzleRepository->UpdateSavedStages();
}

void MazePuzzleController::MazePuzzleHide(engine::Object*, const MazePuzzleHideEvent&)
{
    _soundController->StopSound();
}

void MazePuzzleController::OnCellClicked(engine::Object*, const CellClickedEvent& eventData)
{
    if (!_mazeField->HasStage()) return; // before the start

    _soundController->PlayThreadSlideSound();
    // The result is fetched inside the reaction, because at the time of the click it is still that
    // of the previous step.
    _mazeField->GetClickStepResult(eventData.Cell, {this, [this] { CheckForWin(_mazeField->StepResult()); }});
}

void MazePuzzleController::OnResetClicked(engine::Object*, const ResetMazeFieldEvent&)
{
    // Matches the field, which ignores the event without a stage. No winding back would then come
    // to stop the sound.
    if (_mazeField->HasStage()) _soundController->PlayResetThreadSound();
}

void MazePuzzleController::OnResetFinished(engine::Object*, const MazeResetFinishedEvent&)
{
    _soundController->StopSound();
}

void MazePuzzleController::CheckForWin(const MazeClickStepResult& result)
{
    // Ordinary steps and dead ends also arrive here and need nothing more.
    if (!result.HasWon) return;

    if (_stageIndex >= StagesCount() - 1)
    {
        _soundController->PlayWinLevelSound();
        // Saved before FinishPuzzle, whose achievement check reads the record and needs this last
        // stage in it.
        _mazePuzzleRepository->SaveStage(_stageIndex, result.HasVisitedAllCells);
        FinishPuzzle();
        return;
    }
    EventAggregator::Post(this, MazeStageFinishedEvent());
    // Stages are counted from 1 in the log, so index 0 of 3 reads as stage 1 of 3.
    LogPuzzle("Stage " + std::to_string(_stageIndex + 1) + " of " + std::to_string(StagesCount()) + " finished");
    _soundController->PlayWinLevelSound();
    // The result refers to the field's own data, which its Reset overwrites, so it is used before
    // the next stage is set up.
    _mazePuzzleRepository->SaveStage(_stageIndex, result.HasVisitedAllCells);
    ++_stageIndex;
    ResetPuzzle(false);
}

void MazePuzzleController::FinishPuzzle()
{
    // The achievement is announced before the finish event, so its listeners hear of it first.
    CheckVisitedAllCellsAchievement();
    LogPuzzle("Puzzle finished");
    EventAggregator::Post(this, MazePuzzleFinishEvent());
}

void MazePuzzleController::CheckVisitedAllCellsAchievement()
{
    if (!_mazePuzzleRepository->AreAllCellsVisitedForAllStages(StagesCount())) return;

    LogPuzzle("Achievement unlocked: All cells visited");
    EventAggregator::Post(this, MazeAchievementAllCellsUnlockedEvent());
}

int MazePuzzleController::StagesCount() const
{
    return static_cast<int>(_mazeConfig->MazeStages.size());
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
