/*
 * Declares the controller that takes the player from one riddle board to the next. Two pieces of
 * state steer it: the selected tile decides whether a tap picks, puts back or swaps, and the board
 * index decides which formula is judged.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include <memory>
#include <vector>

namespace engine
{
class Button;
class Image;
class Tween;
} // namespace engine

namespace Vel
{
class Sound;
class Variables;
} // namespace Vel

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class RiddleBoard;
class RiddleBoardConfig;
class RiddleTile;
struct RiddleTileClickedEvent;

/// On one board after the other, tiles are exchanged until their sum is right.
class FarmRiddlesPuzzleController : public engine::Component
{
    REFLECT(FarmRiddlesPuzzleController, engine::Component, _riddleBoards, _boardConfig, _nextBoardButton,
            _buttonFadeDuration)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_riddleBoards, _boardConfig, _nextBoardButton, _localVariables, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    // The order is the order of play and also picks each board's model from _boardConfig, so
    // boards and models must be rearranged together.
    std::vector<engine::Ref<RiddleBoard>> _riddleBoards;
    engine::Ref<RiddleBoardConfig> _boardConfig;
    engine::Ref<engine::Button> _nextBoardButton;
    float _buttonFadeDuration = 0.2f; ///< seconds
    engine::Ref<engine::Image> _nextBoardButtonImage;
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::GVar> _boardIndexVariable; ///< the board of the next start
    // Stands one past the last board once the puzzle is finished, until ResetPuzzle sets it again.
    std::size_t _currentBoardIndex = 0;
    engine::Ref<RiddleTile> _previousTile; ///< the selected one
    engine::Ref<Vel::Sound> _sound;
    // Empty until the button first appears, then kept so that hiding the button can stop the fade.
    std::shared_ptr<engine::Tween> buttonFade;

    void StartGame(engine::Object* sender, const FarmRiddlesPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveID);
    void OnTileClicked(engine::Object* sender, const RiddleTileClickedEvent& eventData);
    void OnNextBoardButtonClicked();
    void ResetPuzzle();
    void SetNextBoardButtonActive(bool isActive);
    void Deselect();
    void SwapTiles(RiddleTile& tile);
    void CheckForWin();
    void SwitchBoards();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
