#include "game/services/EventReference.h"
#include "engine/core/Log.h"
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
    if (found == entries.end() || place == position) return false;

    position = place;
    return true;
}

} // namespace

const EventContainer::Prototype* EventReference::FindEvent()
{
    const auto& lists = EventContainer::Lists();
    if (!events)
    {
        const bool isListMoved = MoveTo(lists, fieldName, fieldIndex);
        if (IsIn(lists, fieldIndex)) events = &lists[fieldIndex];
        if (isListMoved) MoveTo(events->events, eventName, eventIndex);
    }
    if (events && IsIn(events->events, eventIndex)) return &events->events[eventIndex];

    engine::LogWarning("There is no game event '" + eventName + "' (" + std::to_string(eventIndex) + ") in the list '" +
                       fieldName + "' (" + std::to_string(fieldIndex) + ").");
    return nullptr;
}
