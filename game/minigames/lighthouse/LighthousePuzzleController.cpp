/*
 * Runs a puzzle of covers and answers from event to event. A clicked cover opens, then hands close
 * in on the other shut covers, then the answers are offered; a clicked answer either adds to the
 * count or shuts the covers and brings the next board. CheckForWin chooses between finishing,
 * changing boards and letting the player open another cover. Steps that wait for a clicked cover,
 * its hands or an answer go through InThisVisit, so those left from an earlier visit do nothing.
 */
#include "game/minigames/lighthouse/LighthousePuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/lighthouse/Answer.h"
#include "game/minigames/lighthouse/Board.h"
#include "game/minigames/lighthouse/CoversContainer.h"
#include "game/minigames/lighthouse/HandsContainer.h"
#include "game/minigames/lighthouse/LighthouseSoundController.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::LighthousePuzzleController)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

namespace
{

using enum ListRule;
// ResetAnswers and SwitchBoards index _boards without a check, so the list must have an entry.
const bool needsLists = NeedLists(&LighthousePuzzleController::StaticType, {
                                                                               {"_boards", Filled},
                                                                           });

} // namespace

void LighthousePuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<LighthousePuzzleStartEvent>::EventCallback, &LighthousePuzzleController::StartGame);
    Listen(EventAggregator::Event<LighthousePuzzleHideEvent>::EventCallback,
           &LighthousePuzzleController::OnPuzzleHidden);
    Listen(EventAggregator::Event<CoverClickedEvent>::EventCallback, &LighthousePuzzleController::OnCoverClicked);
    Listen(EventAggregator::Event<AnswerClickedEvent>::EventCallback, &LighthousePuzzleController::OnAnswerClicked);
}

void LighthousePuzzleController::StartGame(engine::Object*, const LighthousePuzzleStartEvent&)
{
    ResetPuzzle();
}

void LighthousePuzzleController::ResetPuzzle()
{
    // Steps still waiting from before this reset now fail the test in InThisVisit.
    ++visit;
    _currentBoardIndex = 0;
    _correctAnswersCount = 0;
    for (Board* board : _boards)
    {
        if (board == _boards.front()) board->FadeIn();
        else board->FadeOut();
    }
    _coversContainer->ResetCovers();
    _handsContainer->ResetHands();
}

void LighthousePuzzleController::OnPuzzleHidden(engine::Object*, const LighthousePuzzleHideEvent&)
{
    // Leaving counts too, so a click's pending steps lapse before the player comes back.
    ++visit;
    ResetAnswers(CoverType::None);
    ShutCoversAndSwitchBoards();
}

void LighthousePuzzleController::OnCoverClicked(engine::Object*, const CoverClickedEvent& eventData)
{
    const CoverType type = eventData.Cover->CoverType();
    _soundController->PlayPickCardSound();

    const std::vector<HandType> hands = GetHandTypesByCover(type);
    // Without an answer to click, OnAnswerClicked would not run and the round would stand still,
    // so an empty cover goes straight to CheckForWin.
    const engine::Reaction offerCards = InThisVisit(
        [this, type]
        {
            ResetAnswers(type);
            if (!_boards[_currentBoardIndex]->HasAnswers(type)) CheckForWin(); // nothing lies there
        });
    const engine::Reaction closeIn = InThisVisit(
        [this, hands, offerCards]
        {
            if (hands.empty()) offerCards();
            else _handsContainer->HandsOn(hands, offerCards);
        });
    _coversContainer->OpenCover(*eventData.Cover, closeIn);
}

