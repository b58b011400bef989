#include "engine/graphics/CameraView.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Transform.h"

namespace engine
{

CameraView::CameraView(const Camera& camera)
    : camera(camera),
      area(camera.GetPixelRect()),
      projection(camera.GetProjection() * camera.GetWorldToCamera()),
      place(camera.GetTransform().GetPosition()),
      forward(camera.GetTransform().GetForward())
{
    area.y = static_cast<float>(painter.GetHeight()) - area.YMax();
    isDistanceFromPlace = camera.depthSorting == DepthSorting::Default
                              ? !camera.isOrthographic
                              : camera.depthSorting == DepthSorting::Perspective;
}

float CameraView::GetDistance(const Vector3& point) const
{
    const Vector3 way = point - place;
    const float distance = isDistanceFromPlace ? way.LengthSquared() : Dot(way, forward);
    return std::isnan(distance) ? 0 : distance; // which could not be sorted
}

float CameraView::GetPixelsPerUnit(const Vector3& point) const
{
    const Vector3 up(projection(1, 0), projection(1, 1), projection(1, 2));
    return up.Length() / std::abs(GetW(point)) * area.height / 2;
}

float CameraView::GetW(const Vector3& point) const
{
    return projection(3, 0) * point.x + projection(3, 1) * point.y + projection(3, 2) * point.z + projection(3, 3);
}

CameraView::Projected CameraView::Project(const Vector3& point) const
{
    const Vector3 projected = projection.MultiplyPoint(point);
    const float w = GetW(point);
    return {{area.x + (projected.x / w + 1) / 2 * area.width, area.y + (1 - projected.y / w) / 2 * area.height},
            w > 0 && std::abs(projected.z) <= w};
}

void CameraView::DrawTriangles(const Texture* texture, std::span<const Vector3> corners,
                               std::span<const Vector2> texturePositions, const Color& color) const
{
    std::vector<PaintVertex> vertices;
    std::vector<int> indices;
    for (std::size_t first = 0; first + 2 < corners.size(); first += 3)
    {
        bool isInDepth = true;
        for (std::size_t i = first; i < first + 3; i++)
        {
            const Projected projected = Project(corners[i]);
            vertices.push_back({projected.position, texturePositions[i], color});
            isInDepth = isInDepth && projected.isInDepth;
        }
        for (std::size_t i = first; isInDepth && i < first + 3; i++)
            indices.push_back(static_cast<int>(i));
    }
    if (!indices.empty()) painter.DrawTriangles(texture, vertices, indices);
}

void CameraView::DrawQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part,
                          const Color& color, float magnification) const
{
    // The painter knows no perspective, so what is turned away from the camera is drawn in small cells.
    constexpr int maxCells = 8;
    const auto [nearest, farthest] =
        std::minmax({GetW(corners[0]), GetW(corners[1]), GetW(corners[2]), GetW(corners[3])});
    const int cells = farthest - nearest > 1e-4f * std::abs(farthest) ? maxCells : 1;
    const int rowLength = cells + 1;

    std::array<PaintVertex, (maxCells + 1) * (maxCells + 1)> vertices;
    std::array<bool, vertices.size()> isInDepth;
    Vector2 lowest(INFINITY, INFINITY), highest = -lowest;
    for (int i = 0; i < rowLength * rowLength; i++)
    {
        const float right = static_cast<float>(i % rowLength) / cells, up = static_cast<float>(i / rowLength) / cells;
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
        const int first = cell / cells * rowLength + cell % cells, above = first + rowLength;
        if (!isInDepth[first] || !isInDepth[first + 1] || !isInDepth[above] || !isInDepth[above + 1]) continue;
        for (const int index : {first, first + 1, above + 1, first, above + 1, above})
            indices[count++] = index;
    }
    const bool isOnScreen = Rect{lowest.x, lowest.y, highest.x - lowest.x, highest.y - lowest.y}.Overlaps(area);
    if (count == 0 || (cells == 1 && !isOnScreen)) return;

    painter.DrawTriangles(&texture, std::span(vertices).first(rowLength * rowLength), std::span(indices).first(count),
                          magnification);
}

} // namespace engine
