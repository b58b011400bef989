#include "engine/shapes/Shapes.h"
#include "engine/math/Matrix4.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/shapes/Body.h"
#include "engine/shapes/Collider.h"
#include <algorithm>

namespace engine
{

Shapes shapes;

namespace
{

bool IsFound(const Collider& collider, LayerMask layers, bool includeTriggers)
{
    const SceneObject& object = collider.Owner();
    return collider.IsEnabled() && object.IsActive() && (Layers::MaskOf(object.layer) & layers) &&
           (includeTriggers || !collider.isTrigger);
}

} // namespace

void Shapes::Add(Collider& collider)
{
    entries.push_back({&collider, collider.creation});
    MarkChanged();
}

void Shapes::Add(Body& body)
{
    bodies.emplace_back(&body);
}

/// Layers and flags are looked at in each query; only places and shapes are noted.
void Shapes::Update()
{
    if (!isOutdated && latestStamp == Transform::GetLatestStamp()) return;

    latestStamp = Transform::GetLatestStamp();
    const bool isAnyShapeNew = std::exchange(isOutdated, false);
    if (isAnyShapeNew) std::erase_if(entries, [](const Entry& entry) { return !entry.collider; });

    bool hasChanged = isAnyShapeNew;
    for (Entry& entry : entries)
    {
        const Collider* collider = entry.collider;
        if (!collider) continue;

        const std::uint64_t stamp = collider->GetTransform().GetStamp();
        if (entry.stamp == stamp && !isAnyShapeNew) continue;

        const Region& region = collider->GetRegion();
        entry.stamp = stamp;
        entry.min = region.Min();
        entry.max = region.Max();
        entry.z = collider->GetTransform().GetLocalToWorld()(2, 3);
        hasChanged = true;
    }
    if (!hasChanged) return;

    std::ranges::stable_sort(entries, {}, [](const Entry& entry) { return std::pair(entry.z, entry.creation); });
    std::vector<Range> widths;
    widths.reserve(entries.size());
    for (const Entry& entry : entries)
        widths.push_back({entry.min.x, entry.max.x});
    entriesByX.Build(widths);
}

/// The entries whose box touches this one, in the order of depth.
const std::vector<std::uint32_t>& Shapes::FindNear(Vector2 min, Vector2 max)
{
    Update();
    near.clear();
    for (const std::uint32_t index : entriesByX.Between(min.x, max.x))
    {
        const Entry& entry = entries[index];
        const bool isApart = entry.min.x > max.x || entry.max.x < min.x || entry.min.y > max.y || entry.max.y < min.y;
        if (!isApart) near.push_back(index);
    }
    std::ranges::sort(near);
    near.erase(std::unique(near.begin(), near.end()), near.end());
    return near;
}

// --- Queries ---

int Shapes::OverlapPoint(Vector2 point, std::span<Ref<Collider>> found, LayerMask layers, bool includeTriggers)
{
    std::size_t count = 0;
    for (const std::uint32_t index : FindNear(point, point))
    {
        if (count == found.size()) break;

        Collider* collider = entries[index].collider;
        if (collider && IsFound(*collider, layers, includeTriggers) && collider->ContainsPoint(point))
        {
            found[count++] = collider;
        }
    }
    return static_cast<int>(count);
}

int Shapes::OverlapCircle(Vector2 center, float radius, std::span<Ref<Collider>> found, LayerMask layers,
                          bool includeTriggers)
{
    const Vector2 reach(radius, radius);
    std::size_t count = 0;
    for (const std::uint32_t index : FindNear(center - reach, center + reach))
    {
        if (count == found.size()) break;

        Collider* collider = entries[index].collider;
        if (collider && IsFound(*collider, layers, includeTriggers) && collider->GetRegion().Touches(center, radius))
        {
            found[count++] = collider;
        }
    }
    return static_cast<int>(count);
}

int Shapes::RayCast(Vector2 origin, Vector2 direction, float length, std::span<RayHit> hits, LayerMask layers,
                    bool includeTriggers)
{
    direction = length > 0 ? direction.Normalized() : Vector2::Zero;
    // An endless ray needs an end for its box.
    constexpr float longest = 1e9f;
    const Vector2 end = origin + direction * std::min(length, longest);

    rayHits.clear();
    for (const std::uint32_t index : FindNear({std::min(origin.x, end.x), std::min(origin.y, end.y)},
                                              {std::max(origin.x, end.x), std::max(origin.y, end.y)}))
    {
        Collider* collider = entries[index].collider;
        if (!collider || !IsFound(*collider, layers, includeTriggers)) continue;

        const auto contact = collider->GetRegion().CastRay(origin, direction, length);
        if (!contact) continue;
        rayHits.push_back({collider, origin + direction * contact->distance, contact->distance, contact->normal});
    }
    std::ranges::stable_sort(rayHits, {}, &RayHit::distance);

    const std::size_t count = std::min(rayHits.size(), hits.size());
    std::copy_n(rayHits.begin(), count, hits.begin());
    return static_cast<int>(count);
}

// --- Triggers ---

void Shapes::RunPhysicsStep()
{
    // The callbacks may do anything, even run queries or close the scene, so all pairs are settled before the first.
    const std::vector<Pair> before = std::exchange(pairs, FindPairs());
    const std::vector<Pair> now = pairs;

    const auto contains = [](const std::vector<Pair>& list, const Pair& pair)
    { return std::ranges::binary_search(list, pair.creation, {}, &Pair::creation); };
    for (const Pair& pair : before)
    {
        if (!contains(now, pair)) Tell(pair, Callback::TriggerLeft, &Component::OnTriggerLeft);
    }
    for (const Pair& pair : now)
    {
        if (contains(before, pair)) Tell(pair, Callback::TriggerStayed, &Component::OnTriggerStayed);
        else Tell(pair, Callback::TriggerEntered, &Component::OnTriggerEntered);
    }
}

/// The bodies look for what they touch, so the scenery costs nothing.
std::vector<Shapes::Pair> Shapes::FindPairs()
{
    std::vector<Pair> found;
    std::erase_if(bodies, [](const Ref<Body>& body) { return !body; });
    for (const Ref<Body>& body : bodies)
    {
        if (!body->IsActiveAndEnabled()) continue;

        for (Collider* own : body->Owner().GetComponentsInChildren<Collider>())
        {
            if (!own->IsEnabled() || own->Owner().GetComponentInParents<Body>() != body) continue;

            const bool isListening = IsListening(own->Owner());
            const Region& region = own->GetRegion();
            for (const std::uint32_t index : FindNear(region.Min(), region.Max()))
            {
                Collider* other = entries[index].collider;
                if (!other || !IsFound(*other, allLayers, true)) continue;
                if (!own->isTrigger && !other->isTrigger) continue;
                if (!isListening && !IsListening(other->Owner())) continue;
                if (other->Owner().GetComponentInParents<Body>() == body || !region.Touches(other->GetRegion()))
                    continue;

                if (own->creation < other->creation) found.push_back({own, other, {own->creation, other->creation}});
                else found.push_back({other, own, {other->creation, own->creation}});
            }
        }
    }
    // Two bodies that touch have found each other.
    std::ranges::sort(found, {}, &Pair::creation);
    const auto repeated = std::ranges::unique(found, {}, &Pair::creation);
    found.erase(repeated.begin(), repeated.end());
    return found;
}

bool Shapes::IsListening(const SceneObject& object)
{
    return std::ranges::any_of(object.GetComponents(),
                               [](const auto& component)
                               {
                                   return Overrides(*component, Callback::TriggerEntered) ||
                                          Overrides(*component, Callback::TriggerStayed) ||
                                          Overrides(*component, Callback::TriggerLeft);
                               });
}

void Shapes::Tell(const Pair& pair, Callback callback, void (Component::*operation)(Collider&))
{
    for (const auto& [own, other] : {std::pair(pair.first, pair.second), std::pair(pair.second, pair.first)})
    {
        if (!own) return;

        for (Component* component : own->Owner().GetComponents<Component>())
        {
            if (!other) return;
            if (component->Exists() && component->isCreated && Overrides(*component, callback))
            {
                (component->*operation)(*other);
            }
        }
    }
}

} // namespace engine
