/*
 * Holds the one name that SendEvent accepts here; its function posts CookReactToPourWater with the
 * component as sender.
 */
#include "game/services/animation/StreetFoodAnimatorEventSender.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(StreetFoodAnimatorEventSender)

std::span<const IAnimatorEventSender::NamedEvent> StreetFoodAnimatorEventSender::GetEvents() const
{
    // Static storage keeps the returned span valid after the call.
    static constexpr NamedEvent events[] = {
        {"CookReactToPourWater",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::CookReactToPourWater()); }},
    };
    return events;
}
