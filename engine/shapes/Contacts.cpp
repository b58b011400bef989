/*
 * Compares the pairs of colliders that touch in this step with those of the step before, and tells
 * the components on both sides what began, lasts or ended. Pairs are matched by the creation
 * numbers of their colliders, which stay known after a collider is gone. Pairs with a trigger go
 * through `Tell`, the others through `TellOfCollision`, which has no message for a contact that
 * lasts.
 */
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/CollisionHandler.h"
#include "engine/shapes/Shapes.h"
#include <algorithm>

namespace engine
{

// Colliders created as 5 and 3 give the key (3, 5) whichever comes first, so a pair found from
// both sides is recognised as one.
Shapes::Contacts::Pair::Pair(Collider& a, Collider& b)
    : first(a.creation < b.creation ? &a : &b),
      second(a.creation < b.creation ? &b : &a),
      creation(std::minmax(a.creation, b.creation))
{
}

void Shapes::Contacts::Report(std::vector<Pair> now)
{
    // `unique` drops only neighbours and the binary search below needs order, so the sort comes
    // first.
    std::ranges::sort(now, {}, &Pair::creation);
    const auto repeated = std::ranges::unique(now, {}, &Pair::creation);
    now.erase(repeated.begin(), repeated.end());

    // The callbacks may do anything, even run queries or close the scene, so all pairs are settled before the first.
    const std::vector<Pair> before = std::exchange(pairs, now);

    const auto contains = [](const std::vector<Pair>& list, const Pair& pair)
    { return std::ranges::binary_search(list, pair.creation, {}, &Pair::creation); };
    // The flag is read now, from whichever collider still exists. With both gone the pair counts
    // as a collision, and `TellOfCollision` returns at once.
    const auto isTrigger = [](const Pair& pair)
    { return (pair.first && pair.first->isTrigger) || (pair.second && pair.second->isTrigger); };

    // Endings are told before beginnings. Both loops run over local lists, so a callback cannot
    // change them.
    for (const Pair& pair : before)
    {
        if (contains(now, pair)) continue;
        if (isTrigger(pair)) Tell(pair, Callback::TriggerLeft, &Component::OnTriggerLeft);
        else TellOfCollision(pair, &CollisionHandler::OnCollisionLeft);
    }
    for (const Pair& pair : now)
    {
        const bool isNew = !contains(before, pair);
        if (!isTrigger(pair))
        {
            if (isNew) TellOfCollision(pair, &CollisionHandler::OnCollisionEntered);
        }
        else if (isNew) Tell(pair, Callback::TriggerEntered, &Component::OnTriggerEntered);
        else Tell(pair, Callback::TriggerStayed, &Component::OnTriggerStayed);
    }
}

bool Shapes::Contacts::IsListening(const SceneObject& object)
{
    return std::ranges::any_of(object.GetComponents(),
                               [](const auto& component)
                               {
                                   return Overrides(*component, Callback::TriggerEntered) ||
                                          Overrides(*component, Callback::TriggerStayed) ||
                                          Overrides(*component, Callback::TriggerLeft);
                               });
}

void Shapes::Contacts::Tell(const Pair& pair, Callback callback, void (Component::*operation)(Collider&))
{
    for (const auto& [own, other] : {std::pair(pair.first, pair.second), std::pair(pair.second, pair.first)})
    {
        // A callback needs both colliders: when one is gone, neither side is told.
        if (!own) return;

        for (Component* component : own->Owner().GetComponents<Component>())
        {
            // Looked at again for each component, since the callback before may have destroyed the
            // other collider.
            if (!other) return;
            if (component->Exists() && component->isCreated && Overrides(*component, callback))
            {
                (component->*operation)(*other);
            }
        }
    }
}

void Shapes::Contacts::TellOfCollision(const Pair& pair, void (CollisionHandler::*operation)(Collider&))
{
    for (const auto& [own, other] : {std::pair(pair.first, pair.second), std::pair(pair.second, pair.first)})
    {
        if (!own) return;

        for (Component* component : own->Owner().GetComponents<Component>())
        {
            if (!other) return;
            // `CollisionHandler` is no `Component`, so the cast goes across to another base of the
            // same object.
            auto* handler = component->Exists() ? dynamic_cast<CollisionHandler*>(component) : nullptr;
            if (handler) (handler->*operation)(*other);
        }
    }
}

} // namespace engine
