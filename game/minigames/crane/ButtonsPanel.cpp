#include "game/minigames/crane/ButtonsPanel.h"
#include "engine/reflect/Register.h"
#include "game/minigames/crane/CraneButton.h"
#include <algorithm>

REGISTER_TYPE(Tinmoor2::MiniGames::CranePuzzle::ButtonsPanel)

void Tinmoor2::MiniGames::CranePuzzle::ButtonsPanel::SetInteractable(bool isInteractable)
{
    for (CraneButton* button : _buttons)
        button->SetInteractable(isInteractable);
}

bool Tinmoor2::MiniGames::CranePuzzle::ButtonsPanel::HasButton(int buttonIndex) const
{
    return std::ranges::any_of(_buttons, [=](const auto& button) { return button->ButtonIndex() == buttonIndex; });
}
