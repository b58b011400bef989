/*
 * Sorts loose triangles into square tiles and turns each tile into the data that Detour loads.
 * Divide comes first: it hands every triangle to the tiles that it reaches or nearly reaches, and
 * may enlarge `cellSize`, on which the position and size of each tile rest. Build then works on
 * one tile alone, with Recast's steps in their fixed order: columns, open space, regions,
 * outlines, polygons. Build changes nothing in the builder, but its tiles have to come from a
 * builder with the same `cellSize`. Data without bytes means that the tile has no ground or that a
 * step failed.
 */
#include "engine/navigation/NavMeshBuilder.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/navigation/NavMeshSurface.h"
#include <DetourAlloc.h>
#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <map>
#include <numeric>
#include <Recast.h>

namespace engine
{

namespace
{

// Gives a library object back with the function that belongs to it, so that each early return in
// Build frees whatever has been made by then.
template <class T, void (*Free)(T*)>
struct Freed
{
    void operator()(T* object) const { Free(object); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

float Limit(const std::string& surface, std::string_view field, float value, float lowest, float highest)
{
    // NaN has to be caught first, as std::clamp would hand it on. It also differs from itself, so
    // the comparison below tells of it as well.
    const float limited = std::isnan(value) ? lowest : std::clamp(value, lowest, highest);
    if (limited != value)
        LogWarning("The NavMeshSurface '" + surface + "' can't have '" + std::string(field) + "' " + ToText(value) +
                   ", so it is " + ToText(limited));
    return limited;
}

/// Beyond, numbers are too coarse to tell steps from walls.
bool IsNear(const Vector3& corner)
{
    // NaN and infinity fail these comparisons too, so such corners never reach FindTile, whose
    // cast to int couldn't hold them.
    constexpr float farthest = 50'000;
    return std::abs(corner.x) < farthest && std::abs(corner.y) < farthest && std::abs(corner.z) < farthest;
}

} // namespace

// Detour made the bytes with its own allocator, so its own function has to free them.
void NavMeshData::Free::operator()(unsigned char* bytes) const
{
    dtFree(bytes);
}

// The members are set in the order of their declaration. `name` has to stay first, since every
// Limit uses it, and `agentHeight` before `agentClimb`, whose upper limit it is.
NavMeshBuilder::NavMeshBuilder(const NavMeshSurface& surface)
    : name(surface.GetName()),
      agentRadius(Limit(name, "agentRadius", surface.agentRadius, 0, 10)),
      agentHeight(Limit(name, "agentHeight", surface.agentHeight, 0.1f, 50)),
      agentClimb(Limit(name, "agentClimb", surface.agentClimb, 0, agentHeight)),
      agentSlope(Limit(name, "agentSlope", surface.agentSlope, 0, 89)),
      cellSize(Limit(name, "cellSize", surface.cellSize, 0.02f, 10))
{
}

// --- Tiles ---

std::vector<NavMeshBuilder::Tile> NavMeshBuilder::Divide(const std::vector<Vector3>& corners)
{
    const float wantedSize = cellSize;
    std::vector<Tile> tiles;
    // A failed try leaves `tiles` empty, so the next starts afresh. The loop ends because IsNear
    // bounds the corners, while each doubling makes the tiles twice as wide.
    while (!Divide(corners, tiles))
        cellSize *= 2;
    if (cellSize > wantedSize)
        LogWarning("The ground of the NavMeshSurface '" + name + "' is too wide for a 'cellSize' of " +
                   ToText(wantedSize) + ", so it is " + ToText(cellSize) + ": ways may lead through thin walls");
    return tiles;
}

/// False when there would be too many.
bool NavMeshBuilder::Divide(const std::vector<Vector3>& corners, std::vector<Tile>& tiles) const
{
    std::map<std::pair<int, int>, std::vector<Vector3>> places;
    // Must be at least the border that Build adds, which is the radius rounded up to cells and 3
    // more. With a radius of 0.3 and cells of 0.1, this is 0.7 against 6 cells, or 0.6.
    const float border = agentRadius + 4 * cellSize; // what stands there still matters
    for (std::size_t first = 0; first + 2 < corners.size(); first += 3)
    {
        const Vector3 &a = corners[first], &b = corners[first + 1], &c = corners[first + 2];
        if (!IsNear(a) || !IsNear(b) || !IsNear(c)) continue;

        const auto [left, right] = std::minmax({a.x, b.x, c.x});
        const auto [near, far] = std::minmax({a.z, b.z, c.z});
        // A triangle is copied into each tile that it touches. With cells of 0.1 a tile is 25.6
        // wide and the first ends at 12.8, so one from x = 12 to 12.5 also goes to column 1, as
        // 12.5 + 0.7 lies beyond.
        for (int column = FindTile(left - border); column <= FindTile(right + border); ++column)
        {
            for (int row = FindTile(near - border); row <= FindTile(far + border); ++row)
            {
                std::vector<Vector3>& place = places[{column, row}];
                place.insert(place.end(), {a, b, c});
                // Asked after each place, so that one huge triangle can't fill the memory before
                // the count is noticed.
                if (places.size() > mostTiles) return false;
            }
        }
    }
    for (auto& [place, own] : places)
        tiles.push_back({place.first, place.second, std::move(own)});
    return true;
}

NavMeshData NavMeshBuilder::Build(const Tile& tile) const
{
    static_assert(sizeof(Vector3) == 3 * sizeof(float), "the library takes the corners as plain numbers");
    const std::vector<Vector3>& corners = tile.corners;
    const int cornerCount = static_cast<int>(corners.size()), triangleCount = cornerCount / 3;

    rcConfig config = {};
    // Needs at least one corner, which each tile from Divide has. Only the height of these bounds
    // is kept; the sides are replaced by those of the tile below.
    rcCalcBounds(&corners[0].x, cornerCount, config.bmin, config.bmax);
    const float tileStart[] = {GetTileStart(tile.column), config.bmin[1], GetTileStart(tile.row)};
    const float tileEnd[] = {GetTileStart(tile.column + 1), config.bmax[1], GetTileStart(tile.row + 1)};

    constexpr float mostSteps = 8000; // in height
    config.cs = cellSize;
    // Recast keeps the heights of a column in 13 bits, so very high ground gets coarser steps.
    // With cells of 0.1 a step is 0.05 until the ground is more than 400 high.
    config.ch = std::max(cellSize / 2, (config.bmax[1] - config.bmin[1]) / mostSteps);
    config.walkableHeight = std::max(3, static_cast<int>(std::ceil(agentHeight / config.ch)));
    config.walkableClimb = static_cast<int>(agentClimb / config.ch);
    config.walkableRadius = static_cast<int>(std::ceil(agentRadius / config.cs));
    config.borderSize = config.walkableRadius + 3;
    // The border lets walls beyond the edge push the ground back, so that neighbouring tiles fit
    // together. With a radius of 3 cells it is 6 wide, and the grid has 256 + 12 = 268 cells along
    // each side.
    config.width = config.height = tileCells + 2 * config.borderSize;
    for (const int axis : {0, 2})
    {
        config.bmin[axis] = tileStart[axis] - static_cast<float>(config.borderSize) * config.cs;
        config.bmax[axis] = tileEnd[axis] + static_cast<float>(config.borderSize) * config.cs;
    }
    // Flat ground would otherwise leave the box no height at all.
    config.bmax[1] += config.ch;

    // The ground is cut into columns, of which those stay where there is room to stand.
    rcContext context(false);
    std::vector<int> order(corners.size());
    std::iota(order.begin(), order.end(), 0);
    std::vector<unsigned char> areas(static_cast<std::size_t>(triangleCount), 0);
    // Goes by the upward part of each triangle's normal, so the order of the corners matters: a
    // triangle that faces down stays at 0 and only stands in the way.
    rcMarkWalkableTriangles(&context, agentSlope, &corners[0].x, cornerCount, order.data(), triangleCount,
                            areas.data());
    const Owned<rcHeightfield, rcFreeHeightField> columns(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *columns, config.width, config.height, config.bmin, config.bmax, config.cs,
                             config.ch) ||
        !rcRasterizeTriangles(&context, &corners[0].x, cornerCount, order.data(), areas.data(), triangleCount, *columns,
                              config.walkableClimb))
        return {};
    // This filter makes low obstacles walkable, while the next two take ground away. It has to
    // come first, so that they judge its result too.
    rcFilterLowHangingWalkableObstacles(&context, config.walkableClimb, *columns);
    rcFilterLedgeSpans(&context, config.walkableHeight, config.walkableClimb, *columns);
    rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, *columns);

