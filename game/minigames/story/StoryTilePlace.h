#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::StoryPuzzle
{

class StoryTile;

/// A frame of the strip. It can be tapped while it is empty. A picture that lies in it from the beginning is its own.
class StoryTilePlace : public engine::Component
{
    REFLECT(StoryTilePlace, engine::Component, _innerTile)
    NEEDS(_tilePlaceButton)

public:
    StoryTile* InnerTile() const { return _innerTile; }
    /// None empties it.
    void SetInnerTile(StoryTile* tile);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _tilePlaceButton;
    engine::Ref<StoryTile> _innerTile;

    void OnClicked();
};

struct StoryTilePlaceClickedEvent : Tinmoor2Event
{
    StoryTilePlace* TilePlace;
};

} // namespace Tinmoor2::MiniGames::StoryPuzzle
