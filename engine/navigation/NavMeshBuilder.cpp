#include "engine/navigation/NavMeshBuilder.h"
#include "engine/navigation/NavMeshSurface.h"
#include <DetourNavMesh.h>
#include <DetourNavMeshBuilder.h>
#include <Recast.h>
#include <memory>
#include <numeric>

namespace engine
{

namespace
{

template <class T, void (*Free)(T*)>
struct Freed
{
    void operator()(T* object) const { Free(object); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

rcConfig Configure(const std::vector<Vector3>& corners, const NavMeshSurface& surface)
{
    rcConfig config = {};
    rcCalcBounds(&corners[0].x, static_cast<int>(corners.size()), config.bmin, config.bmax);

    // A wide land gets larger cells, so that it can be worked out at all.
    constexpr float mostCells = 4000;
    const float width = std::max(config.bmax[0] - config.bmin[0], config.bmax[2] - config.bmin[2]);
    config.cs = std::max({surface.cellSize, width / mostCells, 0.01f});
    config.ch = config.cs / 2;
    config.bmax[1] += config.ch;
    rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
    config.walkableSlopeAngle = surface.agentSlope;
    config.walkableHeight = std::max(3, static_cast<int>(std::ceil(surface.agentHeight / config.ch)));
    config.walkableClimb = static_cast<int>(surface.agentClimb / config.ch);
    config.walkableRadius = static_cast<int>(std::ceil(surface.agentRadius / config.cs));
    config.maxEdgeLen = static_cast<int>(12 / config.cs);
    config.maxSimplificationError = 1.3f;
    config.minRegionArea = 8;
    config.mergeRegionArea = 400;
    config.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    config.detailSampleDist = config.cs * 6;
    config.detailSampleMaxError = config.ch;
    return config;
}

} // namespace

NavMeshData BuildNavMesh(const std::vector<Vector3>& corners, const NavMeshSurface& surface)
{
    static_assert(sizeof(Vector3) == 3 * sizeof(float), "the library takes the corners as plain numbers");
    if (corners.empty()) return {};

    rcContext context(false);
    const rcConfig config = Configure(corners, surface);
    std::vector<int> order(corners.size());
    std::iota(order.begin(), order.end(), 0);
    const int triangleCount = static_cast<int>(corners.size() / 3);
    const int cornerCount = static_cast<int>(corners.size());

    // The ground is cut into columns, of which those stay where there is room to stand.
    std::vector<unsigned char> areas(static_cast<std::size_t>(triangleCount), 0);
    rcMarkWalkableTriangles(&context, config.walkableSlopeAngle, &corners[0].x, cornerCount, order.data(),
                            triangleCount, areas.data());
    const Owned<rcHeightfield, rcFreeHeightField> columns(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *columns, config.width, config.height, config.bmin, config.bmax, config.cs,
                             config.ch) ||
        !rcRasterizeTriangles(&context, &corners[0].x, cornerCount, order.data(), areas.data(), triangleCount, *columns,
                              config.walkableClimb))
        return {};
    rcFilterLowHangingWalkableObstacles(&context, config.walkableClimb, *columns);
    rcFilterLedgeSpans(&context, config.walkableHeight, config.walkableClimb, *columns);
    rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, *columns);

    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    if (!rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *columns, *open) ||
        !rcErodeWalkableArea(&context, config.walkableRadius, *open) || !rcBuildDistanceField(&context, *open) ||
        !rcBuildRegions(&context, *open, 0, config.minRegionArea, config.mergeRegionArea))
        return {};

    // Their outlines become polygons.
    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    const Owned<rcPolyMesh, rcFreePolyMesh> polygons(rcAllocPolyMesh());
    const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> heights(rcAllocPolyMeshDetail());
    if (!rcBuildContours(&context, *open, config.maxSimplificationError, config.maxEdgeLen, *contours) ||
        !rcBuildPolyMesh(&context, *contours, config.maxVertsPerPoly, *polygons) ||
        !rcBuildPolyMeshDetail(&context, *polygons, *open, config.detailSampleDist, config.detailSampleMaxError,
                               *heights))
        return {};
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
    params.walkableHeight = surface.agentHeight;
    params.walkableRadius = surface.agentRadius;
    params.walkableClimb = surface.agentClimb;
    rcVcopy(params.bmin, polygons->bmin);
    rcVcopy(params.bmax, polygons->bmax);
    params.cs = config.cs;
    params.ch = config.ch;
    params.buildBvTree = true;
    NavMeshData data;
    if (!dtCreateNavMeshData(&params, &data.bytes, &data.size)) return {};
    return data;
}

} // namespace engine
