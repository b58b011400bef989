#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::PicturePuzzle
{

/// Lies behind the picture, and can be taken once.
class KeyObject : public engine::Component
{
    REFLECT(KeyObject, engine::Component)
    NEEDS(_keyObjectButton)

public:
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _keyObjectButton;

    void OnKeyObjectClicked();
};

} // namespace Tinmoor2::MiniGames::PicturePuzzle
