/*
 * Declares a grid tile with its three states, and the event it sends when it is lit. It goes from
 * Off to On by a click, and from there to Fixed or back to Off by the controller.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::TetrisPuzzle
{

enum class TetrisTileState
{
    Off,
    On,   ///< lit by the player
    Fixed ///< belongs to a figure
};

class TetrisTile : public engine::Component
{
    REFLECT(TetrisTile, engine::Component)
    NEEDS(_tileButton, _tileImage)

public:
    TetrisTileState TileState() const { return _tileState; }
    void SetTileState(TetrisTileState state);

    void ResetTile(engine::Sprite* tileOffSprite, engine::Sprite* tileOnSprite);
    // Changes the picture only; the next change to Off or On replaces it.
    void SetSprite(engine::Sprite* sprite);
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _tileButton;
    engine::Ref<engine::Image> _tileImage;
    // OnClicked ignores every state but Off, so nothing happens before the first ResetTile.
    TetrisTileState _tileState = TetrisTileState::Fixed; ///< until the start
    engine::Ref<engine::Sprite> _tileOffSprite;
    engine::Ref<engine::Sprite> _tileOnSprite;

    void OnClicked();
};

struct TetrisTileClickedEvent : Tinmoor2Event
{
    TetrisPuzzle::TetrisTile* TetrisTile;
};

} // namespace Tinmoor2::MiniGames::TetrisPuzzle
