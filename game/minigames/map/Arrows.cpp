/*
 * Turns clicks on an arrow button into ArrowsClickedEvent, and fades the arrow out or brings it
 * back at once.
 */
#include "game/minigames/map/Arrows.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::ArrowsModel)
REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::Arrows)

namespace Tinmoor2::MiniGames::MapPuzzle
{

void Arrows::OnEnabled()
{
    Listen(_arrowButton->clicked, &Arrows::OnClicked);
}

void Arrows::SetInteractable(bool isInteractable)
{
    _arrowButton->isInteractable = isInteractable;
}

void Arrows::FadeOut()
{
    // Locked before the fade begins, so a half-faded arrow can't be clicked.
    SetInteractable(false);
    fade = engine::TweenAlpha(*_arrowsImage, 0, _fadeDuration);
}

void Arrows::Show()
{
    // A fade still running would go on lowering the alpha set below.
    if (fade) fade->Stop();
    _arrowsImage->color.a = 1;
    SetInteractable(true);
}

void Arrows::OnClicked()
{
    EventAggregator::Post(this, ArrowsClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
