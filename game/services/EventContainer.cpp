/*
 * Builds the catalogue through which scripts reach game events by name. GameEvents.inc is read
 * with macros that turn each listed name into a prototype, whose function pointers tie that class
 * of event to the bus.
 */
#include "game/services/EventContainer.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "game/services/WaitEvent.h"

namespace
{

template <class T>
EventContainer::Prototype MakePrototype(std::string_view name)
{
    // Being static, it can be used by the lambdas without a capture, and only lambdas without
    // captures convert to plain function pointers.
    static const T prototype;
    return {name, [](engine::Object* sender) { EventAggregator::Post(sender, prototype); },
            [](WaitEvent* step) { EventAggregator::Subscribe(step, &WaitEvent::OnEventInvoke<T>); },
            [](WaitEvent* step) { EventAggregator::Unsubscribe(step, &WaitEvent::OnEventInvoke<T>); }};
}

} // namespace

const std::vector<EventContainer::List>& EventContainer::Lists()
{
#define PROTOTYPE(Name) MakePrototype<Name>(#Name),
// The block keeps each using-directive to its own list, so equal names in two namespaces don't
// clash.
#define EVENT_LIST(list, space, ...)                                                                                   \
    {                                                                                                                  \
        using namespace space;                                                                                         \
        all.push_back({#list, {REFLECT_FOR_EACH(PROTOTYPE, __VA_ARGS__)}});                                            \
    }
    // Built at the first call and then kept unchanged, so the pointers that EventReference holds
    // into it stay valid.
    static const std::vector<List> lists = []
    {
        std::vector<List> all;
#include "game/services/GameEvents.inc"
        return all;
    }();
#undef EVENT_LIST
#undef PROTOTYPE
    return lists;
}
