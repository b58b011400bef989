/*
 * Keeps a walkable mesh in step with the colliders of the scene, finds ways on it and moves the
 * agents over it as one crowd. A change of the ground is divided into tiles that are built as
 * deferred work, and a finished tile replaces its predecessor in the Detour mesh. Queries go
 * through `Await` first, so that the tiles they touch are up to date, while `Update` alone
 * normally takes just what is ready. All of it hangs on `mesh`, which is null without a surface;
 * an agent's `number` is its index in the crowd of that mesh and is void with any other.
 */
#include "engine/navigation/NavMesh.h"
#include "engine/bodies/Body.h"
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Background.h"
#include "engine/core/Clock.h"
#include "engine/core/Deferred.h"
#include "engine/core/Log.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/NavMeshBuilder.h"
#include "engine/navigation/NavMeshSurface.h"
#include "engine/scene/Scenes.h"
#include <DetourCommon.h>
#include <DetourCrowd.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshQuery.h>
#include <algorithm>
#include <bit>
#include <cmath>
#include <map>

namespace engine
{

NavMesh navMesh;

namespace
{

constexpr int mostPolygons = 512;

const float* Raw(const Vector3& vector)
{
    // The library reads three floats in a row from here, so x, y and z must stay the first members
    // of the vector, in this order.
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
        const bool isMeant = collider->IsEnabled() && !collider->isTrigger && !collider->isForOneBody &&
                             (Layers::MaskOf(collider->Owner().layer) & surface.layers);
        // What moves would leave its shape in the mesh at a place it has long left, so anything
        // with a body on itself or a parent stays out.
        const bool moves = Cast<CharacterController>(collider) || collider->Owner().GetComponentInParents<Body>();
        if (isMeant && !moves) collider->CollectTriangles(corners);
    }
    return corners;
}

// The ranges grow with the agent: a radius of 0.3 looks 3.6 around for others and 9 ahead to
// shorten the path. A priority of 50 gives a separation weight of 1, and 0 turns off both
// separation and avoidance.
dtCrowdAgentParams GetParams(const NavAgent& agent)
{
    constexpr float least = 0.01f; // the library divides by it
    dtCrowdAgentParams params = {};
    params.radius = std::max(agent.radius, least);
    params.height = std::max(agent.height, least);
    params.maxSpeed = agent.speed;
    params.maxAcceleration = agent.acceleration;
    params.collisionQueryRange = params.radius * 12;
    params.pathOptimizationRange = params.radius * 30;
    params.separationWeight = static_cast<float>(agent.avoidancePriority) / 50;
    params.updateFlags = DT_CROWD_ANTICIPATE_TURNS | DT_CROWD_OPTIMIZE_VIS | DT_CROWD_OPTIMIZE_TOPO;
    if (agent.avoidancePriority > 0) params.updateFlags |= DT_CROWD_OBSTACLE_AVOIDANCE | DT_CROWD_SEPARATION;
    return params;
}

/// From which it can still stop at its destination.
float GetSafeSpeed(const NavAgent& agent, const dtCrowdAgent& walker)
{
    // The walker knows just its next few corners. While the end isn't among them it is still far
    // off, and full speed is right.
    const int corners = walker.ncorners;
    const bool seesEnd = corners > 0 && (walker.cornerFlags[corners - 1] & DT_STRAIGHTPATH_END);
    if (!seesEnd) return agent.speed;

    float distance = dtVdist2D(walker.npos, walker.cornerVerts);
    for (int corner = 1; corner < corners; ++corner)
        distance += dtVdist2D(&walker.cornerVerts[3 * (corner - 1)], &walker.cornerVerts[3 * corner]);
    constexpr float caution = 0.8f;
    // This is the speed from which four fifths of the acceleration can brake within the distance.
    // With an acceleration of 8, a distance of 1 allows 3.58, which doesn't hold back a speed of
    // 3.5, but 0.25 allows only 1.79.
    return std::min(agent.speed, std::sqrt(2 * caution * agent.acceleration * distance));
}

} // namespace

// The query and the crowd keep pointers to `ground`, so a mesh must not be copied or moved, and
// `ground` has to be declared before them to outlive them.
struct NavMesh::Mesh
{
    struct Place
    {
        dtPolyRef polygon = 0;
        Vector3 point;
    };

