/*
 * Leads the player through a row of boards, with one faded in at a time. The start event and the
 * end of loading both reset the puzzle: the remembered index is read, each board is filled from
 * its model, and the others are faded out. A tile click then locks the current board, and the end
 * of the turn either unlocks it or moves on to the next. _currentBoardIndex equals the number of
 * boards once all are solved, and CurrentBoard must not be called then.
 */
#include "game/minigames/tiles/TilesPuzzleController.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "game/minigames/tiles/Board.h"
#include "game/minigames/tiles/Tile.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "scripting/Variables.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TilesPuzzle::TilesPuzzleController)

namespace Tinmoor2::MiniGames::TilesPuzzle
{

namespace
{

using enum ListRule;
// ResetPuzzle uses one index for both _boards and BoardModels, so a shorter model list would be
// read past its end.
const bool needsLists =
    NeedLists(&TilesPuzzleController::StaticType, {
                                                      {"_boards", NamesEvery, "Board"},
                                                      {"_boards._tiles", NamesEvery, "Tile"},
                                                      {"_boardConfig.BoardModels", OneForEach, "_boards"},
                                                  });

} // namespace

void TilesPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<TilesPuzzleStartEvent>::EventCallback, &TilesPuzzleController::StartGame);
    Listen(EventAggregator::Event<TileClickedEvent>::EventCallback, &TilesPuzzleController::OnTileClicked);
    Listen(EventAggregator::Event<TileFinishedRotatingEvent>::EventCallback,
           &TilesPuzzleController::OnTileFinishedRotating);
    Listen(Vel::EventManager::OnFinishLoading, &TilesPuzzleController::OnFinishLoading);
}

void TilesPuzzleController::StartGame(engine::Object*, const TilesPuzzleStartEvent&)
{
    ResetPuzzle();
}

void TilesPuzzleController::OnFinishLoading(int)
{
    ResetPuzzle();
}

void TilesPuzzleController::ResetPuzzle()
{
    _boardIndexVariable = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Integer);
    _currentBoardIndex = GetRememberedBoard(*_boardIndexVariable, _boards.size());
    for (std::size_t index = 0; index < _boards.size(); ++index)
    {
        _boards[index]->Initialize(_boardConfig->BoardModels[index]);
        if (static_cast<int>(index) == _currentBoardIndex) _boards[index]->FadeIn();
        else _boards[index]->FadeOut();
    }
}

void TilesPuzzleController::OnTileClicked(engine::Object*, const TileClickedEvent&)
{
    CurrentBoard().ResetTilesInteractable(false);
}

void TilesPuzzleController::OnTileFinishedRotating(engine::Object*, const TileFinishedRotatingEvent&)
{
    _sound->Play(_boardConfig->TileRotateSound, false);
    CheckForWin();
}

void TilesPuzzleController::CheckForWin()
{
    if (!CurrentBoard().IsCorrectlyAssembled())
    {
        CurrentBoard().ResetTilesInteractable(true);
        return;
    }
    SwitchBoards();
    if (IsFinished()) EventAggregator::Post(this, TilesPuzzleFinishedEvent());
}

void TilesPuzzleController::SwitchBoards()
{
    // Taken before the index moves on, because CurrentBoard would then give the next board, or run
    // past the end after the last.
    Board& solved = CurrentBoard();
    ++_currentBoardIndex;
    // Only the stored value goes back to 0; the field keeps the end value that IsFinished tests.
    // With three boards, solving the third makes the field 3 and stores 0.
    _boardIndexVariable->SetIntegerValue(IsFinished() ? 0 : _currentBoardIndex);
    EventAggregator::Post(this, TilesStageFinishedEvent());

    if (IsFinished()) solved.FadeOut();
    else solved.FadeOut({&CurrentBoard(), &Board::FadeIn});
}

} // namespace Tinmoor2::MiniGames::TilesPuzzle
