/*
 * Turns a click on an arrow button into an event that tells which row or column to push and which
 * way. The arrow first checks its own cell and hides itself; the puzzle controller shows it again.
 */
#include "game/minigames/picture/Arrow.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::Arrow)

namespace Tinmoor2::MiniGames::PicturePuzzle
{

void Arrow::OnEnabled()
{
    Listen(_arrowButton->clicked, &Arrow::OnClicked);
}

void Arrow::SetInteractable(bool isInteractable)
{
    _arrowButton->isInteractable = isInteractable;
}

void Arrow::SetVisible(bool isVisible)
{
    _arrowImage->SetEnabled(isVisible);
}

bool Arrow::LeadsOutOfTheWindow() const
{
    constexpr int last = 2;
    const bool isInRow = _arrowDirection == ArrowDirection::Left || _arrowDirection == ArrowDirection::Right;
    const bool isBackwards = _arrowDirection == ArrowDirection::Left || _arrowDirection == ArrowDirection::Top;
    const int line = isInRow ? _row : _column;
    const int end = isInRow ? _column : _row;
    // A left arrow at row 1, column 0 gives `line` 1 and `end` 0, which passes. At column 1 it
    // fails: the controller counts three parts back from the cell and would leave the row.
    return line >= 0 && line <= last && end == (isBackwards ? 0 : last);
}

void Arrow::OnClicked()
{
    if (!LeadsOutOfTheWindow())
    {
        engine::LogError(
            "The arrow '" + GetName() +
            "' leads nowhere: its '_row' and '_column' don't lie at the edge to which its '_arrowDirection' points");
        return;
    }
    SetVisible(false);
    EventAggregator::Post(this, ArrowClickedEvent{{}, _row, _column, _arrowDirection});
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
