#include "engine/graphics/CameraView.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/SolidScene.h"
#include "engine/graphics/Texture.h"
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

/// How large a texture is shown that spans such a length where it is nearest. It need not be finer than to fill the
/// camera's area: close to a wall that would take more memory than it shows.
float CameraView::FindMagnification(const Texture* texture, float length, float nearestW) const
{
    if (!texture) return 1;

    const Vector3 up(projection(1, 0), projection(1, 1), projection(1, 2));
    const float shown = nearestW > 0 ? length * up.Length() / nearestW * area.height / 2 : area.height;
    return std::min(shown, area.height) / static_cast<float>(std::max(texture->GetWidth(), 1));
}

void CameraView::DrawPart(const std::shared_ptr<const SolidMesh>& mesh, std::size_t part, const Matrix4& toWorld,
                          const Texture* texture, const Color& color) const
{
    if (!scene) return;

    const Bounds& bounds = mesh->GetBounds();
    const Matrix4 toScreen = projection * toWorld;
    const Vector3 forward(toScreen(3, 0), toScreen(3, 1), toScreen(3, 2));
    const float reach = std::abs(forward.x) * bounds.extents.x + std::abs(forward.y) * bounds.extents.y +
                        std::abs(forward.z) * bounds.extents.z;
    const float nearestW = Dot(forward, bounds.center) + toScreen(3, 3) - reach;
    const float length = mesh->GetTextureLength() * toWorld.MultiplyVector(Vector3::Up).Length();
    if (auto painted = painter.FindPainted(texture, FindMagnification(texture, length, nearestW)))
        scene->AddPart(mesh, part, toWorld, {std::move(painted), color});
}

void CameraView::AddQuad(const Texture& texture, const std::array<Vector3, 4>& corners, const Rect& part,
                         const Color& color, float magnification) const
{
    if (magnification == 0 && part.width != 0)
    {
        const float length = Distance(corners[0], corners[1]) / std::abs(part.width);
        const float nearestW = std::min({GetW(corners[0]), GetW(corners[1]), GetW(corners[2]), GetW(corners[3])});
        magnification = FindMagnification(&texture, length, nearestW);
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
