/*
 * Turns textures, lines, texts and backgrounds into quads while the painting run lasts; in other
 * runs these calls add nothing. They all end in AddQuad, which applies the current transform,
 * color and depth at once, so later changes to these don't touch quads already added. Text and
 * backgrounds tint their quads by changing the color for a moment and putting it back.
 */
#include "engine/graphics/TextCache.h"
#include "engine/gui/Gui.h"
#include <utility>

namespace engine
{

namespace
{

std::array<Vector2, 4> CornersOf(const Rect& place)
{
    return {Vector2{place.x, place.y}, {place.XMax(), place.y}, {place.XMax(), place.YMax()}, {place.x, place.YMax()}};
}

/// The largest place of the texture's shape within the given one, in its middle.
Rect Fit(const Rect& place, const Texture& texture)
{
    const Vector2 size(static_cast<float>(texture.GetWidth()), static_cast<float>(texture.GetHeight()));
    // The tighter side decides. A texture of 50 by 50 in a place of 200 by 100 at the origin gets
    // min(4, 2) = 2, so it becomes 100 by 100 with its corner at (50, 0).
    const float scale = std::min(place.width / size.x, place.height / size.y);
    const Vector2 corner = place.Center() - size * scale / 2;
    return {corner.x, corner.y, size.x * scale, size.y * scale};
}

} // namespace

Gui::Quad& Gui::AddQuad(const Texture* texture, const std::array<Vector2, 4>& corners, const Rect& part)
{
    // The returned reference holds only until the next quad is added, which may move the whole
    // list.
    Quad& quad = quads.emplace_back(Quad{depth, texture, nullptr, {}, 0});
    const std::array<Vector2, 4> textureCorners = CornersOf(part);
    for (std::size_t i = 0; i < corners.size(); i++)
    {
        const Vector2 position(transform.MultiplyPoint({corners[i].x, corners[i].y, 0}));
        quad.corners[i] = {position, textureCorners[i], color};
    }
    return quad;
}

void Gui::DrawTexture(const Rect& place, const Texture* texture, TextureFit fit)
{
    if (!texture || texture->GetWidth() == 0) return;
    DrawTexturePart(fit == TextureFit::KeepShape ? Fit(place, *texture) : place, texture, {0, 0, 1, 1});
}

void Gui::DrawTexturePart(const Rect& place, const Texture* texture, const Rect& part)
{
    if (texture && IsPainting()) AddQuad(texture, CornersOf(place), part);
}

void Gui::DrawLine(GuiPoint from, GuiPoint to, float width, bool isSmooth)
{
    const Vector2 start(from.x, from.y);
    const Vector2 end(to.x, to.y);
    const Vector2 along = (end - start).Normalized();
    // Without a direction there is no side to widen the line towards.
    if (!IsPainting() || along == Vector2::Zero) return;

    // At a right angle to the line: (1, 0) gives (0, 1).
    const Vector2 aside(-along.y, along.x);
    const auto addStrip = [&](float near, float far, float nearAlpha, float farAlpha)
    {
        // Corners 0 and 1 lie on the near side and 2 and 3 on the far one, which the two loops
        // below rely on.
        Quad& strip =
            AddQuad(nullptr, {start + aside * near, end + aside * near, end + aside * far, start + aside * far});
        for (const int corner : {0, 1})
            strip.corners[corner].color.a *= nearAlpha;
        for (const int corner : {2, 3})
            strip.corners[corner].color.a *= farAlpha;
    };
    if (!isSmooth) return addStrip(-width / 2, width / 2, 1, 1);

    // It fades out over one pixel on both sides; a line thinner than a pixel is faint instead.
    const float outer = width / 2 + 0.5f;
    // A width of 3 gives outer 2 and core 1: solid from -1 to 1, fading out up to 2 on each side.
    // A width of 0.5 gives outer 0.75, core 0 and alpha 0.5, so the middle strip has no width and
    // the fading ones meet at half strength.
    const float core = std::max(width / 2 - 0.5f, 0.0f);
    const float alpha = std::min(width, 1.0f);
    addStrip(-outer, -core, 0, alpha);
    addStrip(-core, core, alpha, alpha);
    addStrip(core, outer, alpha, 0);
}

void Gui::DrawText(const Rect& place, std::string_view text, const GuiStyle& style)
{
    if (!IsPainting()) return;

    // How much the transform stretches the vertical, so that text under a transform of twice the
    // size is asked for at scale 2.
    const float scale = transform.MultiplyVector({0, 1, 0}).Length();
    const TextCache::Drawing drawing = textCache.Draw(text, style, place, scale);
    if (!drawing.text) return;

    const Color previous = std::exchange(color, color * drawing.tint);
    // Each quad shares ownership of the text, because its texture must last until Paint, after
    // this function has returned.
    for (int strip = 0; strip < drawing.text->CountStrips(); ++strip)
        AddQuad(&drawing.text->GetTexture(strip), CornersOf(drawing.GetPlace(strip))).text = drawing.text;
    color = previous;
}

void Gui::DrawBackground(const Rect& place, const GuiStyle& style, const Color& tint)
{
    const Texture* texture = style.background;
    if (!texture || texture->GetWidth() == 0 || !IsPainting()) return;

    // Three columns and rows, of which only the middle ones stretch
    const auto cut = [&](float start, float length, int pixels)
    {
        // Limited to half the place and half the texture, so that opposite edges never overlap. In
        // each pair below, x is a position in the place and y the matching share of the texture.
        // With start 0, length 100, 24 pixels and border 10 the cuts are (0, 0), (10, 0.417), (90,
        // 0.583) and (100, 1).
        const float border = std::min({style.border, length / 2, static_cast<float>(pixels) / 2});
        const float share = border / static_cast<float>(pixels);
        return std::array<Vector2, 4>{
            {{start, 0}, {start + border, share}, {start + length - border, 1 - share}, {start + length, 1}}};
    };
    const auto columns = cut(place.x, place.width, texture->GetWidth());
    const auto rows = cut(place.y, place.height, texture->GetHeight());

    const float fineness = transform.MultiplyVector({0, 1, 0}).Length(); // that of the corners
    const Color previous = std::exchange(color, color * tint);
    for (int row = 0; row < 3; row++)
    {
        for (int column = 0; column < 3; column++)
        {
            const Vector2 x = columns[column], y = rows[row];
            const Vector2 width = columns[column + 1] - x, height = rows[row + 1] - y;
            // The middle vanishes in a small place: a length of 16 with a border of 10 leaves
            // edges of 8 and nothing between.
            if (width.x <= 0 || height.x <= 0) continue;

            Quad& field = AddQuad(texture, CornersOf({x.x, y.x, width.x, height.x}), {x.y, y.y, width.y, height.y});
            field.magnification = fineness;
        }
    }
    color = previous;
}

void Gui::DrawControl(const Rect& place, std::string_view text, const GuiStyle& style, const Color& tint)
{
    // The background comes first, as quads of equal depth are painted in the order they were
    // added.
    DrawBackground(place, style, tint);
    DrawText({place.x + style.padding.x, place.y + style.padding.y, place.width - 2 * style.padding.x,
              place.height - 2 * style.padding.y},
             text, style);
}

} // namespace engine
