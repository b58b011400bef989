#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Event.h"
#include <string>

namespace engine
{
class Button;
class Image;
class RichLabel;
} // namespace engine

namespace Tinmoor2::MiniGames::CandyMachinePuzzle
{

/// A key. It stays down, without its image, until the keypad is reset.
class CandyMachineButton : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(CandyMachineButton, engine::Component, _buttonText, _buttonImage)
    NEEDS(_buttonText, _buttonImage, _button)

public:
    engine::Event<void(const std::string& buttonText)> pushed;

    void SetInteractable(bool isInteractable);
    void ResetImage();

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::RichLabel> _buttonText; ///< begins with the key's character
    engine::Ref<engine::Image> _buttonImage;
    engine::Ref<engine::Button> _button;
};

} // namespace Tinmoor2::MiniGames::CandyMachinePuzzle
