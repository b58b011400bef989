#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class SceneObject;
} // namespace engine

namespace Tinmoor2::MiniGames::MazePuzzle
{

struct ResetMazeFieldEvent : Tinmoor2Event
{
};

/// Winds the thread back.
class MazeResetButton : public engine::Component
{
    REFLECT(MazeResetButton, engine::Component, _deadEndSign)
    NEEDS(_button)

public:
    void SetInteractable(bool isInteractable);
    /// Draws the eye to the button, as nothing else leads on.
    void ShowDeadEnd(bool isDeadEnd);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _button;
    engine::Ref<engine::SceneObject> _deadEndSign; ///< may be none

    void OnClicked();
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
