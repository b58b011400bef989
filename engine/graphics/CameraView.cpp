/*
 * Places what one camera draws in a frame, in one of two ways. Once a scene is set, quads and mesh
 * parts go into it with their places in the world, and the magnification of their textures is
 * worked out here. Without a scene, `DrawQuad` projects the corners itself and hands flat
 * triangles to the painter, while `DrawPart` does nothing. Matrix, area and place are taken once
 * in the constructor, but the camera is kept by reference and must outlive the view.
 */
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/SolidScene.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Transform.h"

namespace engine
{
namespace
{

Vector2 GetPixelCounts(const Texture& texture)
{
    // At least 1, as the callers divide by these.
    return {static_cast<float>(std::max(texture.GetWidth(), 1)), static_cast<float>(std::max(texture.GetHeight(), 1))};
}

/// How many units a pixel of the texture spans, on the side of the mesh that is stretched most.
float FindPixelLength(const Texture& texture, const SolidMesh::Part& part, const Matrix4& toWorld)
{
    // The lengths of the transformed axes are the scales, and the product of two of them is how
    // much a side facing the third grows in area. With scales 4, 1 and 1, a texture of 100 by 100
    // and a `textureLength` of 1, a pixel spans sqrt(4 / 10000) = 0.02 units.
    const float x = toWorld.MultiplyVector(Vector3::Right).Length(), y = toWorld.MultiplyVector(Vector3::Up).Length();
    const float z = toWorld.MultiplyVector(Vector3::Forward).Length();
    const Vector2 pixels = GetPixelCounts(texture);
    return part.textureLength * std::sqrt(std::max({x * y, y * z, z * x}) / (pixels.x * pixels.y));
}

std::array<Vector3, 8> GetCorners(const Bounds& box, const Matrix4& toWorld)
{
    std::array<Vector3, 8> corners = box.Corners();
    for (Vector3& corner : corners)
        corner = toWorld.MultiplyPoint(corner);
    return corners;
}

} // namespace

CameraView::CameraView(const Camera& camera)
    : camera(camera),
      area(camera.GetPixelRect()),
      projection(camera.GetProjection() * camera.GetWorldToCamera()),
      place(camera.GetTransform().GetPosition()),
      forward(camera.GetTransform().GetForward())
{
    // The camera counts from the lower left, the painter from the upper left. On a height of 600,
    // an area from 100 to 300 gets a y of 600 - 300 = 300.
    area.y = static_cast<float>(painter.GetHeight()) - area.YMax();
    isDistanceFromPlace = camera.depthSorting == DepthSorting::Default
                              ? !camera.isOrthographic
                              : camera.depthSorting == DepthSorting::Perspective;
}

float CameraView::GetDistance(const Vector3& point) const
{
    const Vector3 way = point - place;
    // The squared length sorts the same as the length and saves the root, but it is no distance in
    // units.
    const float distance = isDistanceFromPlace ? way.LengthSquared() : Dot(way, forward);
    return std::isnan(distance) ? 0 : distance; // which could not be sorted
}

float CameraView::GetPixelsPerUnit(const Vector3& point) const
{
    // The second row tells how fast the projected height changes along each world axis, so its
    // length is the change per unit; half the area's height turns that into pixels. For an
    // orthographic size of 5 on 600 pixels: 0.2 / 1 * 300 = 60 pixels per unit.
    const Vector3 up(projection(1, 0), projection(1, 1), projection(1, 2));
    return up.Length() / std::abs(GetW(point)) * area.height / 2;
}

// The fourth row of the projection, by which the callers divide: 1 everywhere in orthographic
// views, the distance ahead in perspective, and so negative behind the camera.
float CameraView::GetW(const Vector3& point) const
{
    return projection(3, 0) * point.x + projection(3, 1) * point.y + projection(3, 2) * point.z + projection(3, 3);
}

CameraView::Projected CameraView::Project(const Vector3& point) const
{
    const Vector3 projected = projection.MultiplyPoint(point);
    const float w = GetW(point);
    // The second coordinate is flipped because the area counts from the top. At a w of 0 the
    // position is not finite, but `isInDepth` is then false, so check it before using the
    // position.
    return {{area.x + (projected.x / w + 1) / 2 * area.width, area.y + (1 - projected.y / w) / 2 * area.height},
            w > 0 && std::abs(projected.z) <= w};
}

/// Whether all lie beyond one side of what the camera sees.
bool CameraView::IsOutOfSight(std::span<const Vector3> corners) const
{
    for (const Vector3& side : {Vector3::Right, -Vector3::Right, Vector3::Up, -Vector3::Up})
    {
        // Compares with w instead of dividing by it, which would turn the result round for corners
        // behind the camera. Corners beyond different sides count as in sight, even if nothing
        // shows.
        const auto isBeyond = [&](const Vector3& corner)
        { return Dot(projection.MultiplyPoint(corner), side) > GetW(corner); };
        if (std::ranges::all_of(corners, isBeyond)) return true;
    }
    return false;
}

/// How large a texture is shown where it is nearest, when each of its pixels spans such a length. Close to a wall, a
/// drawing would take more memory than it shows: beyond its own size and the camera's area, it grows only when it lies
/// wholly ahead, and as far as its far end needs. In perspective that has a limit too, as one can walk up to anything.
float CameraView::FindMagnification(const Texture& texture, float pixelLength, std::span<const Vector3> corners) const
{
    const auto [nearest, farthest] =
        std::ranges::minmax(corners, {}, [this](const Vector3& corner) { return GetW(corner); });
    const Vector2 pixels = GetPixelCounts(texture);
    const float enough = std::max(1.0f, area.height / pixels.x);
    // At or behind the camera's plane the pixels per unit grow without limit or mean nothing. The
    // negation catches NaN too.
    if (!(GetW(nearest) > 0)) return enough;

    constexpr float longestSide = 2048;
    float atFarEnd = IsOutOfSight(corners) ? 0 : pixelLength * GetPixelsPerUnit(farthest);
    if (!camera.isOrthographic) atFarEnd = std::min(atFarEnd, longestSide / std::max(pixels.x, pixels.y));
    // Never more than the nearest corner needs. Say that needs 6, the far end 5 and `enough` is
    // 1.5: in perspective a texture with a longest side of 512 is held to 2048 / 512 = 4, so the
    // result is 4.
    return std::min(pixelLength * GetPixelsPerUnit(nearest), std::max(enough, atFarEnd));
}

void CameraView::DrawPart(const std::shared_ptr<const SolidMesh>& mesh, std::size_t part, const Matrix4& toWorld,
                          const Texture* texture, const Color& color) const
{
    if (!scene) return;

    const SolidMesh::Part& shown = mesh->GetParts()[part];
    const float magnification = texture ? FindMagnification(*texture, FindPixelLength(*texture, shown, toWorld),
                                                            GetCorners(shown.bounds, toWorld))
                                        : 1;
    if (auto painted = painter.FindPainted(texture, magnification))
        scene->AddPart(mesh, part, toWorld, {std::move(painted), color});
}

void CameraView::AddQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part,
                         const Color& color, float magnification) const
{
    // 0 asks for a fitting magnification. An empty part has no pixels to measure by and would
    // divide by zero, so it keeps the 0.
    if (magnification == 0 && part.width != 0 && part.height != 0)
    {
        const Vector2 pixels = GetPixelCounts(texture);
        // A part may be mirrored with a negative width or height, hence the absolute values. The
        // side stretched more decides: 2 units showing half of 100 pixels make 0.04 per pixel.
        const float pixelLength = std::max(Distance(corners[0], corners[1]) / std::abs(part.width * pixels.x),
                                           Distance(corners[1], corners[2]) / std::abs(part.height * pixels.y));
        magnification = FindMagnification(texture, pixelLength, corners);
    }
    if (auto painted = painter.FindPainted(&texture, magnification))
        scene->AddQuad(corners, part, {std::move(painted), color}, painter.GetClip());
}

