/*
 * Switches a water arrow on and off, and reports its click as an ArrowClickedEvent.
 */
#include "game/minigames/water/Arrow.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::Arrow)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

void Arrow::OnEnabled()
{
    Listen(_arrowButton->clicked, &Arrow::OnClicked);
}

void Arrow::SetInteractable(bool isInteractable)
{
    _arrowButton->isInteractable = isInteractable;
    // Brings back the image that a click has hidden. Disabling leaves the image alone, so arrows
    // that were not clicked remain visible.
    if (isInteractable) SetImageActive(true);
}

void Arrow::SetImageActive(bool isActive)
{
    _arrowImage->SetEnabled(isActive);
}

void Arrow::OnClicked()
{
    SetImageActive(false);
    EventAggregator::Post(this, ArrowClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
