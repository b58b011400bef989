#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::MazePuzzle
{

struct ResetMazeFieldEvent : Tinmoor2Event
{
};

/// Winds the thread back.
class MazeResetButton : public engine::Component
{
    REFLECT(MazeResetButton, engine::Component)
    NEEDS(_button)

public:
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _button;

    void OnClicked();
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
