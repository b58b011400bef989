/*
 * Turns a click on a figure button into an RPSButtonClickedEvent that carries the button, from
 * which the controller reads the figure.
 */
#include "game/minigames/rps/RPSButton.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::RPSPuzzle::RPSButton)

namespace Tinmoor2::MiniGames::RPSPuzzle
{

void RPSButton::OnEnabled()
{
    Listen(_rpsButton->clicked, &RPSButton::OnClicked);
}

void RPSButton::SetInteractable(bool isInteractable)
{
    _rpsButton->isInteractable = isInteractable;
}

void RPSButton::OnClicked()
{
    // The empty braces are for the event's base, the second value for the button.
    EventAggregator::Post(this, RPSButtonClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::RPSPuzzle
