#include "engine/navigation/NavMesh.h"
#include "engine/bodies/Body.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Clock.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMeshBuilder.h"
#include "engine/navigation/NavMeshSurface.h"
#include "engine/scene/Scenes.h"
#include <DetourCommon.h>
#include <DetourCrowd.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>

namespace engine
{

NavMesh navMesh;

namespace
{

constexpr int mostAgents = 128;
constexpr int mostPolygons = 512;

const float* Raw(const Vector3& vector)
{
    return &vector.x;
}

Vector3 FromRaw(const float* numbers)
{
    return {numbers[0], numbers[1], numbers[2]};
}

std::vector<Vector3> CollectGround(const NavMeshSurface& surface)
{
    std::vector<Vector3> corners;
    for (const Collider3D* collider : scenes.FindAll<Collider3D>())
    {
        const bool isMeant =
            collider->IsEnabled() && !collider->isTrigger && (Layers::MaskOf(collider->Owner().layer) & surface.layers);
        if (isMeant && !collider->Owner().GetComponentInParents<Body>()) collider->CollectTriangles(corners);
    }
    return corners;
}

} // namespace

struct NavMesh::Mesh
{
    struct Place
    {
        dtPolyRef polygon = 0;
        Vector3 point;
    };

    dtNavMesh ground;
    dtNavMeshQuery query;
    dtCrowd crowd;
    dtQueryFilter filter;

    /// On the mesh, no farther away than this in the plane and in height.
    std::optional<Place> Find(const Vector3& point, float radius, float height) const
    {
        Place place;
        const Vector3 reach = {radius, height, radius};
        query.findNearestPoly(Raw(point), Raw(reach), &filter, &place.polygon, &place.point.x);
        return place.polygon ? std::optional(place) : std::nullopt;
    }

