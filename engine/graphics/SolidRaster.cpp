/*
 * Draws batches of textured triangles into pixels in memory, with a depth for each pixel. Corners
 * are projected but not divided by w, and each triangle becomes a set of values that grow evenly
 * over the picture: three for its sides, others for depth, 1 / w and texture position. Each row is
 * cut down to the pixels where the sides and depth limits allow drawing, and these are then
 * tested, textured and blended. Batches share the pixels and depths, so their order matters.
 */
#include "engine/graphics/SolidRaster.h"
#include "engine/graphics/PaintedTexture.h"
#include <cmath>

namespace engine
{
namespace
{

/// A value that grows evenly over the picture.
struct Slope
{
    double perX = 0;
    double perY = 0;
    double atOrigin = 0;

    double At(double x, double y) const { return perX * x + perY * y + atOrigin; }
    Slope operator*(double factor) const { return {perX * factor, perY * factor, atOrigin * factor}; }
    Slope operator+(const Slope& other) const
    {
        return {perX + other.perX, perY + other.perY, atOrigin + other.atOrigin};
    }
};

/// The pixels of a row whose middles have a value above 0. Of two triangles that share an edge, one gets those on it.
class RowPart
{
public:
    RowPart(int first, int last, double y) : first(first), last(last), y(y) {}

    // Needs first <= last, and keeps it so. The clamp comes before the cast, so that a far
    // crossing can't overflow an int. With perX 2 and start -5 the crossing is at 2.5, so first
    // becomes 3; a neighbour with the opposite slope gets 3 as its last, which is exclusive. No
    // pixel is drawn twice or left out.
    void Cut(const Slope& value)
    {
        const double start = value.At(0.5, y);
        if (value.perX == 0)
        {
            // The side runs along the row, so the row is kept or dropped whole; the sign of perY
            // settles which neighbour gets a side that goes right through the middles.
            const bool isWithin = start > 0 || (start == 0 && value.perY > 0);
            if (!isWithin) last = first;
            return;
        }
        const int crossing = static_cast<int>(std::ceil(std::clamp<double>(-start / value.perX, first, last)));
        (value.perX > 0 ? first : last) = crossing;
    }

