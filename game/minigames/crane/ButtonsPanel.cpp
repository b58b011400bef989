/*
 * Passes one lock state on to the crane buttons in its list, so the whole panel opens or closes
 * with one call.
 */
#include "game/minigames/crane/ButtonsPanel.h"
#include "engine/reflect/Register.h"
#include "game/minigames/crane/CraneButton.h"

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::ButtonsPanel)

void Tinmoor2::MiniGames::CranePuzzle::ButtonsPanel::SetInteractable(bool isInteractable)
{
    for (CraneButton* button : _buttons)
        button->SetInteractable(isInteractable);
}
