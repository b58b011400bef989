/*
 * Draws a texture over its whole rectangle, or only the middle part that has the rectangle's
 * proportions when it is cropped.
 */
#include "engine/canvas/RawImage.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::RawImage)

namespace engine
{

void RawImage::SetNativeSize()
{
    if (!texture) return;
    GetRectTransform().SetSize({static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())});
}

void RawImage::Draw(const CanvasPainter& painter) const
{
    const Rect place = GetRectTransform().GetRect();
    painter.DrawRect(texture, place, GetShownPart(place.Size()), color);
}

Rect RawImage::GetShownPart(Vector2 size) const
{
    constexpr Rect whole = {0, 0, 1, 1};
    if (!isCropped || !texture || size.x <= 0 || size.y <= 0) return whole;

    const float across = size.x / static_cast<float>(texture->GetWidth());
    const float down = size.y / static_cast<float>(texture->GetHeight());
    // The larger ratio fills its axis and the other is cut: a square texture on 200 by 100 shows
    // its full width and half its height, starting at 0.25.
    const Vector2 part = Vector2(across, down) / std::max(across, down);
    return {(1 - part.x) / 2, (1 - part.y) / 2, part.x, part.y};
}

} // namespace engine