    int first;
    int last;

private:
    double y;
};

std::uint8_t ToByte(float part)
{
    return static_cast<std::uint8_t>(std::min(part + 0.5f, 255.0f));
}

} // namespace

/// In the picture's own depth: x and y in pixels once they are divided by w.
struct SolidRaster::Corner
{
    double x, y, z, w;
    Vector2 texturePosition;
};

// The depths start at 1, the far limit, so whatever lies within the limits can be drawn at first.
SolidRaster::SolidRaster(int width, int height)
    : width(width),
      height(height),
      pixels(static_cast<std::size_t>(width) * height),
      depths(static_cast<std::size_t>(width) * height, 1)
{
}

void SolidRaster::Draw(const SolidBatch& batch)
{
    const Matrix4& m = batch.projection;
    const auto project = [&](const SolidVertex& vertex)
    {
        const Vector3 point = m.MultiplyPoint(vertex.position);
        const Vector3& place = vertex.position;
        const double w = m(3, 0) * place.x + m(3, 1) * place.y + m(3, 2) * place.z + m(3, 3);
        // The division by w is left for later, since w may be 0 or negative here. With x 0, w 2
        // and a width of 100 this gives 100, which is pixel 50 once divided.
        return Corner{(point.x + w) / 2 * width, (point.y + w) / 2 * height, point.z, w, vertex.texturePosition};
    };
    for (std::size_t i = 0; i + 2 < batch.vertices.size(); i += 3)
    {
        DrawTriangle({project(batch.vertices[i]), project(batch.vertices[i + 1]), project(batch.vertices[i + 2])},
                     batch);
    }
}

void SolidRaster::DrawTriangle(const std::array<Corner, 3>& corners, const SolidBatch& batch)
{
    const auto& [a, b, c] = corners;
    // Each side's value is 0 on the side itself, and above 0 within. This holds for what reaches behind the eye, too.
    const auto sideOf = [](const Corner& from, const Corner& to) {
        return Slope{from.y * to.w - from.w * to.y, from.w * to.x - from.x * to.w, from.x * to.y - from.y * to.x};
    };
    std::array<Slope, 3> sides = {sideOf(b, c), sideOf(c, a), sideOf(a, b)};
    // The determinant of the three corners: 0 when the triangle is seen edge-on, negative when it
    // turns the other way. Flipping the sides then lets both faces be drawn.
    const double size = sides[0].perX * a.x + sides[0].perY * a.y + sides[0].atOrigin * a.w;
    if (size == 0 || !std::isfinite(size)) return;
    if (size < 0)
        for (Slope& side : sides)
            side = side * -1;

    // Gives the slope of a value divided by w, as only that grows evenly over the picture. At a
    // corner, two sides are 0 and the third equals the size, so just that corner's value remains.
    const auto slopeOf = [&](double atA, double atB, double atC)
    { return (sides[0] * atA + sides[1] * atB + sides[2] * atC) * (1 / std::abs(size)); };
    const RasterTexture& texture = batch.surface.texture->GetInMemory();
    const auto textureWidth = static_cast<float>(texture.GetWidth());
    const auto textureHeight = static_cast<float>(texture.GetHeight());
    const Slope depth = slopeOf(a.z, b.z, c.z), perW = slopeOf(1, 1, 1);
    const Slope u = slopeOf(a.texturePosition.x, b.texturePosition.x, c.texturePosition.x) * textureWidth;
    const Slope v = slopeOf(a.texturePosition.y, b.texturePosition.y, c.texturePosition.y) * textureHeight;
    const Slope tooNear = depth + Slope{0, 0, 1}, tooFar = depth * -1 + Slope{0, 0, 1};

    int top = std::max(batch.clip.top, 0), bottom = std::min(batch.clip.bottom, height);
    // Only with all corners before the eye do their divided heights enclose the triangle;
    // otherwise all rows of the clip are tried. Heights from 2.3 to 5.2 give rows 2 to 5.
    if (a.w > 0 && b.w > 0 && c.w > 0)
    {
        const auto [highest, lowest] = std::minmax({a.y / a.w, b.y / b.w, c.y / c.w});
        top = static_cast<int>(std::clamp<double>(highest, top, std::max(top, bottom)));
        bottom = static_cast<int>(std::ceil(std::clamp<double>(lowest, top, std::max(top, bottom))));
    }

    const Color& color = batch.surface.color;
    const float alpha = Clamp01(color.a);
    // Colors are multiplied by alpha beforehand, as the blending below expects. Parts up to 2 can
    // brighten the texture: 1.5 at alpha 0.5 becomes 0.75.
    const auto factorOf = [&](float part) { return std::clamp(part, 0.0f, 2.0f) * alpha; };
    const TexelColor factor = {factorOf(color.r), factorOf(color.g), factorOf(color.b), alpha};
    for (int y = top; y < bottom; y++)
    {
        const double rowY = y + 0.5;
        RowPart row(std::max(batch.clip.left, 0), std::min(batch.clip.right, width), rowY);
        for (const Slope& limit : {sides[0], sides[1], sides[2], tooNear, tooFar})
            if (row.first < row.last) row.Cut(limit);

        for (int x = row.first; x < row.last; x++)
        {
            const double columnX = x + 0.5;
            const std::size_t place = static_cast<std::size_t>(y) * width + x;
            const auto ownDepth = static_cast<float>(depth.At(columnX, rowY));
            // At equal depth the later triangle wins.
            if (ownDepth > depths[place]) continue;

            const double w = 1 / perW.At(columnX, rowY);
            const auto ownU = static_cast<float>(u.At(columnX, rowY) * w);
            const auto ownV = static_cast<float>(v.At(columnX, rowY) * w);
            // How far the next pixels lie in the texture
            const auto step = [&](double uStep, double vStep, double wStep)
            { return std::hypot((uStep - ownU * wStep) * w, (vStep - ownV * wStep) * w); };
            const double density = std::max(step(u.perX, v.perX, perW.perX), step(u.perY, v.perY, perW.perY));

            TexelColor shown =
                texture.Sample(ownU, ownV, static_cast<float>(batch.isSharp ? density / 2 : density)) * factor;
            const bool isOpaque = shown[3] >= SolidBatch::leastAlpha * 255;
            if (isOpaque && batch.skipsOpaque) continue;

            Pixel& pixel = pixels[place];
            // Soft batches blend over what is there and leave the depth alone, so they don't hide
            // what is drawn later. At alpha 102 the rest is 0.6, and 200 below adds 120. Other
            // batches drop texels that aren't opaque and store the depth of those they keep.
            if (batch.isSoft)
            {
                const float rest = 1 - shown[3] / 255;
                shown += TexelColor{float(pixel[0]), float(pixel[1]), float(pixel[2]), float(pixel[3])} * rest;
            }
            else if (!isOpaque) continue;
            else depths[place] = ownDepth;
            pixel = {ToByte(shown[0]), ToByte(shown[1]), ToByte(shown[2]), ToByte(shown[3])};
        }
    }
}

} // namespace engine
