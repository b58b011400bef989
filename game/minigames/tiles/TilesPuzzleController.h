#pragma once
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include "scripting/GVar.h"
#include <vector>

namespace Vel
{
class Sound;
class Variables;
} // namespace Vel

namespace Tinmoor2::MiniGames::TilesPuzzle
{

class Board;
class BoardConfig;
struct TileClickedEvent;
struct TileFinishedRotatingEvent;

/// One board after the other, until the last is solved. The game remembers which is next.
class TilesPuzzleController : public engine::Component
{
    REFLECT(TilesPuzzleController, engine::Component, _boards, _boardConfig)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_boards, _boardConfig, _localVariables, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<Board>> _boards; ///< in the order of play
    engine::Ref<BoardConfig> _boardConfig;
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::GVar> _boardIndexVariable;
    int _currentBoardIndex = 0;
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const TilesPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveId);
    void ResetPuzzle();
    void OnTileClicked(engine::Object* sender, const TileClickedEvent& eventData);
    void OnTileFinishedRotating(engine::Object* sender, const TileFinishedRotatingEvent& eventData);
    void CheckForWin();
    void SwitchBoards();
    Board& CurrentBoard() const { return *_boards[static_cast<std::size_t>(_currentBoardIndex)]; }
    bool IsFinished() const { return _currentBoardIndex == static_cast<int>(_boards.size()); }
};

} // namespace Tinmoor2::MiniGames::TilesPuzzle
