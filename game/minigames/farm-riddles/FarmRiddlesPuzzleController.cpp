/*
 * Leads through a row of riddle boards. The first tap selects a tile; a tap on another swaps the
 * two and asks the current board's formula whether it is right. If so, the tiles lock and the next
 * button appears, which stores the progress and fades over to the following board, or finishes the
 * puzzle after the last. ResetPuzzle runs on the start event and after loading, and takes up the
 * remembered board.
 */
#include "game/minigames/farm-riddles/FarmRiddlesPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "events/EventManager.h"
#include "game/minigames/farm-riddles/RiddleBoard.h"
#include "game/minigames/farm-riddles/RiddleFormula.h"
#include "game/minigames/farm-riddles/RiddleTile.h"
#include "game/minigames/farm-riddles/TilePlace.h"
#include "game/minigames/PuzzleVariables.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "scripting/Variables.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::FarmRiddlesPuzzleController)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

namespace
{

using enum ListRule;
// A constant, so that NeedLists is called during static initialization. The rules tell how the
// lists must fit together, such as one board model for each board, which ResetPuzzle relies on
// when it uses one index for both.
const bool needsLists = NeedLists(
    &FarmRiddlesPuzzleController::StaticType,
    {
        {"_riddleBoards", NamesEvery, "RiddleBoard"},
        {"_riddleBoards._riddleFormula._tilePlaces + _riddleBoards._riddleStash._tilePlaces", NamesEvery, "RiddleTile"},
        {"_riddleBoards._riddleFormula._tilePlaces", EachHolds, "RiddleTile"},
        {"_riddleBoards._riddleStash._tilePlaces", EachHolds, "RiddleTile"},
        {"_boardConfig.RiddleBoardModels", OneForEach, "_riddleBoards"},
        {"_boardConfig.RiddleBoardModels.FormulaElementMultiplier", OneForEach,
         "_riddleBoards._riddleFormula._tilePlaces"},
        {"_boardConfig.RiddleBoardModels.RiddleTileModels", OneForEach,
         "_riddleBoards._riddleFormula._tilePlaces + _riddleBoards._riddleStash._tilePlaces"},
        {"_boardConfig.RiddleBoardModels.FormulaOperations", OneForEach, "_riddleBoards._riddleFormula._tilePlaces"},
    });

} // namespace

void FarmRiddlesPuzzleController::OnEnabled()
{
    _nextBoardButtonImage = _nextBoardButton->GetComponent<engine::Image>();
    // The button is shown and hidden through the alpha of this image, so a button without one gets
    // it here.
    if (!_nextBoardButtonImage) _nextBoardButtonImage = &_nextBoardButton->Owner().AddComponent<engine::Image>();
    Listen(_nextBoardButton->clicked, &FarmRiddlesPuzzleController::OnNextBoardButtonClicked);
    Listen(EventAggregator::Event<FarmRiddlesPuzzleStartEvent>::EventCallback, &FarmRiddlesPuzzleController::StartGame);
    Listen(EventAggregator::Event<RiddleTileClickedEvent>::EventCallback, &FarmRiddlesPuzzleController::OnTileClicked);
    Listen(Vel::EventManager::OnFinishLoading, &FarmRiddlesPuzzleController::OnFinishLoading);
}

// --- The start ---

void FarmRiddlesPuzzleController::StartGame(engine::Object*, const FarmRiddlesPuzzleStartEvent&)
{
    ResetPuzzle();
}

void FarmRiddlesPuzzleController::OnFinishLoading(int)
{
    // Loading may bring another remembered board, so the boards are set up anew from the variable.
    ResetPuzzle();
}

void FarmRiddlesPuzzleController::ResetPuzzle()
{
    // It may lie on another board than the one that comes.
    if (_previousTile) Deselect();
    SetNextBoardButtonActive(false);
    _boardIndexVariable = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Integer);
    // The result serves as an index into _riddleBoards, which is why the number of boards goes in
    // too.
    _currentBoardIndex = static_cast<std::size_t>(GetRememberedBoard(*_boardIndexVariable, _riddleBoards.size()));
    for (std::size_t index = 0; index < _riddleBoards.size(); ++index)
    {
        // Later boards are prepared as well, because SwitchBoards just fades them in.
        _riddleBoards[index]->Initialize(_boardConfig->RiddleBoardModels[index]);
        if (index == _currentBoardIndex) _riddleBoards[index]->FadeIn();
        else _riddleBoards[index]->FadeOut();
    }
}

