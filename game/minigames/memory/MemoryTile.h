#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/scene/Component.h"
#include "game/minigames/memory/MemoryTileConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Image;
}

namespace Tinmoor2::Helpers
{
class CircleUIGraphic;
}

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

enum class MemoryTileState
{
    Closed,
    Open,
    Guessed ///< its pair is found, and it is gone
};

/// A round tile. Taps on the corners of its picture belong to what lies below.
class MemoryTile : public engine::Component, public engine::PointerDownHandler
{
    REFLECT(MemoryTile, engine::Component)
    NEEDS(_image, _circleUIGraphic)

public:
    void Initialize(const MemoryTileModel& model);
    const MemoryTileModel& TileModel() const { return _tileModel; }
    MemoryTileState CurrentState() const { return _currentState; }
    void SetCurrentState(MemoryTileState state);
    void SetInteractable(bool isInteractable);

    /// While it hands on a tap: the tiles below may do so in turn, and would come back to it.
    bool IsExecutingRaycast() const { return isExecutingRaycast; }
    void SetIsExecutingRaycast(bool isExecuting) { isExecutingRaycast = isExecuting; }

    void OnPointerDown(engine::PointerEvent& event) override;

private:
    engine::Ref<engine::Image> _image;
    MemoryTileModel _tileModel;
    MemoryTileState _currentState = MemoryTileState::Closed;
    engine::Ref<Helpers::CircleUIGraphic> _circleUIGraphic;
    bool _isInteracteble = false;
    bool isExecutingRaycast = false;

    void UpdateTile();
    static void HandOn(engine::PointerEvent& event);
};

struct MemoryTileClickedEvent : Tinmoor2Event
{
    MemoryPuzzle::MemoryTile* MemoryTile;
};

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
