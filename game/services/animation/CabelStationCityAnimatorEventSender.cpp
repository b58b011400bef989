/*
 * Gives SendEvent four names to look up, for the hook, the chain and the red can going on and off.
 * Each posts its own event through EventAggregator, with the component as sender.
 */
#include "game/services/animation/CabelStationCityAnimatorEventSender.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(CabelStationCityAnimatorEventSender)

std::span<const IAnimatorEventSender::NamedEvent> CabelStationCityAnimatorEventSender::GetEvents() const
{
    // An animation has to send one of these names letter for letter; anything else ends in
    // SendEvent's error log.
    static constexpr NamedEvent events[] = {
        {"HookIdleStart",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::HookIdleStartEvent()); }},
        {"ChainIdleStart",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::ChainIdleStartEvent()); }},
        {"RedCanOn", [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::RedCanOnEvent()); }},
        {"RedCanOff",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::RedCanOffEvent()); }},
    };
    return events;
}
