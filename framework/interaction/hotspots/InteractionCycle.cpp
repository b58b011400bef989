/*
 * Steps through the enabled verbs and then the carried items, wrapping round at both ends. With
 * verbs {true, false, true} and two items, GetNext goes 0, 2, 3, 4 and back to 0.
 */
#include "interaction/hotspots/InteractionCycle.h"
#include <algorithm>

namespace Vel
{

int InteractionCycle::GetFirst() const
{
    const auto first = std::ranges::find(verbs, true);
    return first == verbs.end() ? 0 : static_cast<int>(first - verbs.begin());
}

int InteractionCycle::GetLast() const
{
    const int count = static_cast<int>(verbs.size());
    if (items > 0) return count + items - 1;

    for (int place = count - 1; place >= 0; --place)
    {
        if (verbs[place]) return place;
    }
    return 0;
}

int InteractionCycle::GetNext(int place) const
{
    const int count = static_cast<int>(verbs.size());
    if (place >= count) return place < count + items - 1 ? place + 1 : GetFirst();

    for (int next = std::max(place + 1, 0); next < count; ++next)
    {
        if (verbs[next]) return next;
    }
    return items > 0 ? count : GetFirst();
}

int InteractionCycle::GetPrevious(int place) const
{
    // The first item has the place verbs.size(), so from there the search goes back into the
    // verbs; with none enabled it ends at GetLast.
    if (place > std::ssize(verbs)) return place - 1;

    for (int previous = place - 1; previous >= 0; --previous)
    {
        if (verbs[previous]) return previous;
    }
    return GetLast();
}

} // namespace Vel
