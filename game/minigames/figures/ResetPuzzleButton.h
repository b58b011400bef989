#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

struct ResetPuzzleButtonPressedEvent : Tinmoor2Event
{
};

/// Once it has slid back.
struct ResetPuzzleButtonUnpressedEvent : Tinmoor2Event
{
};

/// Slides in when it is pressed, and out again.
class ResetPuzzleButton : public engine::Component
{
    REFLECT(ResetPuzzleButton, engine::Component, _buttonPressDuration, _buttonPressTarget)
    NEEDS(_buttonPressTarget, _button)

public:
    void SetInteractable(bool isInteractable);

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    float _buttonPressDuration = 0.2f; ///< seconds, for each way
    engine::Ref<engine::SceneObject> _buttonPressTarget;
    engine::Vector3 _startPosition;
    engine::Ref<engine::Button> _button;

    void OnClicked();
    void PressButton();
    void UnpressButton();
    void OnUnpressed();
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
