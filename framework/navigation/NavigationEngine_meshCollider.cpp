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

REGISTER_TYPE(Vel::NavigationEngine_meshCollider)

namespace Vel
{
namespace
{

const NavigationMesh* CurrentSolidArea()
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    const NavigationMesh* area = settings ? settings->navMesh.Get() : nullptr;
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

    const engine::Ray down{point + area.upDirection * 2, -area.upDirection.Normalized()};
    const auto hit =
        engine::bodies.RayCast(down, settings->navMeshRaycastLength, engine::Layers::MaskOf(area.Owner().layer));
    return hit && (ignoreOthers || &hit->collider->Owner() == &area.Owner());
}

std::optional<engine::Vector3> NavigationEngine_meshCollider::GetLineBreak(const NavigationMesh& area,
                                                                           const engine::Vector3& from,
                                                                           const engine::Vector3& to, bool ignoreOthers)
{
    // Looks down from the height of the upper end all along.
    const engine::Vector3& up = area.upDirection;
    const float climb = Dot(to, up) - Dot(from, up);
    const engine::Vector3 upperFrom = from + up * std::max(climb, 0.0f);
    const engine::Vector3 upperTo = to + up * std::max(-climb, 0.0f);

    constexpr int samples = 100;
    engine::Vector3 last = from;
    for (int sample = 0; sample <= samples; ++sample)
    {
        const float part = static_cast<float>(sample) / samples;
        if (!IsAbove(area, Lerp(upperFrom, upperTo, part), ignoreOthers)) return last;
        last = Lerp(from, to, part);
    }
    return std::nullopt;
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
    std::ranges::stable_sort(vertices, {}, [&](const engine::Vector3& vertex) { return Distance(vertex, target); });
    const auto repeated = std::ranges::unique(vertices);
    vertices.erase(repeated.begin(), repeated.end());
    return vertices;
}

engine::Vector3 NavigationEngine_meshCollider::GetNearestToMesh(const NavigationMesh& area,
                                                                const engine::Vector3& point)
{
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
        Route route = FindComplexPath(*area, start, target, false);
        const auto end = route.isComplete ? std::nullopt : GetLineBreak(*area, route.points.back(), target);
        if (end)
        {
            target = *end;
            if (!GetLineBreak(*area, target, start, true)) route.points = {start};
            else route = FindComplexPath(*area, start, target, true);
            if (route.points.size() > 1 && !route.isComplete) route.points = {start};
        }
        points = std::move(route.points);
    }
    Shorten(*area, points);

    points.push_back(target);
    if (points.front() == startPosition) points.erase(points.begin());
    if (points.size() == 1 && points.front() == start) points.front() = targetPosition;
    return points;
}

/// From corner to corner, by whichever makes the way shortest, and rather by one from which the target can be seen.
NavigationEngine_meshCollider::Route NavigationEngine_meshCollider::FindComplexPath(const NavigationMesh& area,
                                                                                    const engine::Vector3& from,
                                                                                    const engine::Vector3& to,
                                                                                    bool ignoreOthers)
{
    Route route{{from}};
    Points vertices = CreateVertexArray(area, to);
    while (!vertices.empty())
    {
        const engine::Vector3 last = route.points.back();
        std::ranges::stable_sort(
            vertices, {}, [&](const engine::Vector3& vertex) { return Distance(last, vertex) + Distance(vertex, to); });
        std::optional<engine::Vector3> next;
        for (const engine::Vector3& vertex : vertices)
        {
            if (GetLineBreak(area, last, vertex, ignoreOthers)) continue;
            if (!GetLineBreak(area, vertex, to, ignoreOthers))
            {
                route.points.push_back(vertex);
                route.isComplete = true;
                return route;
            }
            if (!next) next = vertex;
        }
        if (!next) return route;
        route.points.push_back(*next);
        std::erase(vertices, *next);
    }
    return route;
}

void NavigationEngine_meshCollider::Shorten(const NavigationMesh& area, Points& points)
{
    for (std::size_t from = 0; from + 2 < points.size(); ++from)
    {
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
    const engine::Vector3 direction = Cross({std::cos(angle), 0, std::sin(angle)}, area->upDirection);
    const engine::Vector3 candidate = point + direction * engine::random.Range(minDistance, maxDistance);
    return GetLineBreak(*area, point, candidate).value_or(candidate);
}

} // namespace Vel
