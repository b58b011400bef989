/*
 * Finds ways over a 3D collider by casting rays down onto it, with the corners of its mesh as
 * possible turning points. A search moves both ends onto the mesh and tests the straight line
 * between them. If that breaks, it looks for the shortest chain of corners, drops those that can
 * be skipped and adds the target at the end. The tests all rest on IsAbove, which casts against
 * the area's own layer, so the area has to be on its layer before ways are sought. Nothing is kept
 * between searches: the corners are collected anew each time.
 */
#include "navigation/NavigationEngine_meshCollider.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/core/Random.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/MovementMethod.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include <algorithm>
#include <numbers>
#include <queue>

REGISTER_TYPE(Vel::NavigationEngine_meshCollider)

namespace Vel
{
namespace
{

const NavigationMesh* CurrentSolidArea()
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    const NavigationMesh* area = settings ? settings->navMesh.Get() : nullptr;
    // Any 3D collider will do for the straight line tests, but turning points need a mesh
    // collider.
    return area && area->GetComponent<engine::Collider3D>() ? area : nullptr;
}

} // namespace

// --- The area ---

void NavigationEngine_meshCollider::OnReset(NavigationMesh* navMesh)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!navMesh && settings->movementMethod == MovementMethod::PointAndClick)
    {
        VelDebug::LogWarning("Could not initialise NavMesh - was one set as the Default in the Settings Manager?");
    }
}

void NavigationEngine_meshCollider::TurnOn(NavigationMesh* navMesh)
{
    if (navMesh) navMesh->PutOnNavMeshLayer(true);
}

void NavigationEngine_meshCollider::ResetHoles(NavigationMesh* navMesh)
{
    auto* collider = navMesh ? navMesh->GetComponent<engine::MeshCollider>() : nullptr;
    // A mesh that is already set is left alone, so calling this again changes nothing.
    if (!collider || collider->mesh) return;

    const auto* renderer = navMesh->GetComponent<engine::MeshRenderer>();
    if (renderer) collider->mesh = renderer->mesh;
    VelDebug::LogWarning(navMesh->GetName() +
                             (collider->mesh ? " has no MeshCollider mesh - temporarily using MeshFilter mesh instead."
                                             : " has no MeshCollider mesh."),
                         navMesh);
}

// --- What lies on it ---

bool NavigationEngine_meshCollider::IsAbove(const NavigationMesh& area, const engine::Vector3& point, bool ignoreOthers)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    // The ray starts above the point, so a point slightly below the surface still counts as being
    // on it.
    const engine::Ray down{point + area.upDirection * 2, -area.upDirection.Normalized()};
    const auto hit =
        engine::bodies.RayCast(down, settings->navMeshRaycastLength, engine::Layers::MaskOf(area.Owner().layer));
    // Unless others are ignored, the first thing hit must be the area itself. Another object on
    // the same layer that covers it therefore breaks a line.
    return hit && (ignoreOthers || &hit->collider->Owner() == &area.Owner());
}

std::optional<engine::Vector3> NavigationEngine_meshCollider::GetLineBreak(const NavigationMesh& area,
                                                                           const engine::Vector3& from,
                                                                           const engine::Vector3& to)
{
    // Looks down from the height of the upper end all along.
    const engine::Vector3& up = area.upDirection;
    // Only the lower end is raised. From height 1 to height 3 the climb is 2, so the start is
    // lifted by 2 and the end by 0, and the rays all begin from height 3. This needs an up
    // direction of length 1.
    const float climb = Dot(to, up) - Dot(from, up);
    const engine::Vector3 upperFrom = from + up * std::max(climb, 0.0f);
    const engine::Vector3 upperTo = to + up * std::max(-climb, 0.0f);

    const auto findBreak = [&](int samples) -> std::optional<engine::Vector3>
    {
        // What is returned is the last sample that still had ground, on the line itself and not at
        // the raised height. If the very first sample fails, that is the start.
        engine::Vector3 last = from;
        for (int sample = 0; sample <= samples; ++sample)
        {
            const float part = static_cast<float>(sample) / samples;
            if (!IsAbove(area, Lerp(upperFrom, upperTo, part), false)) return last;
            last = Lerp(from, to, part);
        }
        return std::nullopt;
    };
    // Most lines break soon. A long one that seems clear is looked at so closely that it can't cut a corner.
    constexpr int fewSamples = 100;
    constexpr float spacing = 0.02f;
    const int manySamples = static_cast<int>(std::min(Distance(from, to) / spacing, 10000.0f));
    const auto end = findBreak(fewSamples);
    // The second pass runs only if the first found no break and would be the coarser one, which is
    // the case for lines longer than about 2.
    return end || manySamples <= fewSamples ? end : findBreak(manySamples);
}