    /// For what stands on the mesh but for rounding.
    std::optional<Place> Find(const Vector3& point) const { return Find(point, 0.05f, 0.5f); }
};

NavMesh::NavMesh() = default;
NavMesh::~NavMesh() = default;

void NavMesh::Clear()
{
    mesh = nullptr;
    agents.clear();
    isOutdated = false;
    lastFrame = -1;
}

void NavMesh::Update()
{
    if (!isOutdated) return;

    isOutdated = false;
    mesh = nullptr;
    for (const Ref<NavAgent>& agent : agents)
        if (agent) agent->number = -1;

    const auto* surface = scenes.FindFirst<NavMeshSurface>();
    const NavMeshData data = surface ? BuildNavMesh(CollectGround(*surface), *surface) : NavMeshData();
    if (!data.bytes) return;

    mesh = std::make_unique<Mesh>();
    mesh->ground.init(data.bytes, data.size, DT_TILE_FREE_DATA);
    mesh->query.init(&mesh->ground, 2048);
    mesh->crowd.init(mostAgents, surface->agentRadius * 2, &mesh->ground);
    for (const Ref<NavAgent>& agent : agents)
        if (agent) Enter(*agent);
}

// --- Ways ---

std::vector<Vector3> NavMesh::FindPath(const Vector3& from, const Vector3& to)
{
    Update();
    const auto start = mesh ? mesh->Find(from) : std::nullopt;
    const auto end = mesh ? mesh->Find(to) : std::nullopt;
    if (!start || !end) return {};

    std::array<dtPolyRef, mostPolygons> polygons;
    int polygonCount = 0;
    mesh->query.findPath(start->polygon, end->polygon, Raw(start->point), Raw(end->point), &mesh->filter,
                         polygons.data(), &polygonCount, mostPolygons);
    if (polygonCount == 0) return {};

    // Where the last polygon isn't that of the end, this is as near as one gets.
    const dtPolyRef last = polygons[static_cast<std::size_t>(polygonCount) - 1];
    Vector3 nearest = end->point;
    if (last != end->polygon) mesh->query.closestPointOnPoly(last, Raw(end->point), &nearest.x, nullptr);

    std::vector<Vector3> corners(mostPolygons);
    int cornerCount = 0;
    mesh->query.findStraightPath(Raw(start->point), Raw(nearest), polygons.data(), polygonCount, &corners[0].x, nullptr,
                                 nullptr, &cornerCount, mostPolygons);
    corners.resize(static_cast<std::size_t>(cornerCount));
    return corners;
}

std::optional<Vector3> NavMesh::FindNearest(const Vector3& point, float radius)
{
    Update();
    const auto place = mesh ? mesh->Find(point, radius, radius) : std::nullopt;
    if (!place || Distance(place->point, point) > radius) return std::nullopt;
    return place->point;
}

std::optional<Vector3> NavMesh::CastRay(const Vector3& from, const Vector3& to)
{
    Update();
    const auto start = mesh ? mesh->Find(from) : std::nullopt;
    if (!start) return from;

    float part = 0;
    Vector3 normal;
    std::array<dtPolyRef, mostPolygons> polygons;
    int polygonCount = 0;
    mesh->query.raycast(start->polygon, Raw(start->point), Raw(to), &mesh->filter, &part, &normal.x, polygons.data(),
                        &polygonCount, mostPolygons);
    if (part > 1) return std::nullopt;
    return LerpUnclamped(from, to, part);
}

// --- Agents ---

void NavMesh::Add(NavAgent& agent)
{
    agents.emplace_back(&agent);
    Update();
    if (agent.number < 0) Enter(agent);
}

void NavMesh::Enter(NavAgent& agent)
{
    const Vector3 position = agent.GetTransform().GetPosition();
    if (!mesh || !mesh->Find(position, agent.radius, agent.height)) return;

    dtCrowdAgentParams params = {};
    params.radius = agent.radius;
    params.height = agent.height;
    agent.number = mesh->crowd.addAgent(Raw(position), &params);
    Send(agent);
}

void NavMesh::Remove(NavAgent& agent)
{
    if (mesh && agent.number >= 0) mesh->crowd.removeAgent(agent.number);
    agent.number = -1;
    std::erase_if(agents, [&](const Ref<NavAgent>& other) { return !other || other == &agent; });
}

void NavMesh::Send(const NavAgent& agent)
{
    Update();
    if (!mesh || agent.number < 0) return;

    const auto end = agent.destination ? mesh->Find(*agent.destination, agent.height, agent.height) : std::nullopt;
    if (end) mesh->crowd.requestMoveTarget(agent.number, end->polygon, Raw(end->point));
    else mesh->crowd.resetMoveTarget(agent.number);
}

void NavMesh::MoveAgents()
{
    if (lastFrame == clock.GetFrameCount()) return;

    lastFrame = clock.GetFrameCount();
    Update();
    if (!mesh || clock.GetFrameTime() <= 0) return;

    for (const Ref<NavAgent>& agent : agents)
    {
        if (!agent || agent->number < 0) continue;

        dtCrowdAgentParams params = {};
        params.radius = agent->radius;
        params.height = agent->height;
        params.maxSpeed = agent->speed;
        params.maxAcceleration = agent->acceleration;
        params.collisionQueryRange = agent->radius * 12;
        params.pathOptimizationRange = agent->radius * 30;
        params.separationWeight = static_cast<float>(agent->avoidancePriority) / 50;
        params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
        if (agent->avoidancePriority > 0) params.updateFlags |= DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_SEPARATION;
        mesh->crowd.updateAgentParameters(agent->number, &params);
    }
    mesh->crowd.update(clock.GetFrameTime(), nullptr);

    // An agent that arrives may be sent on, or leave.
    const std::vector<Ref<NavAgent>> moved = agents;
    for (const Ref<NavAgent>& agent : moved)
    {
        const dtCrowdAgent* walker = agent && agent->number >= 0 ? mesh->crowd.getAgent(agent->number) : nullptr;
        if (walker) agent->Follow(FromRaw(walker->npos), FromRaw(walker->vel));
    }
}

} // namespace engine