void CameraView::DrawQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part,
                          const Color& color, float magnification) const
{
    if (scene) return AddQuad(texture, corners, part, color, magnification);

    // The painter knows no perspective, so what is turned away from the camera is drawn in small cells.
    constexpr int maxCells = 8;
    const auto [nearest, farthest] =
        std::minmax({GetW(corners[0]), GetW(corners[1]), GetW(corners[2]), GetW(corners[3])});
    // Equal w at all corners means no perspective across the quad, so one cell is exact. The
    // tolerance is relative, so that rounding far away doesn't split it.
    const int cells = farthest - nearest > 1e-4f * std::abs(farthest) ? maxCells : 1;
    const int rowLength = cells + 1;

    std::array<PaintVertex, (maxCells + 1) * (maxCells + 1)> vertices;
    std::array<bool, vertices.size()> isInDepth;
    Vector2 lowest(INFINITY, INFINITY), highest = -lowest;
    for (int i = 0; i < rowLength * rowLength; i++)
    {
        const float right = static_cast<float>(i % rowLength) / cells, up = static_cast<float>(i / rowLength) / cells;
        // Corners 0 to 1 are the lower edge and 3 to 2 the upper one. The texture counts from its
        // top, so its y below runs against `up`.
        const Vector3 point = LerpUnclamped(LerpUnclamped(corners[0], corners[1], right),
                                            LerpUnclamped(corners[3], corners[2], right), up);
        const auto [position, isVisible] = Project(point);
        vertices[i] = {position, {part.x + right * part.width, part.YMax() - up * part.height}, color};
        isInDepth[i] = isVisible;
        lowest = {std::min(lowest.x, position.x), std::min(lowest.y, position.y)};
        highest = {std::max(highest.x, position.x), std::max(highest.y, position.y)};
    }

    std::array<int, maxCells * maxCells * 6> indices;
    std::size_t count = 0;
    for (int cell = 0; cell < cells * cells; cell++)
    {
        // Rows have one vertex more than cells: with 8 cells a row, cell 10 lies in row 1, column
        // 2, so `first` is 1 * 9 + 2 = 11 and `above` is 20.
        const int first = cell / cells * rowLength + cell % cells, above = first + rowLength;
        // One vertex out of depth drops its whole cell, as its projected position can't be used.
        if (!isInDepth[first] || !isInDepth[first + 1] || !isInDepth[above] || !isInDepth[above + 1]) continue;
        for (const int index : {first, first + 1, above + 1, first, above + 1, above})
            indices[count++] = index;
    }
    // The bounds also hold vertices behind the camera, which project to mirrored places. They are
    // only reliable for a single cell, where count has shown all four to be in depth.
    const bool isOnScreen = Rect{lowest.x, lowest.y, highest.x - lowest.x, highest.y - lowest.y}.Overlaps(area);
    if (count == 0 || (cells == 1 && !isOnScreen)) return;

    painter.DrawTriangles(&texture, std::span(vertices).first(rowLength * rowLength), std::span(indices).first(count),
                          magnification);
}

} // namespace engine