NavigationEngine_meshCollider::Points NavigationEngine_meshCollider::CreateVertexArray(const NavigationMesh& area,
                                                                                       const engine::Vector3& target)
{
    const auto* collider = area.GetComponent<engine::MeshCollider>();
    if (!collider || !collider->mesh)
    {
        VelDebug::LogWarning("Active NavMesh has no mesh!", &area);
        return {};
    }
    Points vertices;
    for (const engine::Vector3& vertex : collider->mesh->vertices)
        vertices.push_back(area.GetTransform().ToWorld(vertex));
    // FindComplexPath and GetNearestToMesh both rely on this order, nearest first. It also brings
    // most repeated corners next to each other, where they can be removed. One that slips through
    // costs time but does no harm.
    std::ranges::stable_sort(vertices, {}, [&](const engine::Vector3& vertex) { return Distance(vertex, target); });
    const auto repeated = std::ranges::unique(vertices);
    vertices.erase(repeated.begin(), repeated.end());
    return vertices;
}

engine::Vector3 NavigationEngine_meshCollider::GetNearestToMesh(const NavigationMesh& area,
                                                                const engine::Vector3& point)
{
    // Off the mesh, the nearest corner is taken and not the nearest spot on a face, so the move
    // can be longer than needed. Without corners the point stays as it is.
    if (IsAbove(area, point, true)) return point;
    const Points vertices = CreateVertexArray(area, point);
    return vertices.empty() ? point : vertices.front();
}

// --- Ways ---

std::vector<engine::Vector3> NavigationEngine_meshCollider::GetPointsArray(const engine::Vector3& startPosition,
                                                                           const engine::Vector3& targetPosition,
                                                                           const Char* /*character*/)
{
    const NavigationMesh* area = CurrentSolidArea();
    if (!area) return {targetPosition};

    const engine::Vector3 start = GetNearestToMesh(*area, startPosition);
    engine::Vector3 target = GetNearestToMesh(*area, targetPosition);
    Points points = {start};
    if (GetLineBreak(*area, target, start))
    {
        Route route = FindComplexPath(*area, start, target);
        // No chain of corners reached the target, so the way ends where the ground stops on the
        // line from its last corner.
        if (!route.isComplete) target = GetLineBreak(*area, route.points.back(), target).value_or(target);
        points = std::move(route.points);
    }
    // The target is not among the points yet. The last corner therefore stays, which matters
    // because the target may just have been worked out from it.
    Shorten(*area, points);

    points.push_back(target);
    // A start that was moved onto the mesh stays in the way, so that the character steps there
    // first.
    if (points.front() == startPosition) points.erase(points.begin());
    return points;
}

