/*
 * Runs the puzzle from the start event to the finish event. Clicks gather tile indexes until there
 * are enough for a figure; then the tiles are locked and a short routine waits before the check. A
 * figure fixes its tiles in a colour, anything else turns them off again, and CheckForWin either
 * unlocks the remaining tiles or ends the game. A reset can come at any point of this, so it stops
 * the waiting check and clears the shared state first.
 */
#include "game/minigames/figures/TetrisPuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/figures/FigureConfig.h"
#include "game/minigames/figures/ResetPuzzleButton.h"
#include "game/minigames/figures/TetrisSoundController.h"
#include "game/minigames/figures/TetrisTile.h"
#include "game/minigames/figures/TileColorsConfig.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::TetrisPuzzleController)

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

namespace
{

using enum ListRule;
// Later code relies on filled lists: CheckFigure reads the first tile index of each model, and the
// colour is chosen modulo the number of sprites.
const bool needsLists =
    NeedLists(&TetrisPuzzleController::StaticType, {
                                                       {"_tiles", NamesEvery, "TetrisTile"},
                                                       {"_figureConfig.FigureModels.TileIndexes", Filled},
                                                       {"_tileColorsConfig.TileColorSprites", Filled},
                                                   });

} // namespace

void TetrisPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<TetrisPuzzleStartEvent>::EventCallback, &TetrisPuzzleController::StartGame);
    Listen(EventAggregator::Event<TetrisTileClickedEvent>::EventCallback, &TetrisPuzzleController::OnTileClicked);
    Listen(EventAggregator::Event<ResetPuzzleButtonPressedEvent>::EventCallback,
           &TetrisPuzzleController::OnResetButtonPressed);
    Listen(EventAggregator::Event<ResetPuzzleButtonUnpressedEvent>::EventCallback,
           &TetrisPuzzleController::OnResetButtonUnpressed);
}

void TetrisPuzzleController::StartGame(engine::Object*, const TetrisPuzzleStartEvent&)
{
    ResetPuzzle();
    // A win has left the button locked, so a new start has to release it.
    _resetPuzzleButton->SetInteractable(true);
}

void TetrisPuzzleController::ResetPuzzle()
{
    // A check still waiting would run on the emptied list, whose first element CheckFigure reads.
    figureCheck.Stop();
    // The member is built without a config, so this must come before any check.
    _tetrisFigure = TetrisFigure(_figureConfig);
    _currentColorIndex = 0;
    _pressedTetrisIndexes.clear();
    for (TetrisTile* tile : _tiles)
        tile->ResetTile(_tileColorsConfig->TileOffSprite, _tileColorsConfig->TileOnSprite);
}

void TetrisPuzzleController::OnResetButtonPressed(engine::Object*, const ResetPuzzleButtonPressedEvent&)
{
    // Only the sound plays here; the tiles are reset once the button has slid back.
    _soundController->PlayResetSound();
}

void TetrisPuzzleController::OnResetButtonUnpressed(engine::Object*, const ResetPuzzleButtonUnpressedEvent&)
{
    ResetPuzzle();
}

void TetrisPuzzleController::OnTileClicked(engine::Object*, const TetrisTileClickedEvent& eventData)
{
    _soundController->PlayClickSound();

    const auto figureSize = static_cast<std::size_t>(_figureConfig->TilesPerFigureCount);
    // A full list means that its check is still to come.
    if (_pressedTetrisIndexes.size() >= figureSize) return;

    _pressedTetrisIndexes.push_back(GetTileIndex(eventData.TetrisTile));
    // With a size of 4 the first three clicks end here and the fourth starts the check.
    if (_pressedTetrisIndexes.size() < figureSize) return;

    SetTilesInteractable(false);
    // The handle is kept so that ResetPuzzle can stop the wait.
    figureCheck = StartRoutine(FigureChecking());
}

int TetrisPuzzleController::GetTileIndex(const TetrisTile* tile) const
{
    // The position in _tiles is the tile's number on the grid, the same numbering as in
    // TileIndexes.
    const auto found = std::ranges::find(_tiles, tile);
    return found == _tiles.end() ? -1 : static_cast<int>(found - _tiles.begin());
}

engine::Routine TetrisPuzzleController::FigureChecking()
{
    co_await engine::Seconds(_figureCheckTime);
    CheckForFigures();
}

void TetrisPuzzleController::CheckForFigures()
{
    const bool isFigure = _tetrisFigure.IsFigure(_pressedTetrisIndexes);
    const auto& colors = _tileColorsConfig->TileColorSprites;
    // Colours repeat when they run out: with 3 sprites, index 4 gives sprite 1.
    engine::Sprite* color = colors[static_cast<std::size_t>(_currentColorIndex) % colors.size()];
    for (const int index : _pressedTetrisIndexes)
    {
        TetrisTile& tile = *_tiles[static_cast<std::size_t>(index)];
        // Fixed leaves the sprite alone, so the colour is set separately; Off restores the unlit
        // sprite by itself.
        tile.SetTileState(isFigure ? TetrisTileState::Fixed : TetrisTileState::Off);
        if (isFigure) tile.SetSprite(color);
    }
    _pressedTetrisIndexes.clear();
    if (isFigure)
    {
        ++_currentColorIndex;
        _soundController->PlayCorrectFigureSound();
    }
    else _soundController->PlayWrongFigureSound();
    // Needed after a wrong figure too, since this is where the tiles are unlocked.
    CheckForWin();
}

void TetrisPuzzleController::CheckForWin()
{
    const bool isCovered =
        std::ranges::all_of(_tiles, [](const auto& tile) { return tile->TileState() == TetrisTileState::Fixed; });
    if (!isCovered)
    {
        SetTilesInteractable(true);
        return;
    }
    // The tiles stay locked as well, because all are Fixed.
    _resetPuzzleButton->SetInteractable(false);
    _soundController->PlayWinSound();
    LogPuzzle("Puzzle finished");
    EventAggregator::Post(this, TetrisPuzzleFinishEvent());
}

void TetrisPuzzleController::SetTilesInteractable(bool isInteractable)
{
    // Lit and fixed tiles stay locked even when the rest are released.
    for (TetrisTile* tile : _tiles)
        tile->SetInteractable(isInteractable && tile->TileState() == TetrisTileState::Off);
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
