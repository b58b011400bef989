/*
 * Maps a single name to a single event, which SendEvent posts when an animation asks for
 * ChangeCoverOrderLayer.
 */
#include "game/services/animation/IceCreamAnimatorEventSender.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(IceCreamAnimatorEventSender)

std::span<const IAnimatorEventSender::NamedEvent> IceCreamAnimatorEventSender::GetEvents() const
{
    // The lambda must not capture anything, or it couldn't become the plain function pointer in
    // NamedEvent.
    static constexpr NamedEvent events[] = {
        {"ChangeCoverOrderLayer", [](engine::Object* sender)
         { EventAggregator::Post(sender, Tinmoor2::Helpers::ChangeCoverOrderLayerEvent()); }},
    };
    return events;
}
