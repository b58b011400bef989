#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::WaterPuzzle
{

enum class ArrowDirection
{
    Up,
    Down
};
ENUM_NAMES(ArrowDirection, Up, Down)

/// Pours water into its container, or out of it. It is hidden from its press until the water has come to rest.
class Arrow : public engine::Component
{
    REFLECT(Arrow, engine::Component, _arrowDirection)
    NEEDS(_arrowButton, _arrowImage)

public:
    WaterPuzzle::ArrowDirection ArrowDirection() const { return _arrowDirection; }

    void SetInteractable(bool isInteractable);
    void SetImageActive(bool isActive);

protected:
    void OnEnabled() override;

private:
    WaterPuzzle::ArrowDirection _arrowDirection = WaterPuzzle::ArrowDirection::Up;
    engine::Ref<engine::Button> _arrowButton;
    engine::Ref<engine::Image> _arrowImage;

    void OnClicked();
};

struct ArrowClickedEvent : Tinmoor2Event
{
    WaterPuzzle::Arrow* Arrow;
};

} // namespace Tinmoor2::MiniGames::WaterPuzzle