    struct Tile
    {
        std::size_t fingerprint = 0; ///< of what it was made from
        Deferred<NavMeshData> data;  ///< until it is taken; what was there before stays so long
        // Zero while the library holds nothing for this place, be it still in the making or
        // without walkable ground.
        dtTileRef reference = 0;
    };

    NavMeshBuilder builder;
    // By column and row.
    std::map<std::pair<int, int>, Tile> tiles;
    dtNavMesh ground;
    dtNavMeshQuery query;
    dtCrowd crowd;
    int crowdSize = 0; ///< how many it has room for
    dtQueryFilter filter;

    // A power of two above the count leaves room for more tiles: 100 tiles take 7 bits, which
    // makes 128 places with 32768 polygons each. The bits stay from 4 to 11, so a tile can number
    // at least 2048 polygons.
    Mesh(const NavMeshBuilder& builder, std::size_t tileCount) : builder(builder)
    {
        // The library has 22 bits for a tile's number and a polygon's place in it.
        const int tileBits = std::clamp(static_cast<int>(std::bit_width(tileCount)), 4, 11);
        dtNavMeshParams params = {};
        params.orig[0] = params.orig[2] = builder.GetTileStart(0);
        params.tileWidth = params.tileHeight = builder.GetTileSize();
        params.maxTiles = 1 << tileBits;
        params.maxPolys = 1 << (22 - tileBits);
        ground.init(&params);
        // The number bounds the nodes of one search; a search that runs out of them yields only a
        // part of the way.
        query.init(&ground, 16384);
    }

    void SetTiles(std::vector<NavMeshBuilder::Tile> newTiles);
    bool TakeTile(Tile& tile);
    bool IsComplete() const
    {
        // A tile has a result from the start of its work until `TakeTile` fetches it, so this also
        // counts those still being built.
        return std::ranges::none_of(tiles, [](const auto& entry) { return entry.second.data.HasResult(); });
    }

