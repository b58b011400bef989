/*
 * Runs the reset button through one cycle: a click locks it and posts the pressed event, it slides
 * to its target and back, then posts the unpressed event and unlocks. Each tween starts the next
 * step when it ends.
 */
#include "game/minigames/figures/ResetPuzzleButton.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TetrisPuzzle::ResetPuzzleButton)

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

void ResetPuzzleButton::OnCreated()
{
    // Later it may be on its way.
    _startPosition = GetTransform().GetLocalPosition();
}

void ResetPuzzleButton::OnEnabled()
{
    Listen(_button->clicked, &ResetPuzzleButton::OnClicked);
}

void ResetPuzzleButton::SetInteractable(bool isInteractable)
{
    _button->isInteractable = isInteractable;
}

void ResetPuzzleButton::OnClicked()
{
    // Locked until OnUnpressed, so a second click can't start another slide over this one.
    SetInteractable(false);
    PressButton();
}

void ResetPuzzleButton::PressButton()
{
    EventAggregator::Post(this, ResetPuzzleButtonPressedEvent());
    // Only x moves. The target's local x is used as the button's own, so both must be measured in
    // the same parent space. With 0.2 seconds each way the cycle takes 0.4.
    engine::TweenPositionX(GetTransform(), _buttonPressTarget->transform.GetLocalPosition().x, _buttonPressDuration,
                           {this, &ResetPuzzleButton::UnpressButton});
}

void ResetPuzzleButton::UnpressButton()
{
    engine::TweenPositionX(GetTransform(), _startPosition.x, _buttonPressDuration,
                           {this, &ResetPuzzleButton::OnUnpressed});
}

void ResetPuzzleButton::OnUnpressed()
{
    EventAggregator::Post(this, ResetPuzzleButtonUnpressedEvent());
    SetInteractable(true);
}

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
