#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/lighthouse/Cover.h"
#include "game/minigames/lighthouse/Hand.h"
#include "game/services/GameEvents.h"
#include <functional>
#include <vector>

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class Board;
class CoversContainer;
class HandsContainer;
class LighthouseSoundController;
struct AnswerClickedEvent;

/// The player looks under covers for the right cards. A wrong one ends the round, and the next board comes.
class LighthousePuzzleController : public engine::Component
{
    REFLECT(LighthousePuzzleController, engine::Component, _boards, _coversContainer, _handsContainer,
            _correctAnswersForWin)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_boards, _coversContainer, _handsContainer, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<Board>> _boards;
    engine::Ref<CoversContainer> _coversContainer;
    engine::Ref<HandsContainer> _handsContainer;
    int _correctAnswersForWin = 1; ///< on one board
    std::size_t _currentBoardIndex = 0;
    int _correctAnswersCount = 0; ///< on this board
    engine::Ref<LighthouseSoundController> _soundController;
    int visit = 0; ///< counts up when the puzzle starts or is left

    void StartGame(engine::Object* sender, const LighthousePuzzleStartEvent& eventData);
    void OnPuzzleHidden(engine::Object* sender, const LighthousePuzzleHideEvent& eventData);
    void OnCoverClicked(engine::Object* sender, const CoverClickedEvent& eventData);
    void OnAnswerClicked(engine::Object* sender, const AnswerClickedEvent& eventData);
    void ResetPuzzle();
    void ShutCoversAndSwitchBoards();
    void SwitchBoards();
    void CheckForWin();
    void FinishPuzzle();

    /// Those that hold the other covers that are still shut.
    std::vector<HandType> GetHandTypesByCover(CoverType coverType) const;
    void ResetAnswers(CoverType coverType);
    /// Left undone when the player has left or begun anew by then.
    engine::Reaction InThisVisit(std::function<void()> next);
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
