/*
 * Places a text in the world by working in the text's own pixels, y down, and turning rectangles
 * into world corners at the end. Bounds come from the measured size, while drawing asks the cache
 * for a text rendered at the scale the camera needs and draws it strip by strip.
 */
#include "engine/graphics/TextRenderer.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/TextCache.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include <cmath>

REGISTER_TYPE(engine::TextRenderer)

namespace engine
{

Rect TextRenderer::GetPlace() const
{
    // With a width of 3, 100 pixels per unit and a centred anchor, the room runs from -150 to 150.
    const float room = width * pixelsPerUnit;
    return {-room * ShareOf(style.anchor).x, 0, room, 0};
}

std::array<Vector3, 4> TextRenderer::GetCorners(const Rect& place) const
{
    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    // World y points up, hence the minus; YMax is the lower edge.
    const auto toCorner = [&](float x, float y) { return toWorld.MultiplyPoint(Vector3(x, -y, 0) / pixelsPerUnit); };
    return {toCorner(place.XMin(), place.YMax()), toCorner(place.XMax(), place.YMax()),
            toCorner(place.XMax(), place.YMin()), toCorner(place.XMin(), place.YMin())};
}

Bounds TextRenderer::GetBounds() const
{
    const Vector2 size = textCache.Measure(text, style, GetPlace().width);
    const Vector2 corner = -(size * ShareOf(style.anchor));
    const std::array<Vector3, 4> corners = GetCorners({corner.x, corner.y, size.x, size.y});
    // Starts at a corner, not at zero, which would pull the world's origin into the bounds.
    Bounds bounds{corners[0], {}};
    for (const Vector3& point : corners)
        bounds.Encapsulate(point);
    return bounds;
}

void TextRenderer::Draw(const CameraView& view) const
{
    // Written this way round, it also stops NaN.
    if (!(pixelsPerUnit > 0)) return;

    const float worldScale = GetTransform().GetWorldScale().y;
    // Screen pixels per text pixel: 200 on screen for each unit, at world scale 1 and 100 text
    // pixels per unit, give 2.
    const float scale = view.GetPixelsPerUnit(GetTransform().GetPosition()) * worldScale / pixelsPerUnit;
    const TextCache::Drawing drawing = textCache.Draw(text, style, GetPlace(), scale);
    if (!drawing.text) return;

    for (int strip = 0; strip < drawing.text->CountStrips(); ++strip)
    {
        view.DrawQuad(drawing.text->GetTexture(strip), GetCorners(drawing.GetPlace(strip)), {0, 0, 1, 1},
                      drawing.tint * GetMaterial().color);
    }
}

} // namespace engine
