/*
 * Reacts as soon as the pointer goes down: the key locks, hides its image and passes its label on
 * through pushed. Bringing it back takes both SetInteractable and ResetImage.
 */
#include "game/minigames/candy-machine/CandyMachineButton.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RichLabel.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CandyMachinePuzzle::CandyMachineButton)

namespace Tinmoor2::MiniGames::CandyMachinePuzzle
{

void CandyMachineButton::SetInteractable(bool isInteractable)
{
    _button->isInteractable = isInteractable;
}

void CandyMachineButton::ResetImage()
{
    _buttonImage->SetEnabled(true);
}

void CandyMachineButton::OnPointerDown(engine::PointerEvent&)
{
    if (!_button->isInteractable) return;

    SetInteractable(false);
    _buttonImage->SetEnabled(false);
    // Comes last because a listener may lock or reset the keys in answer, which the lines above
    // would otherwise undo.
    pushed(_buttonText->text);
}

} // namespace Tinmoor2::MiniGames::CandyMachinePuzzle
