/*
 * Declares a tile that keeps its own pressed state, and the event that carries the tile to
 * listeners when it is clicked.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::PirateLockPuzzle
{

/// Stays down once it is pressed, until the lock releases it.
class LockTile : public engine::Component
{
    REFLECT(LockTile, engine::Component)
    NEEDS(_lockTileButton, _lockTileImage)

public:
    bool IsPressed() const { return _isPressed; }
    void SetIsPressed(bool isPressed);
    // Passing true still leaves a pressed tile unclickable.
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _lockTileButton;
    engine::Ref<engine::Image> _lockTileImage;
    bool _isPressed = false;

    void OnClicked();
};

struct LockTileClickedEvent : Tinmoor2Event
{
    // The clicked tile itself. The member has the same name as its type, hence the qualified type.
    PirateLockPuzzle::LockTile* LockTile;
};

} // namespace Tinmoor2::MiniGames::PirateLockPuzzle