// Gives one hand for each of the other two covers that is shut. If Left is clicked while Middle is
// shut and Right is open, the result is just MiddleLeft; with both open it is empty. The middle
// cover has two hands, and the side that was clicked decides which one comes.
std::vector<HandType> LighthousePuzzleController::GetHandTypesByCover(CoverType coverType) const
{
    std::vector<HandType> hands;
    const auto hold = [&](HandType hand, bool isOpen)
    {
        if (!isOpen) hands.push_back(hand);
    };
    switch (coverType)
    {
    case CoverType::None: break;
    case CoverType::Left:
        hold(HandType::MiddleLeft, _coversContainer->IsMiddleCoverOpen());
        hold(HandType::Right, _coversContainer->IsRightCoverOpen());
        break;
    case CoverType::Middle:
        hold(HandType::Left, _coversContainer->IsLeftCoverOpen());
        hold(HandType::Right, _coversContainer->IsRightCoverOpen());
        break;
    case CoverType::Right:
        hold(HandType::Left, _coversContainer->IsLeftCoverOpen());
        hold(HandType::MiddleRight, _coversContainer->IsMiddleCoverOpen());
        break;
    }
    return hands;
}

void LighthousePuzzleController::OnAnswerClicked(engine::Object*, const AnswerClickedEvent& eventData)
{
    ResetAnswers(CoverType::None);
    // The answer's type is copied into the reaction, because the event is only a reference and may
    // be gone by the time it runs.
    eventData.Answer->ShowAnswer(InThisVisit(
        [this, type = eventData.Answer->AnswerType()]
        {
            if (type == AnswerType::Wrong)
            {
                _soundController->PlayWrongSound();
                ShutCoversAndSwitchBoards();
                return;
            }
            ++_correctAnswersCount;
            _soundController->PlayRightSound();
            CheckForWin();
        }));
}

void LighthousePuzzleController::CheckForWin()
{
    // The win is tested first, or a last right answer under the last cover would be taken for a
    // used-up board.
    if (_correctAnswersCount == _correctAnswersForWin)
    {
        FinishPuzzle();
        return;
    }
    // No cover is left to open and the count falls short, so this board is over.
    if (_coversContainer->AreAllOpen())
    {
        ShutCoversAndSwitchBoards();
        return;
    }
    _handsContainer->ResetHands();
    _coversContainer->SetCoversInteractable(true);
}

void LighthousePuzzleController::FinishPuzzle()
{
    LogPuzzle("Puzzle finished");
    EventAggregator::Post(this, LighthousePuzzleFinishEvent());
}

void LighthousePuzzleController::ShutCoversAndSwitchBoards()
{
    // The boards change in the reaction and not right here, so the switch waits for the covers to
    // report back.
    _coversContainer->ResetCovers({this, [this]
                                   {
                                       SwitchBoards();
                                       _handsContainer->ResetHands();
                                   }});
}

void LighthousePuzzleController::SwitchBoards()
{
    // With three boards, index 2 gives 2 + 1 == 3 and the puzzle begins again at the first; index
    // 0 simply goes on to 1.
    if (_currentBoardIndex + 1 == _boards.size())
    {
        ResetPuzzle();
        return;
    }
    const engine::Ref<Board> previous = _boards[_currentBoardIndex];
    ++_currentBoardIndex;
    _correctAnswersCount = 0;
    // The old board fades out in answer to the new one's FadeIn, not alongside it.
    _boards[_currentBoardIndex]->FadeIn({previous.Get(), &Board::FadeOut});
}

void LighthousePuzzleController::ResetAnswers(CoverType coverType)
{
    _boards[_currentBoardIndex]->ResetAnswers(coverType, _coversContainer->IsLeftCoverOpen(),
                                              _coversContainer->IsMiddleCoverOpen(),
                                              _coversContainer->IsRightCoverOpen());
}

engine::Reaction LighthousePuzzleController::InThisVisit(std::function<void()> next)
{
    // The visit number is copied now and compared when the reaction runs. A step made in visit 4
    // keeps begun at 4; once the player leaves, visit is 5 and the step is skipped.
    return {this, [this, next = std::move(next), begun = visit]
            {
                if (visit == begun && IsActiveAndEnabled()) next();
            }};
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
