/*
 * Runs the pair-finding game from the start event to the finished event. The first click opens a
 * tile and stores it in _previousTile; a second click on another tile starts a timed comparison,
 * which closes both or marks both as guessed. The underlay then fades, and the end of that fade
 * either unlocks the tiles or finishes the puzzle. Tiles stay locked from the start of the wait
 * until then, so _previousTile can't be replaced halfway.
 */
#include "game/minigames/memory/MemoryPuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/memory/MemorySoundController.h"
#include "game/minigames/memory/MemoryTile.h"
#include "game/minigames/memory/Underlay.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::MemoryPuzzleController)

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

namespace
{

using enum ListRule;
// ResetPuzzle reads both lists with one index, so each tile needs a model at its own position.
const bool needsLists =
    NeedLists(&MemoryPuzzleController::StaticType, {
                                                       {"_memoryTiles", NamesEvery, "MemoryTile"},
                                                       {"_tileConfig.Tilemodels", OneForEach, "_memoryTiles"},
                                                   });

} // namespace

void MemoryPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<MemoryPuzzleStartEvent>::EventCallback, &MemoryPuzzleController::StartGame);
    Listen(EventAggregator::Event<MemoryTileClickedEvent>::EventCallback, &MemoryPuzzleController::OnTileClicked);
}

void MemoryPuzzleController::StartGame(engine::Object*, const MemoryPuzzleStartEvent&)
{
    ResetPuzzle();
}

void MemoryPuzzleController::ResetPuzzle()
{
    // A wait left over from the last game would otherwise go on to compare with the _previousTile
    // cleared below.
    comparison.Stop();
    _previousTile = nullptr;
    _guessedTilePairs = 0;
    // Without a reaction this also replaces a fade still running, whose CheckForWin would act on
    // the new game.
    _underlay->UpdateUnderlay(_guessedTilePairs);
    for (std::size_t index = 0; index < _memoryTiles.size(); ++index)
        _memoryTiles[index]->Initialize(_tileConfig->Tilemodels[index]);
}

void MemoryPuzzleController::OnTileClicked(engine::Object*, const MemoryTileClickedEvent& eventData)
{
    MemoryTile* tile = eventData.MemoryTile;
    tile->SetCurrentState(MemoryTileState::Open);
    _soundController->PlayOpenTileSound();
    // Tiles ignore taps while this flag is set, so it is cleared on all of them after a hit.
    SetTilesExecutingRaycast(false);

    if (!_previousTile)
    {
        _previousTile = tile;
        return;
    }
    // A second click on the open tile takes the choice back without a comparison.
    if (_previousTile == tile)
    {
        tile->SetCurrentState(MemoryTileState::Closed);
        _previousTile = nullptr;
        return;
    }
    comparison = StartRoutine(WaitForCompareTiles(tile));
}

// The tile is passed by value because the routine outlives the call that started it.
engine::Routine MemoryPuzzleController::WaitForCompareTiles(engine::Ref<MemoryTile> tile)
{
    SetTilesInteractable(false);
    co_await engine::Seconds(_timeForCheck);
    CompareTiles(*tile);
}

void MemoryPuzzleController::CompareTiles(MemoryTile& tile)
{
    // Tiles match by type, so two models with different sprites can still be a pair.
    const bool isPair = tile.TileModel().TileType == _previousTile->TileModel().TileType;
    const MemoryTileState state = isPair ? MemoryTileState::Guessed : MemoryTileState::Closed;
    tile.SetCurrentState(state);
    _previousTile->SetCurrentState(state);
    _previousTile = nullptr;
    if (isPair) _soundController->PlayCorrectSound();
    else _soundController->PlayWrongSound();
    // Runs after a wrong pair too: the fade it starts is what unlocks the tiles again.
    CheckGuessedTiles();
}

void MemoryPuzzleController::CheckGuessedTiles()
{
    // Four guessed tiles with a _tileTypeCount of 2 make 2 pairs. The lower bound of 1 prevents
    // division by zero. The field is set before the fade because CheckForWin reads it afterwards.
    _guessedTilePairs = CountGuessedTiles() / std::max(_tileTypeCount, 1);
    _underlay->UpdateUnderlay(_guessedTilePairs, {this, &MemoryPuzzleController::CheckForWin});
}

int MemoryPuzzleController::CountGuessedTiles() const
{
    return static_cast<int>(std::ranges::count_if(_memoryTiles, [](const auto& tile)
                                                  { return tile->CurrentState() == MemoryTileState::Guessed; }));
}

void MemoryPuzzleController::CheckForWin()
{
    // With 20 tiles the game goes on until 10 pairs are found. After a win the tiles stay locked
    // until ResetPuzzle.
    if (_guessedTilePairs != static_cast<int>(_memoryTiles.size()) / 2)
    {
        SetTilesInteractable(true);
        return;
    }
    LogPuzzle("Finish puzzle");
    EventAggregator::Post(this, MemoryPuzzleFinishedEvent());
}

void MemoryPuzzleController::SetTilesInteractable(bool isInteractable)
{
    for (MemoryTile* tile : _memoryTiles)
        tile->SetInteractable(isInteractable);
}

void MemoryPuzzleController::SetTilesExecutingRaycast(bool isExecuting)
{
    for (MemoryTile* tile : _memoryTiles)
        tile->SetIsExecutingRaycast(isExecuting);
}

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
