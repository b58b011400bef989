/*
 * Keeps the components of one callback in the order of their calls. Add only collects newcomers,
 * which Run merges in before it walks, and Tidy drops those that stopped running. A bit per
 * callback in the component's `listed` keeps it from entering twice.
 */
#include "engine/scene/Callbacks.h"
#include "engine/scene/Component.h"
#include <algorithm>

namespace engine
{

namespace
{

std::uint32_t Bit(Callback callback)
{
    return 1u << static_cast<int>(callback);
}

} // namespace

bool Overrides(const Component& component, Callback callback)
{
    return component.GetType().GetCallbacks().mask & Bit(callback);
}

void CallbackList::Add(Component& component)
{
    // Still set for one that stopped and runs again before Tidy, which so keeps its place.
    const bool isKnown = component.listed & Bit(callback);
    if (isKnown || !Overrides(component, callback)) return;

    component.listed |= Bit(callback);
    added.push_back(&component);
}

void CallbackList::Run(void (*call)(Component&))
{
    TakeIn();
    // The list itself does not change before the next walk.
    for (Component* component : members)
    {
        if (component->isRunning) call(*component);
    }
}

void CallbackList::TakeIn()
{
    if (added.empty()) return;

    const auto isBefore = [](const Component* a, const Component* b)
    {
        const int orderOfA = a->GetType().GetCallbacks().order;
        const int orderOfB = b->GetType().GetCallbacks().order;
        return orderOfA != orderOfB ? orderOfA < orderOfB : a->creation < b->creation;
    };
    // Only the newcomers are sorted; both halves are then in order, as the merge requires.
    std::ranges::sort(added, isBefore);
    const auto middle = members.insert(members.end(), added.begin(), added.end());
    std::inplace_merge(members.begin(), middle, members.end(), isBefore);
    added.clear();
}

void CallbackList::Tidy()
{
    const auto hasLeft = [this](Component* component)
    {
        if (component->isRunning) return false;
        // Lets Add accept the component when it runs again.
        component->listed &= ~Bit(callback);
        return true;
    };
    std::erase_if(members, hasLeft);
    std::erase_if(added, hasLeft);
}

void CallbackList::Clear()
{
    members.clear();
    added.clear();
}

} // namespace engine