    /// On the mesh, no farther away than this in the plane and in height.
    std::optional<Place> Find(const Vector3& point, float radius, float height) const
    {
        Place place;
        const Vector3 reach = {radius, height, radius};
        // The reach goes to both sides of the point, and the polygon stays 0 when nothing lies
        // within it.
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
    // No frame has this number, so the next `MoveAgents` isn't taken for a repeat.
    lastFrame = -1;
}

// --- Tiles ---

void NavMesh::Mesh::SetTiles(std::vector<NavMeshBuilder::Tile> newTiles)
{
    // Tiles that are still planned move back from `old` one by one; what is left there at the end
    // has lost its ground.
    std::map<std::pair<int, int>, Tile> old = std::exchange(tiles, {});
    for (NavMeshBuilder::Tile& plan : newTiles)
    {
        const std::string_view bytes(reinterpret_cast<const char*>(plan.corners.data()),
                                     plan.corners.size() * sizeof(Vector3));
        // This must come before the corners are moved into the work below. The hash covers raw
        // bytes, so the same corners in another order count as a change and merely cost a rebuild.
        const std::size_t fingerprint = std::hash<std::string_view>()(bytes);
        Tile& tile = tiles[{plan.column, plan.row}];
        // The known tile brings its reference along, so the old ground stays walkable until the
        // new is taken.
        if (auto known = old.extract({plan.column, plan.row})) tile = std::move(known.mapped());
        // Unchanged corners keep the tile as it is, even if its work is still going on.
        if (std::exchange(tile.fingerprint, fingerprint) == fingerprint) continue;

        // The work holds its own builder and a share of the plan, so it needs nothing from this
        // mesh, which may be replaced in the meantime.
        const auto shared = std::make_shared<const NavMeshBuilder::Tile>(std::move(plan));
        tile.data = Deferred<NavMeshData>([builder = builder, shared] { return builder.Build(*shared); });
    }
    for (auto& [place, tile] : old)
        if (tile.reference) ground.removeTile(tile.reference, nullptr, nullptr);
}

/// False when there is nothing new.
bool NavMesh::Mesh::TakeTile(Tile& tile)
{
    if (!tile.data.HasResult()) return false;

    NavMeshData data = tile.data.Take();
    // The library takes just one tile at a place, so the old one has to go before the new one is
    // added.
    if (tile.reference) ground.removeTile(std::exchange(tile.reference, 0), nullptr, nullptr);
    // Nothing to walk on is news as well, since the old tile may just have gone.
    if (!data.bytes) return true;

    // With this flag the library frees the bytes itself, but only if it accepts the tile.
    // Otherwise `data` still owns them.
    if (dtStatusSucceed(ground.addTile(data.bytes.get(), data.size, DT_TILE_FREE_DATA, 0, &tile.reference)))
        (void)data.bytes.release();
    else LogWarning("Nobody can walk on a part of the ground, as too many things stand there");
    return true;
}

void NavMesh::Update()
{
    if (std::exchange(isOutdated, false)) FollowGround();
    // When background work is to be awaited, tiles that aren't ready are taken too, which waits
    // for them.
    TakeTiles([](int, int, bool isReady) { return isReady || background.isAwaited; });
}

void NavMesh::TakeTiles(const std::function<bool(int column, int row, bool isReady)>& isWanted)
{
    if (!mesh) return;

    bool isNew = false;
    for (auto& [place, tile] : mesh->tiles)
    {
        if (isWanted(place.first, place.second, tile.data.IsReady())) isNew |= mesh->TakeTile(tile);
    }
    // Once for all new tiles, as it looks at every agent.
    if (isNew) SendAgents();
}

void NavMesh::FollowGround()
{
    const auto* surface = scenes.FindFirst<NavMeshSurface>();
    std::vector<NavMeshBuilder::Tile> tiles;
    std::optional<NavMeshBuilder> builder;
    if (surface) tiles = builder.emplace(*surface).Divide(CollectGround(*surface));

    // With the same settings and enough room the mesh stays, and with it the tiles that didn't
    // change and the walkers in the crowd.
    const bool isSameMesh = mesh && builder && mesh->builder == *builder &&
                            tiles.size() <= static_cast<std::size_t>(mesh->ground.getMaxTiles());
    if (!isSameMesh)
    {
        mesh = builder ? std::make_unique<Mesh>(*builder, tiles.size()) : nullptr;
        // Needed without a mesh too, as the agents' numbers belong to the old crowd. In a new mesh
        // nobody finds ground yet; they enter when the first tiles are taken.
        OpenCrowd();
    }
    if (mesh) mesh->SetTiles(std::move(tiles));
}

void NavMesh::Prepare()
{
    // An early update only helps while the tiles can be built alongside; otherwise it would wait
    // for all of them here.
    const bool isOfUse = !background.isAwaited;
    if (isOfUse) Update();
}

/// The tiles around these places, without waiting for the others.
void NavMesh::Await(const Vector3& from, const Vector3& to, float margin)
{
    // This comes first, so that a change of the ground is already divided into tiles when they are
    // chosen.
    Update();
    if (!mesh) return;

    const auto isIn = [&, &builder = mesh->builder](int tile, float one, float other)
    {
        // From 3 to 12 with a margin of 5, this covers the tiles from the one at -2 to the one at
        // 17.
        return builder.FindTile(std::min(one, other) - margin) <= tile &&
               tile <= builder.FindTile(std::max(one, other) + margin);
    };
    TakeTiles([&](int column, int row, bool) { return isIn(column, from.x, to.x) && isIn(row, from.z, to.z); });
}

// --- Ways ---

std::vector<Vector3> NavMesh::FindPath(const Vector3& from, const Vector3& to)
{
    Await(from, to, 5);
    const auto start = mesh ? mesh->Find(from) : std::nullopt;
    const auto end = mesh ? mesh->Find(to) : std::nullopt;
    // Both ends must stand on the mesh already; a point beside it isn't drawn onto it.
    if (!start || !end) return {};

    std::array<dtPolyRef, mostPolygons> polygons;
    int polygonCount = 0;
    const auto search = [&]
    {
        mesh->query.findPath(start->polygon, end->polygon, Raw(start->point), Raw(end->point), &mesh->filter,
                             polygons.data(), &polygonCount, mostPolygons);
        // Without a full way the library still gives the polygons towards the nearest place it
        // reached, so only the last one tells whether the end was found.
        return polygonCount > 0 && polygons[static_cast<std::size_t>(polygonCount) - 1] == end->polygon;
    };
    if (!search() && !mesh->IsComplete())
    {
        // The way may lead far around.
        TakeTiles([](int, int, bool) { return true; });
        // The polygons of both ends are still valid, because `Await` has already taken the tiles
        // they lie in.
        search();
    }
    if (polygonCount == 0) return {};

    // Where the last polygon isn't that of the end, this is as near as one gets.
    const dtPolyRef last = polygons[static_cast<std::size_t>(polygonCount) - 1];
    Vector3 nearest = end->point;
    if (last != end->polygon) mesh->query.closestPointOnPoly(last, Raw(end->point), &nearest.x, nullptr);

    std::vector<Vector3> corners(mostPolygons);
    int cornerCount = 0;
    // The corners are written as plain floats, three for each, so a vector must hold nothing else.
    // Both lists end at `mostPolygons`, which cuts off a longer way.
    mesh->query.findStraightPath(Raw(start->point), Raw(nearest), polygons.data(), polygonCount, &corners[0].x, nullptr,
                                 nullptr, &cornerCount, mostPolygons);
    corners.resize(static_cast<std::size_t>(cornerCount));
    return corners;
}

std::optional<Vector3> NavMesh::FindNearest(const Vector3& point, float radius)
{
    Await(point, point, radius);
    const auto place = mesh ? mesh->Find(point, radius, radius) : std::nullopt;
    // The search covers a box, whose corners lie farther away than the radius: with a radius of 1,
    // a place 0.9 off in both x and z is 1.27 away and doesn't count.
    if (!place || Distance(place->point, point) > radius) return std::nullopt;
    return place->point;
}

std::optional<Vector3> NavMesh::CastRay(const Vector3& from, const Vector3& to)
{
    Await(from, to, 0);
    const auto start = mesh ? mesh->Find(from) : std::nullopt;
    // Off the mesh the ray is blocked at once, which differs from no value, the sign of a free
    // way.
    if (!start) return from;

    float part = 0;
    Vector3 normal;
    std::array<dtPolyRef, mostPolygons> polygons;
    int polygonCount = 0;
    mesh->query.raycast(start->polygon, Raw(start->point), Raw(to), &mesh->filter, &part, &normal.x, polygons.data(),
                        &polygonCount, mostPolygons);
    // The library sets a huge number when nothing is hit. Otherwise this is the part of the way:
    // 0.25 from 0 to 10 is a hit at 2.5.
    if (part > 1) return std::nullopt;
    return LerpUnclamped(from, to, part);
}

Vector3 NavMesh::Slide(const Vector3& from, const Vector3& to)
{
    Await(from, to, 0);
    const auto start = mesh ? mesh->Find(from) : std::nullopt;
    if (!start) return from;

    Vector3 end = start->point;
    std::array<dtPolyRef, mostPolygons> polygons;
    int polygonCount = 0;
    mesh->query.moveAlongSurface(start->polygon, Raw(start->point), Raw(to), &mesh->filter, &end.x, polygons.data(),
                                 &polygonCount, mostPolygons);
    // The height isn't fitted to the ground here; `NavAgent::Move` gets that from `Warp`.
    return end;
}

// --- Agents ---

/// With room for all, and some more.
void NavMesh::OpenCrowd()
{
    // The old numbers would point at strangers in the new crowd, and `SendAgents` lets in only
    // those without one.
    for (const Ref<NavAgent>& agent : agents)
        if (agent) agent->number = -1;
    if (!mesh) return;

    constexpr int leastRoom = 128;
    // Ten agents get room for 128, a hundred get room for 200.
    mesh->crowdSize = std::max(leastRoom, static_cast<int>(agents.size()) * 2);
    mesh->crowd.init(mesh->crowdSize, std::max(0.5f, mesh->builder.GetAgentRadius() * 2), &mesh->ground);
    SendAgents();
}

/// After a change of the ground: others may get onto it now, or farther.
void NavMesh::SendAgents()
{
    for (const Ref<NavAgent>& agent : agents)
    {
        if (!agent) continue;
        // Those inside ask again for their target, since polygons of a replaced tile are no longer
        // valid.
        if (agent->number < 0) Enter(*agent);
        else if (agent->destination) Send(*agent);
    }
}

void NavMesh::Add(NavAgent& agent)
{
    agents.emplace_back(&agent);
    Update();
    // The agent is already in the list, so the 129th opens a crowd for 258 and enters it along
    // with the others. Without that, `Update` may have let it in already, hence the look at its
    // number.
    const bool isFull = mesh && static_cast<int>(agents.size()) > mesh->crowdSize;
    if (isFull) OpenCrowd();
    else if (agent.number < 0) Enter(agent);
}

void NavMesh::Enter(NavAgent& agent)
{
    const Vector3 position = agent.GetTransform().GetPosition();
    // It stays in the list without a number and gets another chance whenever new tiles are taken.
    if (!mesh || !mesh->Find(position, agent.radius, agent.height)) return;

    const dtCrowdAgentParams params = GetParams(agent);
    agent.number = mesh->crowd.addAgent(Raw(position), &params);
    // An agent that enters anew, after a warp or in a new crowd, keeps its pace. In a full crowd
    // the number is -1, for which there is no walker, and `Send` does nothing.
    if (dtCrowdAgent* walker = mesh->crowd.getEditableAgent(agent.number)) dtVcopy(walker->vel, Raw(agent.velocity));
    Send(agent);
}

void NavMesh::Remove(NavAgent& agent)
{
    if (mesh && agent.number >= 0) mesh->crowd.removeAgent(agent.number);
    agent.number = -1;
    // References whose agent is gone are swept out along the way.
    std::erase_if(agents, [&](const Ref<NavAgent>& other) { return !other || other == &agent; });
}

void NavMesh::Send(const NavAgent& agent)
{
    if (!mesh || agent.number < 0) return;

    // A destination with no ground near stops the walker, but the agent keeps it, so it is tried
    // again when the ground changes.
    const auto end = agent.destination ? mesh->Find(*agent.destination, agent.height, agent.height) : std::nullopt;
    if (end) mesh->crowd.requestMoveTarget(agent.number, end->polygon, Raw(end->point));
    else mesh->crowd.resetMoveTarget(agent.number);
}

void NavMesh::MoveAgents()
{
    // Every agent calls this in its frame, but the crowd may advance only once.
    if (lastFrame == clock.GetFrameCount()) return;

    lastFrame = clock.GetFrameCount();
    Update();
    if (!mesh || clock.GetFrameTime() <= 0) return;

    // In a long step they would go past their destinations.
    constexpr float longestStep = 0.05f;
    constexpr float mostSteps = 20;
    const float time = clock.GetFrameTime();
    // A frame of 0.12 seconds makes 3 steps of 0.04. Beyond one second the count stays at 20 and
    // the steps grow instead, so a very long frame can't cost ever more.
    const float steps = std::clamp(std::ceil(time / longestStep), 1.0f, mostSteps);
    for (int step = 0; step < static_cast<int>(steps); ++step)
    {
        for (const Ref<NavAgent>& agent : agents)
        {
            if (!agent || agent->number < 0) continue;

            dtCrowdAgentParams params = GetParams(*agent);
            // Set anew in each step, as the speed that still allows a stop falls with the distance
            // left.
            params.maxSpeed = GetSafeSpeed(*agent, *mesh->crowd.getAgent(agent->number));
            mesh->crowd.updateAgentParameters(agent->number, &params);
        }
        mesh->crowd.update(time / steps, nullptr);
    }

    // An agent that arrives may be sent on, or leave.
    const std::vector<Ref<NavAgent>> moved = agents;
    for (const Ref<NavAgent>& agent : moved)
    {
        // The number is looked at only now, since following an earlier agent may have taken this
        // one off the mesh.
        const dtCrowdAgent* walker = agent && agent->number >= 0 ? mesh->crowd.getAgent(agent->number) : nullptr;
        if (walker) agent->Follow(FromRaw(walker->npos), FromRaw(walker->vel));
    }
}

} // namespace engine
