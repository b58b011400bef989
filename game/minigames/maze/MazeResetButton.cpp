/*
 * Posts the reset event on a click and lets the field lock the button or show the dead end sign.
 * The button itself winds nothing back: the field does so when it hears the event.
 */
#include "game/minigames/maze/MazeResetButton.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeResetButton)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazeResetButton::OnEnabled()
{
    Listen(_button->clicked, &MazeResetButton::OnClicked);
}

void MazeResetButton::SetInteractable(bool isInteractable)
{
    _button->isInteractable = isInteractable;
}

void MazeResetButton::ShowDeadEnd(bool isDeadEnd)
{
    // The sign is optional, so without one this does nothing.
    if (_deadEndSign) _deadEndSign->SetActive(isDeadEnd);
}

void MazeResetButton::OnClicked()
{
    LogPuzzle("Clicked reset button");
    EventAggregator::Post(this, ResetMazeFieldEvent());
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