    // Both count cells: lone regions below the first are dropped, and those below the second are
    // joined to a neighbour where possible.
    constexpr int leastRegion = 8, smallRegion = 400;
    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    if (!rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *columns, *open) ||
        !rcErodeWalkableArea(&context, config.walkableRadius, *open) || !rcBuildDistanceField(&context, *open) ||
        !rcBuildRegions(&context, *open, config.borderSize, leastRegion, smallRegion))
        return {};

    // Their outlines become polygons.
    constexpr float deviation = 1.3f, longestEdge = 12;
    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    const Owned<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
    const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heights(rcAllocPolyMeshDetail());
    // The deviation is in cells, but the longest edge is in world units, so 12 becomes 120 cells
    // of 0.1.
    if (!rcBuildContours(&context, *open, deviation, static_cast<int>(longestEdge / config.cs), *contours) ||
        !rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons) || polygons->npolys == 0 ||
        !rcBuildPolyMeshDetail(&context, *polygons, *open, config.cs * 6, config.ch, *heights))
        return {};
    // Recast leaves the flags at 0, and Detour's usual filter passes only polygons with at least
    // one flag set.
    std::fill_n(polygons->flags, polygons->npolys, static_cast<unsigned short>(1));

    dtNavMeshCreateParams params = {};
    params.verts = polygons->verts;
    params.vertCount = polygons->nverts;
    params.polys = polygons->polys;
    params.polyAreas = polygons->areas;
    params.polyFlags = polygons->flags;
    params.polyCount = polygons->npolys;
    params.nvp = polygons->nvp;
    params.detailMeshes = heights->meshes;
    params.detailVerts = heights->verts;
    params.detailVertsCount = heights->nverts;
    params.detailTris = heights->tris;
    params.detailTriCount = heights->ntris;
    params.tileX = tile.column;
    params.tileY = tile.row;
    params.walkableHeight = agentHeight;
    params.walkableRadius = agentRadius;
    params.walkableClimb = agentClimb;
    // These bounds are those of the tile without its border, which rcBuildContours has taken off.
    rcVcopy(params.bmin, polygons->bmin);
    rcVcopy(params.bmax, polygons->bmax);
    params.cs = config.cs;
    params.ch = config.ch;
    params.buildBvTree = true;
    NavMeshData data;
    unsigned char* bytes = nullptr;
    if (dtCreateNavMeshData(&params, &bytes, &data.size)) data.bytes.reset(bytes);
    return data;
}

} // namespace engine
