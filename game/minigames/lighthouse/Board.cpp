/*
 * Shows and hides a round's cards and decides which column of them can be tapped. Fades run on the
 * canvas group for the board as a whole, while ResetAnswers works card by card from the state of
 * the covers.
 */
#include "game/minigames/lighthouse/Board.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/lighthouse/Answer.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::Board)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

void Board::Fade(bool isShown, engine::Reaction onComplete)
{
    // Whichever way the board fades, its cards start out locked and face down.
    ResetAnswers(CoverType::None, false, false, false);
    if (fade) fade->Stop();
    fade = engine::TweenAlpha(*_canvasGroup, isShown ? 1.0f : 0.0f, _fadeDuration,
                              {this, [this, isShown, onComplete = std::move(onComplete)]
                               {
                                   // Switched only when the fade ends, so a hidden board takes no
                                   // taps until it is fully visible.
                                   _canvasGroup->isInteractable = isShown;
                                   _canvasGroup->blocksRaycasts = isShown;
                                   onComplete();
                               }});
}

void Board::ResetAnswers(CoverType coverType, bool isLeftOpen, bool isMiddleOpen, bool isRightOpen)
{
    // With Left and only the left open, the left cards take taps and keep their faces; the other
    // two columns are locked and hidden.
    ResetColumn(_leftAnswers, coverType == CoverType::Left, isLeftOpen);
    ResetColumn(_middleAnswers, coverType == CoverType::Middle, isMiddleOpen);
    ResetColumn(_rightAnswers, coverType == CoverType::Right, isRightOpen);
}

bool Board::HasAnswers(CoverType coverType) const
{
    switch (coverType)
    {
    case CoverType::None: break;
    case CoverType::Left: return !_leftAnswers.empty();
    case CoverType::Middle: return !_middleAnswers.empty();
    case CoverType::Right: return !_rightAnswers.empty();
    }
    return false;
}

void Board::ResetColumn(const Answers& answers, bool isInteractable, bool isOpen)
{
    for (Answer* answer : answers)
    {
        answer->SetInteractable(isInteractable);
        // An open column keeps its faces as they are; nothing is revealed here.
        if (!isOpen) answer->FadeOut();
    }
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
