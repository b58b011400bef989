/*
 * Groups the crane's buttons for locking; their presses don't pass through here but go out as
 * events from each CraneButton.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Tinmoor2::MiniGames::CranePuzzle
{

class CraneButton;

class ButtonsPanel : public engine::Component
{
    REFLECT(ButtonsPanel, engine::Component, _buttons)
    NEEDS(_buttons)

public:
    void SetInteractable(bool isInteractable);

private:
    std::vector<engine::Ref<CraneButton>> _buttons;
};

} // namespace Tinmoor2::MiniGames::CranePuzzle
