/*
 * Makes a cover tappable, fades it and reports taps; opening it is left to whoever handles the
 * event.
 */
#include "game/minigames/lighthouse/Cover.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::Cover)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

void Cover::OnEnabled()
{
    Listen(_coverButton->clicked, &Cover::OnClicked);
}

void Cover::SetInteractable(bool isInteractable)
{
    // An open cover stays out of reach even when all covers are unlocked together. Its image stops
    // catching taps too, so it doesn't get in the way of the cards below.
    const bool canBeOpened = isInteractable && !_isOpen;
    _coverButton->isInteractable = canBeOpened;
    _coverImage->isRaycastTarget = canBeOpened;
}

void Cover::Fade(float alpha, engine::Reaction onComplete)
{
    // What was to follow an earlier fade is void.
    if (fade) fade->Stop();
    fade = engine::TweenAlpha(*_coverImage, alpha, _fadingTime, std::move(onComplete));
}

void Cover::OnClicked()
{
    EventAggregator::Post(this, CoverClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
