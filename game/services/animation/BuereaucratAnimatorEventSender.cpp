/*
 * Supplies the table in which SendEvent looks up names. TrophyMove and CharacterReturn each lead
 * to a function that posts the matching event.
 */
#include "game/services/animation/BuereaucratAnimatorEventSender.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(BuereaucratAnimatorEventSender)

std::span<const IAnimatorEventSender::NamedEvent> BuereaucratAnimatorEventSender::GetEvents() const
{
    // Has to be static: the returned span only points at the array.
    static constexpr NamedEvent events[] = {
        {"TrophyMove",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::TrophyMoveEvent()); }},
        {"CharacterReturn",
         [](engine::Object* sender) { EventAggregator::Post(sender, Tinmoor2::Helpers::CharacterReturnEvent()); }},
    };
    return events;
}
