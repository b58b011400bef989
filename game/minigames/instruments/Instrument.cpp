/*
 * Moves a tool or the battery between places and reports taps on it. A glide hangs the object
 * under its new place and ends at that place's origin, while PutInto changes the place without
 * one. Both first stop a glide that is still running, so two of them cannot pull at the same
 * object.
 */
#include "game/minigames/instruments/Instrument.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(Tinmoor2::MiniGames::InstrumentsPuzzzle::Instrument)

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

void Instrument::OnEnabled()
{
    // Later it may lie elsewhere.
    if (!_cachedParent) _cachedParent = Owner().GetParent();
    Listen(_instrumentButton->clicked, &Instrument::OnClicked);
}

void Instrument::SetInteractable(bool isInteractable)
{
    _instrumentButton->isInteractable = isInteractable;
}

void Instrument::SetImageActive()
{
    _instrumentImage->SetEnabled(true);
}

void Instrument::MoveToTarget(engine::SceneObject& target, engine::Reaction onComplete)
{
    if (move) move->Stop();
    // The new parent comes first, since the goal of zero is measured from it.
    Owner().SetParent(&target);
    move = engine::TweenPosition(GetTransform(), engine::Vector3::Zero, _movingTime, std::move(onComplete));
}

void Instrument::ResetInstrument(engine::Reaction onComplete)
{
    // OnEnabled must have run before this, as it notes the home.
    MoveToTarget(*_cachedParent, std::move(onComplete));
}

void Instrument::PutInto(engine::SceneObject& place)
{
    if (move && move->IsRunning())
    {
        move->Stop();
        // A glide that was cut short leaves the object somewhere on the way; a finished one has
        // already reached zero.
        GetTransform().SetLocalPosition({});
    }
    Owner().SetParent(&place, false);
}

void Instrument::OnClicked()
{
    if (_isPuzzleResult)
    {
        // Locked before the event goes out, so a second tap does not post it again.
        SetInteractable(false);
        EventAggregator::Post(this, BatteryClickedEvent());
        return;
    }
    EventAggregator::Post(this, InstrumentClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
