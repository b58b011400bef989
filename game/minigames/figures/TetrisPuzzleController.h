/*
 * Declares the controller that collects clicks on a grid of tiles, checks them as a figure and
 * announces the win. Tiles and the reset button reach it only through events, while it calls them
 * directly. The pressed indexes, the colour index and the pending check belong to one round and
 * are reset together.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/figures/TetrisFigure.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

class ResetPuzzleButton;
class TetrisSoundController;
class TetrisTile;
class TileColorsConfig;
struct ResetPuzzleButtonPressedEvent;
struct ResetPuzzleButtonUnpressedEvent;
struct TetrisTileClickedEvent;

/// A grid that the player covers with figures, tile by tile.
class TetrisPuzzleController : public engine::Component
{
    REFLECT(TetrisPuzzleController, engine::Component, _tiles, _tileColorsConfig, _resetPuzzleButton, _figureCheckTime,
            _figureConfig)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_tiles, _tileColorsConfig, _resetPuzzleButton, _figureConfig, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    // The order gives each tile its index, so rearranging the list changes which tiles make a
    // figure.
    std::vector<engine::Ref<TetrisTile>> _tiles; ///< row by row
    engine::Ref<TileColorsConfig> _tileColorsConfig;
    engine::Ref<ResetPuzzleButton> _resetPuzzleButton;
    // From the last tile of a figure to its check; the tiles are locked meanwhile.
    float _figureCheckTime = 0.2f; ///< seconds
    engine::Ref<FigureConfig> _figureConfig;
    int _currentColorIndex = 0; ///< the figures found so far
    // In the order of the clicks; never longer than TilesPerFigureCount, and emptied by each
    // check.
    std::vector<int> _pressedTetrisIndexes;
    // Has no config until ResetPuzzle replaces it.
    TetrisFigure _tetrisFigure{nullptr};
    engine::Ref<TetrisSoundController> _soundController;
    engine::RoutineRun figureCheck;

    void StartGame(engine::Object* sender, const TetrisPuzzleStartEvent& eventData);
    void ResetPuzzle();
    void OnTileClicked(engine::Object* sender, const TetrisTileClickedEvent& eventData);
    void OnResetButtonPressed(engine::Object* sender, const ResetPuzzleButtonPressedEvent& eventData);
    void OnResetButtonUnpressed(engine::Object* sender, const ResetPuzzleButtonUnpressedEvent& eventData);
    int GetTileIndex(const TetrisTile* tile) const;
    engine::Routine FigureChecking();
    void CheckForFigures();
    // Also unlocks the tiles when the game goes on.
    void CheckForWin();
    void SetTilesInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
