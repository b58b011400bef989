/*
 * Declares a crane button and the event it posts, which carries the number that identifies the
 * answer.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::CranePuzzle
{

class CraneButton : public engine::Component
{
    REFLECT(CraneButton, engine::Component, _buttonIndex)
    NEEDS(_button)

public:
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    // Compared with the entries of CorrectSequence, so both must use the same numbering.
    int _buttonIndex = 0;
    engine::Ref<engine::Button> _button;

    void OnClicked();
};

struct ButtonClickedEvent : Tinmoor2Event
{
    int ButtonIndex;
};

} // namespace Tinmoor2::MiniGames::CranePuzzle
