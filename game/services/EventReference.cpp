/*
 * Finds the catalogue entry that a script step means, from its names and positions. The list's
 * name is tried first and overrides a differing position; the event's name is looked up only after
 * such a change. The list is remembered once found, while the event's position is checked at each
 * call. The names in the catalogue are also added to the help for SendEvent and WaitEvent.
 */
#include "game/services/EventReference.h"
#include "engine/app/TypeHelp.h"
#include "engine/core/Log.h"
#include "game/services/SendEvent.h"
#include "game/services/WaitEvent.h"
#include <algorithm>

namespace
{

template <class Entries>
bool IsIn(const Entries& entries, int position)
{
    return position >= 0 && position < static_cast<int>(entries.size());
}

/// True when the name stands at another position than this one, which then becomes the position.
template <class Entries>
bool MoveTo(const Entries& entries, const std::string& name, int& position)
{
    const auto found = std::ranges::find(entries, name, &Entries::value_type::name);
    const int place = static_cast<int>(found - entries.begin());
    // An unknown name leaves the position as it was, so the position then decides.
    if (found == entries.end() || place == position) return false;

    position = place;
    return true;
}

std::string ListGameEvents()
{
    std::string text;
    for (const EventContainer::List& list : EventContainer::Lists())
    {
        text += "  " + std::string(list.name) + "\n";
        for (const EventContainer::Prototype& event : list.events)
            text += "    " + std::string(event.name) + "\n";
    }
    return text;
}

const bool areGameEventsListed =
    engine::TypeHelp::AddNames("Game events, by the 'fieldName' and 'eventName' of SendEvent and WaitEvent",
                               {&SendEvent::StaticType, &WaitEvent::StaticType}, ListGameEvents);

} // namespace

const EventContainer::Prototype* EventReference::FindEvent()
{
    const auto& lists = EventContainer::Lists();
    if (!events)
    {
        // If the name stands at 2 and fieldIndex is 1, the index becomes 2 and the event's name is
        // looked up as well. If both say 2, eventIndex is used as it stands.
        const bool isListMoved = MoveTo(lists, fieldName, fieldIndex);
        if (IsIn(lists, fieldIndex)) events = &lists[fieldIndex];
        // The list can't be null here, since MoveTo returns true only after setting a position
        // inside the catalogue.
        if (isListMoved) MoveTo(events->events, eventName, eventIndex);
    }
    // With the list's position out of range, events stays null, and the next call searches again.
    if (events && IsIn(events->events, eventIndex)) return &events->events[eventIndex];

    engine::LogWarning("There is no game event '" + eventName + "' (" + std::to_string(eventIndex) + ") in the list '" +
                       fieldName + "' (" + std::to_string(fieldIndex) + ").");
    return nullptr;
}
