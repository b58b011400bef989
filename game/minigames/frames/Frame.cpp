/*
 * Shows a frame as light, dark or absent, and on a click flips it and its neighbours before it
 * posts an event, so that listeners find the new state.
 */
#include "game/minigames/frames/Frame.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FramesPuzzle::Frame)

namespace Tinmoor2::MiniGames::FramesPuzzle
{

void Frame::OnEnabled()
{
    SetIsLight(true);
    Listen(_frameButton->clicked, &Frame::OnClicked);
}

void Frame::SetIsLight(bool isLight)
{
    _isLight = isLight;
    SetSprite();
}

void Frame::SetIsClosed(bool isClosed)
{
    _isClosed = isClosed;
    SetSprite();
    SetInteractable(!isClosed);
}

void Frame::SetSprite()
{
    _frameImage->sprite = _isLight ? _lightSprite : _darkSprite;
    _frameImage->SetEnabled(!_isClosed);
}

void Frame::SetInteractable(bool isInteractable)
{
    _frameButton->isInteractable = isInteractable;
}

void Frame::OnClicked()
{
    Flip();
    EventAggregator::Post(this, FramesFlipedEvent());
}

void Frame::Flip()
{
    if (_isClosed) return;

    SetIsLight(!_isLight);
    // Neighbours are set directly and not through Flip, or the change would run on from frame to
    // frame. A closed neighbour changes too, unseen.
    for (Frame* neighbour : _neighbourFrames)
        neighbour->SetIsLight(!neighbour->IsLight());
}

} // namespace Tinmoor2::MiniGames::FramesPuzzle
