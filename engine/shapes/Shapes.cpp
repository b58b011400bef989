/*
 * Finds flat colliders by point, circle or ray, and gathers the pairs that `Contacts` reports in
 * each physics step. Colliders and bodies are entered through `Add`. A search goes through
 * `FindNear`, which has `Update` refresh the noted boxes and picks candidates by box; flags and
 * exact regions are tested after that. `near` and `rayHits` are shared between calls, so no other
 * search may start while a result of `FindNear` is being walked through.
 */
#include "engine/shapes/Shapes.h"
#include "engine/math/Matrix4.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/bodies/Body2D.h"
#include "engine/shapes/Collider2D.h"
#include <algorithm>

namespace engine
{

Shapes shapes;

namespace
{

bool IsFound(const Collider2D& collider, LayerMask layers, bool includeTriggers, const Body* visitor = nullptr)
{
    const SceneObject& object = collider.Owner();
    // Queries name no visitor and so pass by colliders meant for one body; `FindPairs` names the
    // body that is looking.
    return collider.IsEnabled() && object.IsActive() && (Layers::MaskOf(object.layer) & layers) &&
           (includeTriggers || !collider.isTrigger) && collider.ExistsFor(visitor);
}

} // namespace

std::uint64_t Shapes::GetCreation(const Component& component)
{
    return component.creation;
}

void Shapes::Add(Collider2D& collider)
{
    // The creation number is noted beside the reference, so that sorting does not need the
    // collider to exist. Its box is measured in the next `Update`.
    entries.push_back({&collider, collider.creation});
    MarkChanged();
}

void Shapes::Add(Body2D& body)
{
    bodies.emplace_back(&body);
}

std::vector<Collider2D*> Shapes::GetColliders() const
{
    std::vector<Collider2D*> colliders;
    for (const Entry& entry : entries)
        if (entry.collider) colliders.push_back(entry.collider);
    std::ranges::sort(colliders, {}, [](const Collider2D* collider) { return GetCreation(*collider); });
    return colliders;
}

/// Layers and flags are looked at in each query; only places and shapes are noted.
void Shapes::Update()
{
    if (!isOutdated && latestStamp == Transform::GetLatestStamp()) return;

    latestStamp = Transform::GetLatestStamp();
    const bool isAnyShapeNew = std::exchange(isOutdated, false);
    // Entries of destroyed colliders stay until a shape changes, which is why loops over `entries`
    // check for null.
    if (isAnyShapeNew) std::erase_if(entries, [](const Entry& entry) { return !entry.collider; });

    bool hasChanged = isAnyShapeNew;
    for (Entry& entry : entries)
    {
        const Collider2D* collider = entry.collider;
        if (!collider) continue;

        const std::uint64_t stamp = collider->GetTransform().GetStamp();
        // `MarkChanged` does not say whose shape is new, and the transform's stamp does not show
        // it, so after such a call each entry is measured again.
        if (entry.stamp == stamp && !isAnyShapeNew) continue;

        const Region& region = collider->GetRegion();
        entry.stamp = stamp;
        entry.min = region.Min();
        entry.max = region.Max();
        entry.z = collider->GetTransform().GetLocalToWorld()(2, 3);
        hasChanged = true;
    }
    // Something without a collider may have moved; the order and the index then still hold.
    if (!hasChanged) return;

    // After this, a lower index means a lower z, and at the same z an earlier creation. Sorting
    // moves the entries, so `entriesByX` has to be rebuilt from the new order.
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
    // The index narrows by x alone; the box test below adds y. Boxes that just touch count as
    // near.
    for (const std::uint32_t index : entriesByX.Between(min.x, max.x))
    {
        const Entry& entry = entries[index];
        const bool isApart = entry.min.x > max.x || entry.max.x < min.x || entry.min.y > max.y || entry.max.y < min.y;
        if (!isApart) near.push_back(index);
    }
    // Sorting the numbers restores the order of depth, and puts repeated ones side by side for
    // `unique`.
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
        // Once the span is full the rest is skipped, so the lowest z wins and the count never
        // exceeds the room given.
        if (count == found.size()) break;

        Collider2D* collider = entries[index].collider;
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

        Collider2D* collider = entries[index].collider;
        // The box is only a first sieve: near its corners it reaches further than the circle does.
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
    // Without a length the ray shrinks to its origin, and only regions that contain it are hit.
    direction = length > 0 ? direction.Normalized() : Vector2::Zero;
    // An endless ray needs an end for its box.
    constexpr float longest = 1e9f;
    // Infinity times a direction part of 0 would be NaN. Only the box is cut short; `CastRay` gets
    // the full length.
    const Vector2 end = origin + direction * std::min(length, longest);

    // Depth says nothing about distance along the ray, so hits are gathered in full before the
    // nearest are chosen.
    rayHits.clear();
    for (const std::uint32_t index : FindNear({std::min(origin.x, end.x), std::min(origin.y, end.y)},
                                              {std::max(origin.x, end.x), std::max(origin.y, end.y)}))
    {
        Collider2D* collider = entries[index].collider;
        if (!collider || !IsFound(*collider, layers, includeTriggers)) continue;

        const auto contact = collider->GetRegion().CastRay(origin, direction, length);
        if (!contact) continue;
        rayHits.push_back({collider, origin + direction * contact->distance, contact->distance, contact->normal});
    }
    // Hits at 5, 2 and 9 with room for two give 2 and 5. Hits at the same distance keep their
    // order of depth.
    std::ranges::stable_sort(rayHits, {}, &RayHit::distance);

    const std::size_t count = std::min(rayHits.size(), hits.size());
    std::copy_n(rayHits.begin(), count, hits.begin());
    return static_cast<int>(count);
}

// --- Triggers ---

void Shapes::RunPhysicsStep()
{
    // A pair that `FindPairs` leaves out counts as ended, so disabling a collider also makes
    // others leave it.
    contacts.Report(FindPairs());
}

/// The bodies look for what they touch, so the scenery costs nothing.
std::vector<Shapes::Contacts::Pair> Shapes::FindPairs()
{
    std::vector<Contacts::Pair> found;
    // Destroyed bodies go first, as the loop uses each one without a check.
    std::erase_if(bodies, [](const Ref<Body2D>& body) { return !body; });
    for (const Ref<Body2D>& body : bodies)
    {
        if (!body->IsActiveAndEnabled()) continue;

        for (Collider2D* own : body->Owner().GetComponentsInChildren<Collider2D>())
        {
            // A child with a body of its own belongs to that one, which looks for itself.
            if (!own->IsEnabled() || own->Owner().GetComponentInParents<Body2D>() != body) continue;

            const bool isListening = Contacts::IsListening(own->Owner());
            const Region& region = own->GetRegion();
            for (const std::uint32_t index : FindNear(region.Min(), region.Max()))
            {
                Collider2D* other = entries[index].collider;
                if (!other || !IsFound(*other, allLayers, true, body)) continue;
                // Two solid colliders make no pair here; at least one has to be a trigger.
                if (!own->isTrigger && !other->isTrigger) continue;
                if (!isListening && !Contacts::IsListening(other->Owner())) continue;
                const Body2D* otherBody = other->Owner().GetComponentInParents<Body2D>();
                // Colliders of one body do not meet, which also rules out `own` itself. `IsFound`
                // asked whether the other exists for this body; here the question goes the other
                // way. The region test costs most and comes last.
                if (otherBody == body || !own->ExistsFor(otherBody) || !region.Touches(other->GetRegion())) continue;

                // Two bodies that touch each find the pair, with the sides swapped; `Report` drops
                // the repeat.
                found.emplace_back(*own, *other);
            }
        }
    }
    return found;
}

} // namespace engine
