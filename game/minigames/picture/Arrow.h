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

namespace Tinmoor2::MiniGames::PicturePuzzle
{

enum class ArrowDirection
{
    Left,
    Right,
    Top,
    Bottom
};
ENUM_NAMES(ArrowDirection, Left, Right, Top, Bottom)

/// Pushes a row or a column. The cell is the one where it leaves the window.
class Arrow : public engine::Component
{
    REFLECT(Arrow, engine::Component, _row, _column, _arrowDirection)
    NEEDS(_arrowButton, _arrowImage)

public:
    void SetInteractable(bool isInteractable);
    void SetVisible(bool isVisible);

protected:
    void OnEnabled() override;

private:
    // From 0 to 2
    int _row = 0;
    int _column = 0;
    ArrowDirection _arrowDirection = ArrowDirection::Left;
    engine::Ref<engine::Button> _arrowButton;
    engine::Ref<engine::Image> _arrowImage;

    bool LeadsOutOfTheWindow() const;
    void OnClicked();
};

struct ArrowClickedEvent : Tinmoor2Event
{
    int Row;
    int Column;
    PicturePuzzle::ArrowDirection ArrowDirection;
};

} // namespace Tinmoor2::MiniGames::PicturePuzzle
