/*
 * Draws a sprite, or a plain colour, as one rectangle or as nine fields whose edges keep their
 * size. Draw picks the texture and cuts place and texture into matching pieces; DrawWithin then
 * trims each piece to the filled part, so a partly filled picture is cut off rather than squeezed.
 * Places have y upwards and texture parts have y downwards, which is why the vertical sums differ
 * from the horizontal ones.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/CanvasPainter.h"
#include "engine/graphics/Plate.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Overlap.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Image)

namespace engine
{
namespace
{

constexpr float pixelsPerUnit = 100; ///< of a sprite that is shown with a unit for each pixel

constexpr Rect whole = {0, 0, 1, 1}; ///< of a texture

/// Its quarters are round corners.
const Texture& GetDisc()
{
    constexpr int side = 128;
    static Texture disc;
    // Drawn at the first call only; a width of 0 shows that this hasn't happened yet.
    if (disc.GetWidth() == 0) disc.SetPicture(DrawPlate(side, side / 2, Color::White, Color::White));
    return disc;
}

/// The part of the place that is filled.
Rect Fill(const Rect& place, FillFrom from, float amount)
{
    const float empty = 1 - Clamp01(amount);
    Rect filled = place;
    const bool isAcross = from == FillFrom::Left || from == FillFrom::Right;
    (isAcross ? filled.width : filled.height) *= 1 - empty;
    // The rectangle starts at its lower left, so filling from the right or the top must also move
    // it: a width of 200 filled to 0.25 from the right becomes 50 wide and moves by 150.
    if (from == FillFrom::Right) filled.x += place.width * empty;
    if (from == FillFrom::Top) filled.y += place.height * empty;
    return filled;
}

/// Draws what lies within the filled part.
void DrawWithin(const CanvasPainter& painter, const Rect& filled, const Texture* texture, const Rect& place,
                const Rect& part, const Color& color, float magnification = 0)
{
    const Rect shown = Intersect(place, filled);
    // This also keeps a place without width or height from the divisions below.
    if (shown.width <= 0 || shown.height <= 0) return;

    // Texture per unit of place. If the upper quarter is cut off, the shown part starts a quarter
    // further down in the texture.
    const float across = part.width / place.width, down = part.height / place.height;
    const Rect shownPart = {part.x + (shown.x - place.x) * across, part.y + (place.YMax() - shown.YMax()) * down,
                            shown.width * across, shown.height * down};
    painter.DrawRect(texture, shown, shownPart, color, magnification);
}

} // namespace

void Image::SetNativeSize()
{
    // A sprite of 64 pixels at 50 pixels per unit becomes 64 * (100 / 50) = 128 units wide.
    if (sprite) GetRectTransform().SetSize(sprite->GetPixelRect().Size() * (pixelsPerUnit / sprite->pixelsPerUnit));
}

void Image::Draw(const CanvasPainter& painter) const
{
    const Rect place = GetRectTransform().GetRect();
    const Rect filled = Fill(place, fillFrom, fillAmount);
    const Sprite* shown = stateSprite ? stateSprite : sprite;
    const Texture* texture = shown ? shown->texture.Get() : nullptr;
    if (border <= 0)
        return DrawWithin(painter, filled, texture, place, texture ? shown->GetTexturePart() : whole, color);

    // Nine fields; the edges shrink where there is no room for them.
    float edge = border;
    // These values serve the disc: with edges of half its size the middle fields get a part
    // without extent, which is stretched from its centre.
    Rect part = whole;
    Vector2 partEdge(0.5f, 0.5f);
    if (texture)
    {
        const Vector2 pixels = shown->GetPixelRect().Size();
        edge *= pixelsPerUnit / shown->pixelsPerUnit;
        part = shown->GetTexturePart();
        // The edge as a share of the sprite: 10 of 40 pixels is 0.25 of the part. No more than
        // half, or opposite edges would overlap.
        partEdge = part.Size() * Vector2(std::min(border / pixels.x, 0.5f), std::min(border / pixels.y, 0.5f));
    }
    else texture = &GetDisc();
    // As fine as the corners: the middle is stretched, but has nothing more to show.
    const float magnification =
        painter.GetPixelsPerUnit() * edge / (partEdge.y * static_cast<float>(texture->GetHeight()));
    // An edge of 20 in a place 30 high shrinks to 15. The middle row then has no height, and
    // DrawWithin leaves it out.
    edge = std::min({edge, place.width / 2, place.height / 2});

    const std::array<float, 4> xs = {place.XMin(), place.XMin() + edge, place.XMax() - edge, place.XMax()};
    // From the top down, unlike xs, so that row 0 takes the first row of vs. A field's lower side
    // is therefore ys[row + 1].
    const std::array<float, 4> ys = {place.YMax(), place.YMax() - edge, place.YMin() + edge, place.YMin()};
    const std::array<float, 4> us = {part.XMin(), part.XMin() + partEdge.x, part.XMax() - partEdge.x, part.XMax()};
    const std::array<float, 4> vs = {part.YMin(), part.YMin() + partEdge.y, part.YMax() - partEdge.y, part.YMax()};
    for (int row = 0; row < 3; row++)
    {
        for (int column = 0; column < 3; column++)
        {
            const Rect field = {xs[column], ys[row + 1], xs[column + 1] - xs[column], ys[row] - ys[row + 1]};
            const Rect fieldPart = {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]};
            DrawWithin(painter, filled, texture, field, fieldPart, color, magnification);
        }
    }
}

} // namespace engine
