/*
 * Turns rectangles in a graphic's own units into quads, either for a camera's view or as triangles
 * straight on the screen. Begin must come before measuring or drawing, as it supplies the matrix
 * and the tint that the other methods use. The clip is kept by the shared painter, not here, so it
 * lasts until EndClip.
 */
#include "engine/canvas/CanvasPainter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Overlap.h"
#include "engine/scene/Transform.h"

namespace engine
{
namespace
{

/// A camera's view draws nothing without a texture.
const Texture& GetWhite()
{
    static Texture white;
    if (white.GetPixels().empty()) white.SetPixels(1, 1, {255, 255, 255, 255});
    return white;
}

} // namespace

void CanvasPainter::Begin(const RectTransform& rect, const Color& newTint)
{
    // Only the address of the matrix is kept, so the transform must outlive the drawing of its
    // graphic.
    toWorld = &rect.GetTransform().GetLocalToWorld();
    tint = newTint;
}

float CanvasPainter::GetPixelsPerUnit() const
{
    // The length of a transformed unit vector is the scale: 1.5 pixels on a screen canvas scaled
    // by 1.5. A view multiplies this by its own pixels per unit at the pivot.
    const Vector3 up = toWorld->MultiplyVector({0, 1, 0});
    return up.Length() * (view ? view->GetPixelsPerUnit(toWorld->MultiplyPoint({})) : 1);
}

std::array<Vector3, 4> CanvasPainter::FindCorners(const Rect& place) const
{
    return {toWorld->MultiplyPoint({place.XMin(), place.YMin(), 0}),
            toWorld->MultiplyPoint({place.XMax(), place.YMin(), 0}),
            toWorld->MultiplyPoint({place.XMax(), place.YMax(), 0}),
            toWorld->MultiplyPoint({place.XMin(), place.YMax(), 0})};
}

bool CanvasPainter::IsOnScreen(const Rect& place) const
{
    if (view) return true; // which knows by itself

    const std::array<Vector3, 4> corners = FindCorners(place);
    // False only if all corners lie beyond the same edge. A place larger than the screen still
    // counts, though none of its corners is on it.
    const auto isAny = [&](auto&& test) { return std::ranges::any_of(corners, test); };
    return isAny([](const Vector3& corner) { return corner.x >= 0; }) &&
           isAny([](const Vector3& corner) { return corner.y >= 0; }) &&
           isAny([](const Vector3& corner) { return corner.x <= static_cast<float>(painter.GetWidth()); }) &&
           isAny([](const Vector3& corner) { return corner.y <= static_cast<float>(painter.GetHeight()); });
}

void CanvasPainter::DrawRect(const Texture* texture, const Rect& place, const Rect& part, const Color& color,
                             float magnification) const
{
    const std::array<Vector3, 4> corners = FindCorners(place);
    if (view) return view->DrawQuad(texture ? *texture : GetWhite(), corners, part, color * tint, magnification);

    const auto height = static_cast<float>(painter.GetHeight());
    const auto toVertex = [&](const Vector3& corner, float x, float y) {
        return PaintVertex{{corner.x, height - corner.y}, {x, y}, color * tint};
    };
    // The first two corners are the lower ones. They take the part's YMax, because y runs down in
    // the texture.
    const std::array<PaintVertex, 4> vertices = {
        toVertex(corners[0], part.XMin(), part.YMax()), toVertex(corners[1], part.XMax(), part.YMax()),
        toVertex(corners[2], part.XMax(), part.YMin()), toVertex(corners[3], part.XMin(), part.YMin())};
    static constexpr std::array<int, 6> order = {0, 1, 2, 0, 2, 3};
    painter.DrawTriangles(texture, vertices, order, magnification);
}

void CanvasPainter::SetClip(const Rect& clip) const
{
    // The painter counts from the top: on a screen 1080 high, a clip from 100 to 300 starts at
    // 1080 - 300 = 780.
    Rect fromTop = {clip.x, static_cast<float>(painter.GetHeight()) - clip.YMax(), clip.width, clip.height};
    if (view) fromTop = Intersect(fromTop, view->GetArea());
    painter.SetClip(&fromTop);
}

void CanvasPainter::EndClip() const
{
    painter.SetClip(view ? &view->GetArea() : nullptr);
}

} // namespace engine
