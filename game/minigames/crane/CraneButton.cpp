/*
 * Turns a click on its engine button into a ButtonClickedEvent with the button's index, so a
 * listener needs no reference to the button.
 */
#include "game/minigames/crane/CraneButton.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::CraneButton)

namespace Tinmoor2::MiniGames::CranePuzzle
{

void CraneButton::OnEnabled()
{
    Listen(_button->clicked, &CraneButton::OnClicked);
}

void CraneButton::SetInteractable(bool isInteractable)
{
    _button->isInteractable = isInteractable;
}

void CraneButton::OnClicked()
{
    // The empty braces fill the event's base, so the index lands in ButtonIndex.
    EventAggregator::Post(this, ButtonClickedEvent{{}, _buttonIndex});
}

} // namespace Tinmoor2::MiniGames::CranePuzzle
