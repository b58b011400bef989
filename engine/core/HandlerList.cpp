/*
 * Holds handlers in a list that is never altered once it is stored. A change copies the list,
 * edits the copy and swaps it in atomically. Whoever got the list before keeps the old one alive
 * and can walk it undisturbed, even when a handler adds or removes others.
 */
#include "engine/core/HandlerList.h"
#include <algorithm>

namespace engine
{

namespace
{

template <class Change>
void Replace(std::atomic<HandlerList::Handlers>& handlers, Change change)
{
    HandlerList::Handlers old = handlers.load();
    HandlerList::Handlers replacement;
    do
    {
        std::vector<Handler> list = old ? *old : std::vector<Handler>();
        change(list);
        replacement = list.empty() ? nullptr : std::make_shared<const std::vector<Handler>>(std::move(list));
    } while (!handlers.compare_exchange_weak(old, replacement));
}

} // namespace

bool Handler::operator==(const Handler& other) const
{
    // Operations of one class and signature can share the same `call`, so the operation's bytes
    // are compared too.
    return call == other.call && operation == other.operation && target.GetObject() == other.target.GetObject();
}

HandlerList::~HandlerList() = default;

void HandlerList::Add(const Handler& handler)
{
    Replace(handlers,
            [&](std::vector<Handler>& list)
            {
                // Handlers whose object is gone are cleared out here, so they do not pile up.
                std::erase_if(list, [](const Handler& other) { return !other.IsAlive(); });
                list.push_back(handler);
            });
}

void HandlerList::RemoveLast(const Handler& handler)
{
    if (!Get()) return;
    Replace(handlers,
            [&](std::vector<Handler>& list)
            {
                const auto last = std::find(list.rbegin(), list.rend(), handler);
                // A reverse iterator's base lies one further on, hence the step. From A, B, A this
                // takes the last A.
                if (last != list.rend()) list.erase(std::next(last).base());
            });
}

void HandlerList::RemoveAllOf(const Object& target)
{
    if (!Get()) return;
    Replace(handlers, [&](std::vector<Handler>& list)
            { std::erase_if(list, [&](const Handler& handler) { return handler.target.GetObject() == &target; }); });
}

void HandlerList::Clear()
{
    handlers.store(nullptr);
}

HandlerList::Handlers HandlerList::Get() const
{
    return handlers.load();
}

bool HandlerList::HasLiving() const
{
    const Handlers list = Get();
    return list && std::ranges::any_of(*list, &Handler::IsAlive);
}

} // namespace engine