/// The shortest from corner to corner, so that who looks again on the way is led on, not back. Lines are looked at only
/// when their turn comes. Where none leads to the target, it ends at the corner nearest to that.
NavigationEngine_meshCollider::Route NavigationEngine_meshCollider::FindComplexPath(const NavigationMesh& area,
                                                                                    const engine::Vector3& from,
                                                                                    const engine::Vector3& to)
{
    struct Leg
    {
        float estimate; ///< of the whole way
        float length;   ///< of the way up to its end
        int from;
        int to;

        // The comparison is reversed because the queue yields its greatest element, and the leg
        // with the smallest estimate is wanted.
        bool operator<(const Leg& other) const { return estimate > other.estimate; }
    };
    Points places = CreateVertexArray(area, to);
    // The corners come first, then the target, then the start. With three corners, the target is
    // number 3 and the start number 4.
    const int target = static_cast<int>(places.size());
    const int start = target + 1;
    places.insert(places.end(), {to, from});
    constexpr int unknown = -1;
    std::vector<int> previous(places.size(), unknown);
    // The start is its own predecessor, which marks it as reached and ends the walk back.
    previous[start] = start;

    std::priority_queue<Leg> legs;
    const auto lookFrom = [&](int place, float length)
    {
        for (int next = 0; next <= target; ++next)
        {
            if (previous[next] != unknown) continue;
            // The straight distance to the target is never more than what is left to walk. So the
            // first open leg taken to a place is the shortest way there, and its predecessor needs
            // no later change.
            const float newLength = length + Distance(places[place], places[next]);
            legs.push({newLength + Distance(places[next], to), newLength, place, next});
        }
    };
    lookFrom(start, 0);
    while (!legs.empty() && previous[target] == unknown)
    {
        const Leg leg = legs.top();
        legs.pop();
        // A place may be queued from several others. The cheap check drops those already reached
        // before any rays are cast.
        if (previous[leg.to] != unknown || GetLineBreak(area, places[leg.from], places[leg.to])) continue;
        previous[leg.to] = leg.from;
        if (leg.to != target) lookFrom(leg.to, leg.length);
    }

    Route route;
    route.isComplete = previous[target] != unknown;
    int last = previous[target];
    if (!route.isComplete)
    {
        // The places are sorted by their distance to the target, so the first one reached is the
        // nearest. If no corner was, this finds the start and the route is that single point.
        const auto reached = std::ranges::find_if(previous, [](int place) { return place != unknown; });
        last = static_cast<int>(reached - previous.begin());
    }
    // The walk goes backwards, hence the reversal below. The target is left out even if it was
    // reached, as the caller adds it.
    for (; last != start; last = previous[last])
        route.points.push_back(places[last]);
    route.points.push_back(from);
    std::ranges::reverse(route.points);
    return route;
}

void NavigationEngine_meshCollider::Shorten(const NavigationMesh& area, Points& points)
{
    for (std::size_t from = 0; from + 2 < points.size(); ++from)
    {
        // The farthest point is tried first. With points A, B, C and D, a broken line from A to D
        // and a clear one from A to C, B is dropped and the search goes on from C.
        for (std::size_t to = points.size() - 1; to > from + 1; --to)
        {
            if (GetLineBreak(area, points[from], points[to])) continue;
            points.erase(points.begin() + from + 1, points.begin() + to);
            break;
        }
    }
}

engine::Vector3 NavigationEngine_meshCollider::GetPointNear(const engine::Vector3& point, float minDistance,
                                                            float maxDistance)
{
    const NavigationMesh* area = CurrentSolidArea();
    if (!area) return point;

    const float angle = engine::random.Range(0.0f, 2 * std::numbers::pi_v<float>);
    // The cross product turns the random direction into the plane that the area's up direction
    // stands on, so that the step runs along tilted ground too.
    const engine::Vector3 direction = Cross({std::cos(angle), 0, std::sin(angle)}, area->upDirection);
    const engine::Vector3 candidate = point + direction * engine::random.Range(minDistance, maxDistance);
    // A break gives the last place with ground on the way out, which may be nearer than
    // minDistance or even the point itself.
    return GetLineBreak(*area, point, candidate).value_or(candidate);
}

} // namespace Vel
