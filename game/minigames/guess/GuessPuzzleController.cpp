/*
 * Runs a round of the guessing game. The start event lays out both rows, shuffles the hidden one
 * and deals the player's row anew while it still matches somewhere. After that each exchange event
 * brings a new count for the score board, and a full count locks the player's row and posts the
 * finish event.
 */
#include "game/minigames/guess/GuessPuzzleController.h"
#include "engine/reflect/Register.h"
#include "game/minigames/guess/GuessItem.h"
#include "game/minigames/guess/GuessSet.h"
#include "game/minigames/guess/ScoreBoard.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::GuessPuzzle::GuessPuzzleController)

namespace Tinmoor2::MiniGames::GuessPuzzle
{

namespace
{

using enum ListRule;
// CheckMatches walks both rows with one index, and a score is the index of its sprite, so the
// lengths must agree. With five items the scores run from 0 to 5, which takes six sprites.
const bool needsLists =
    NeedLists(&GuessPuzzleController::StaticType,
              {
                  {"_playerSet._guessItems", OneForEach, "_referenceSet._guessItems"},
                  {"_playerSet._guessItemConfig.GuessItemModels", OneForEach, "_playerSet._guessItems"},
                  {"_referenceSet._guessItemConfig.ReferenceItemModels", OneForEach, "_referenceSet._guessItems"},
                  {"_scoreBoard._scoreBoardConfig.ScoreSprites", OneMoreThan, "_playerSet._guessItems"},
              });

} // namespace

void GuessPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<GuessPuzzleStartEvent>::EventCallback, &GuessPuzzleController::StartGame);
    Listen(EventAggregator::Event<GuessItemsSwapedEvent>::EventCallback, &GuessPuzzleController::OnItemsSwapped);
}

void GuessPuzzleController::StartGame(engine::Object*, const GuessPuzzleStartEvent&)
{
    ResetPuzzle();
}

// The cap on deals matters when one type fills more than half of a row. With three Cherry among
// five places in both rows, the two sets of three places must share at least one, so the count
// cannot reach 0.
void GuessPuzzleController::ResetPuzzle()
{
    _playerSet->SetItems();
    _referenceSet->SetItems();
    _referenceSet->ShuffleItems();
    // With some items there is no row without a match.
    for (int deals = 0; CheckMatches() > 0 && deals < MaxDealsWithMatches; ++deals)
        _playerSet->ShuffleItems();
    _scoreBoard->SetScore(0);
}

void GuessPuzzleController::OnItemsSwapped(engine::Object*, const GuessItemsSwapedEvent&)
{
    const int score = CheckMatches();
    _scoreBoard->SetScore(score);
    if (score == static_cast<int>(_playerSet->GuessItems().size())) FinishPuzzle();
}

int GuessPuzzleController::CheckMatches() const
{
    const auto& players = _playerSet->GuessItems();
    const auto& reference = _referenceSet->GuessItems();
    int matches = 0;
    for (std::size_t index = 0; index < reference.size(); ++index)
    {
        // Compares types place by place: Yellow, Cherry, White against Yellow, White, Cherry gives
        // 1.
        if (reference[index]->GuessItemModel().GuessItemType == players[index]->GuessItemModel().GuessItemType)
            ++matches;
    }
    return matches;
}

void GuessPuzzleController::FinishPuzzle()
{
    _playerSet->SetItemsInteractable(false);
    EventAggregator::Post(this, GuessPuzzleFinishedEvent());
}

} // namespace Tinmoor2::MiniGames::GuessPuzzle