void FarmRiddlesPuzzleController::SetNextBoardButtonActive(bool isActive)
{
    _nextBoardButton->isInteractable = isActive;
    // A fade still running would go on raising the alpha after it has been set to zero below.
    if (buttonFade) buttonFade->Stop();
    // Showing takes time, hiding is immediate. The button already accepts presses while it fades
    // in.
    if (isActive) buttonFade = engine::TweenAlpha(*_nextBoardButtonImage, 1, _buttonFadeDuration);
    else _nextBoardButtonImage->color.a = 0;
}

// --- The player's taps ---

void FarmRiddlesPuzzleController::OnTileClicked(engine::Object*, const RiddleTileClickedEvent& eventData)
{
    RiddleTile& tile = *eventData.RiddleTile;
    if (!tile.CurrentPlace()) return; // before the start

    if (!_previousTile)
    {
        _previousTile = &tile;
        tile.SetIsSelected(true);
        _sound->Play(_boardConfig->PickSound, false);
        return;
    }
    _sound->Play(_boardConfig->PutSound, false);
    // A second tap on the selected tile puts it back. Nothing has moved, so there is no need to
    // check the formula.
    if (_previousTile == &tile)
    {
        Deselect();
        return;
    }
    SwapTiles(tile);
    CheckForWin();
}

void FarmRiddlesPuzzleController::Deselect()
{
    _previousTile->SetIsSelected(false);
    _previousTile = nullptr;
}

void FarmRiddlesPuzzleController::SwapTiles(RiddleTile& tile)
{
    // Both places are noted before either gets a new tile, so the second call doesn't depend on
    // what the first did. With A selected in place 1 and B tapped in place 2, B goes to 1 and then
    // A to 2.
    TilePlace* selectedPlace = _previousTile->CurrentPlace();
    TilePlace* tappedPlace = tile.CurrentPlace();
    selectedPlace->SetInnerTile(tile);
    tappedPlace->SetInnerTile(*_previousTile);
    // Without this the next tap would swap again instead of selecting.
    _previousTile = nullptr;
}

void FarmRiddlesPuzzleController::CheckForWin()
{
    RiddleBoard& board = *_riddleBoards[_currentBoardIndex];
    if (!board.RiddleFormula().IsCorrectlyAssembled()) return;

    // Keeps the solved formula from being taken apart before the player moves on.
    board.SetTilesInteractable(false);
    SetNextBoardButtonActive(true);
}

// --- From board to board ---

void FarmRiddlesPuzzleController::OnNextBoardButtonClicked()
{
    if (!_boardIndexVariable) return; // before the start

    ++_currentBoardIndex;
    // The index has already moved on, so it equals the number of boards after the last one. With
    // three boards, leaving index 1 stores 2, while leaving index 2 reaches 3 and stores 0, so the
    // next start begins at the front.
    const bool isLast = _currentBoardIndex == _riddleBoards.size();
    _boardIndexVariable->SetIntegerValue(isLast ? 0 : static_cast<int>(_currentBoardIndex));
    SwitchBoards();
    if (isLast) FinishPuzzle();
}

void FarmRiddlesPuzzleController::SwitchBoards()
{
    // Locks the button first, so that another press can't advance the index a second time.
    SetNextBoardButtonActive(false);
    // Goes out for the last board too, ahead of the puzzle's own finish event.
    EventAggregator::Post(this, FarmRiddlesStageFinishedEvent());

    RiddleBoard& solved = *_riddleBoards[_currentBoardIndex - 1];
    // After the last board nothing follows. Otherwise the next board's FadeIn is handed to the
    // solved board as a reaction instead of being called here.
    if (_currentBoardIndex == _riddleBoards.size()) solved.FadeOut();
    else solved.FadeOut({_riddleBoards[_currentBoardIndex].Get(), &RiddleBoard::FadeIn});
}

void FarmRiddlesPuzzleController::FinishPuzzle()
{
    EventAggregator::Post(this, FarmRiddlesPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
