/*
 * Keeps two independent states for a picture that the player flips, light and closed, from which
 * the sprite and the visibility are worked out. A controller sets them at the start, and later
 * hears of clicks through the event.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <vector>

namespace engine
{
class Button;
class Image;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::FramesPuzzle
{

/// A picture, light or dark. A tap flips it together with its neighbours.
class Frame : public engine::Component
{
    REFLECT(Frame, engine::Component, _neighbourFrames, _lightSprite, _darkSprite)
    NEEDS(_neighbourFrames, _frameButton, _frameImage)

public:
    bool IsLight() const { return _isLight; }
    void SetIsLight(bool isLight);
    /// Not there yet.
    bool IsClosed() const { return _isClosed; }
    void SetIsClosed(bool isClosed);

    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    // Neighbours are one-way: a frame that lists another is not flipped by it unless listed there
    // too.
    std::vector<engine::Ref<Frame>> _neighbourFrames;
    engine::Ref<engine::Sprite> _lightSprite;
    engine::Ref<engine::Sprite> _darkSprite;
    bool _isLight = true;
    bool _isClosed = false;
    engine::Ref<engine::Button> _frameButton;
    engine::Ref<engine::Image> _frameImage;

    void OnClicked();
    void Flip();
    void SetSprite();
};

struct FramesFlipedEvent : Tinmoor2Event
{
};

} // namespace Tinmoor2::MiniGames::FramesPuzzle
