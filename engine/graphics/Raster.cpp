/*
 * Draws textured, coloured triangles into an array of pixels on the CPU, and keeps the textures
 * for it. RasterTexture stores its pixels with a border of one, repeated from the edge, so that
 * blending neighbours needs no test there, and makes halved copies when they are asked for.
 * DrawTriangle turns the corner values into planes, finds the span of each row, and lets
 * TextureWalk fetch the texels in 16-bit lanes, two pixels at a time. Blend lays them over what is
 * there and expects colours already multiplied by alpha.
 */
#include "engine/graphics/Raster.h"
#include "engine/graphics/ScaledPicture.h"
#include <cstring>

namespace engine
{
namespace
{

// Two pixels side by side, calculated with at once.
using Bytes = std::uint8_t __attribute__((vector_size(8)));
using Lanes = std::uint16_t __attribute__((vector_size(16)));

/// For each 256th of the way to the next pixel: how much of the left and of the right neighbour.
constexpr std::array<Lanes, 256> neighbourWeights = []
{
    std::array<Lanes, 256> weights{};
    for (std::uint16_t right = 0; right < 256; right++)
    {
        // The two add up to 256, so a byte times its weight, at most 255 * 256 = 65280, fits a
        // lane.
        const std::uint16_t left = 256 - right;
        weights[right] = Lanes{left, left, left, left, right, right, right, right};
    }
    return weights;
}();

Lanes Spread(std::uint64_t packed)
{
    using Packed = std::uint64_t __attribute__((vector_size(16)));
    using Bytes = std::uint8_t __attribute__((vector_size(16)));
    // Numbers from 16 pick from the vector of zeros, so each byte becomes the low half of a lane
    // on a little-endian machine.
    constexpr Bytes order = {0, 16, 1, 17, 2, 18, 3, 19, 4, 20, 5, 21, 6, 22, 7, 23};
    return reinterpret_cast<Lanes>(__builtin_shuffle(reinterpret_cast<Bytes>(Packed{packed, 0}), Bytes{}, order));
}

std::uint64_t Pack(Lanes lanes)
{
    using Bytes = std::uint8_t __attribute__((vector_size(8)));
    return reinterpret_cast<std::uint64_t>(__builtin_convertvector(lanes, Bytes));
}

Lanes LoadTwo(const Pixel* pixels)
{
    std::uint64_t packed;
    std::memcpy(&packed, pixels, sizeof(packed));
    return Spread(packed);
}

/// What to multiply with before dividing by 256, so that 255 leaves everything as it is.
Lanes FactorOf(const Pixel& color)
{
    const std::array<Pixel, 2> twice = {color, color};
    const Lanes lanes = LoadTwo(twice.data());
    // Makes 256 of 255 and leaves 0 to 127 as they are.
    return lanes + (lanes >> 7);
}

/// Lays the two new pixels over the old ones.
std::uint64_t Blend(const Pixel* below, Lanes source)
{
    const Lanes alpha = __builtin_shuffle(source, Lanes{3, 3, 3, 3, 7, 7, 7, 7});
    // Alpha 255 leaves nothing of the old pixel, and alpha 0 leaves 256 parts, thus all of it.
    const Lanes sum = source + ((LoadTwo(below) * (256 - alpha - (alpha >> 7)) + 128) >> 8);
    // A sum of 300 has 1 in its high byte; negated, that sets all bits, and Pack keeps the low
    // byte, 255.
    return Pack(sum | -(sum >> 8)); // 255 for what is above
}

/// A value that grows evenly over the plane.
struct Gradient
{
    double atOrigin;
    double perX;
    double perY;

    double At(double x, double y) const { return atOrigin + perX * x + perY * y; }
};

Pixel ColorAt(const std::array<Gradient, 4>& parts, double x, double y)
{
    Pixel color;
    // Colours are taken between two pixels, which may lie outside the triangle, where the plane
    // can leave the range of a byte.
    for (int i = 0; i < 4; i++)
        color[i] = static_cast<std::uint8_t>(std::clamp(parts[i].At(x, y) + 0.5, 0.0, 255.0));
    return color;
}

/// Where the edge crosses the middle of a row. Both triangles that share an edge get the same answer.
double CrossingOf(const RasterVertex* from, const RasterVertex* to, double y)
{
    const Vector2 start = from->position, end = to->position;
    // DrawTriangle passes a `y` that is at least that of `from` and less than that of `to`, so the
    // divisor isn't zero.
    return start.x + (y - start.y) * (static_cast<double>(end.x) - start.x) / (static_cast<double>(end.y) - start.y);
}

/// The first pixel whose middle lies at or behind the edge.
int FirstPixel(double edge, int lowest, int highest)
{
    // An edge at 2.5 gives 2, one at 2.6 gives 3. As spans end before this pixel, one on a shared
    // edge is drawn by one triangle, not both. The clamp comes before the cast, so far-off edges
    // fit an int.
    return static_cast<int>(std::ceil(std::clamp<double>(edge - 0.5, lowest, highest)));
}

// Texture places are held with 16 bits of fraction, of which the upper 8 choose the weights.
constexpr double fixedOne = 65536;

std::int64_t ToFixed(double value)
{
    return static_cast<std::int64_t>(std::clamp(value, -1e8, 1e8) * fixedOne);
}

/// Walks through a texture along one row of the screen.
class TextureWalk
{
public:
    TextureWalk(const Pixel* pixels, int width, int height, const Gradient& u, const Gradient& v)
        : pixels(pixels),
          stride(width + 2),
          lastColumn(ToFixed(width)),
          lastRow(ToFixed(height)),
          u(u),
          v(v),
          columnStep(ToFixed(u.perX)),
          rowStep(ToFixed(v.perX))
    {
    }

    void Start(double x, double y)
    {
        // Begins anew from the planes in each row, so what the steps lose by rounding doesn't add
        // up from row to row.
        column = ToFixed(u.At(x, y)) + 128; // rounds to a 256th
        row = ToFixed(v.At(x, y)) + 128;
        FindRow();
    }

    /// The two nearest pixels of this row, each by its share, and one step on.
    Lanes Next()
    {
        if (rowStep != 0) FindRow();
        // Up to `width` is allowed because the border has a further pixel to its right. Column
        // 2.25 takes pixels 2 and 3 of the stored row, with weights 192 and 64.
        const std::int64_t place = std::clamp<std::int64_t>(column, 0, lastColumn);
        const Pixel* texel = upper + (place >> 16);
        const Lanes pair = (LoadTwo(texel) * aboveShare + LoadTwo(texel + stride) * belowShare + 128) >> 8;
        column += columnStep;
        row += rowStep;
        // Still 256 times too large and in two halves; DrawTriangle adds these and divides.
        return pair * neighbourWeights[(place >> 8) & 255];
    }

private:
    const Pixel* pixels;
    std::int64_t stride;
    std::int64_t lastColumn, lastRow;
    Gradient u, v;
    std::int64_t columnStep, rowStep;
    std::int64_t column = 0, row = 0;
    const Pixel* upper = nullptr;
    Lanes aboveShare, belowShare;

    void FindRow()
    {
        const std::int64_t place = std::clamp<std::int64_t>(row, 0, lastRow);
        upper = pixels + (place >> 16) * stride;
        belowShare = Lanes{} + static_cast<std::uint16_t>((place >> 8) & 255);
        aboveShare = 256 - belowShare;
    }
};

} // namespace

RasterTexture::RasterTexture(int width, int height, std::span<const Pixel> source)
    : width(width), height(height), pixels(static_cast<std::size_t>(width + 2) * (height + 2))
{
    Change(0, 0, width, height, source);
}

void RasterTexture::Change(int x, int y, int changedWidth, int changedHeight, std::span<const Pixel> source)
{
    for (int row = 0; row < changedHeight; row++)
    {
        std::copy_n(&source[static_cast<std::size_t>(row) * changedWidth], changedWidth, Row(y + row) + x);
    }
    // The sides come first, as the rows above and below are copied with their corners.
    for (int row = y; row < y + changedHeight; row++)
    {
        Row(row)[-1] = Row(row)[0];
        Row(row)[width] = Row(row)[width - 1];
    }
    if (y == 0) std::copy_n(Row(0) - 1, width + 2, Row(-1) - 1);
    if (y + changedHeight == height) std::copy_n(Row(height - 1) - 1, width + 2, Row(height) - 1);
    // The halved copies no longer match; GetSmaller makes them again. References it gave out end
    // here.
    smaller = nullptr;
}

const RasterTexture& RasterTexture::GetSmaller() const
{
    if (smaller) return *smaller;

    std::vector<Pixel> own;
    for (int y = 0; y < height; y++)
    {
        const Pixel* row = &pixels[static_cast<std::size_t>(y + 1) * (width + 2) + 1];
        own.insert(own.end(), row, row + width);
    }
    int newWidth = width, newHeight = height;
    const std::vector<Pixel> halved = Halve(own, newWidth, newHeight);
    smaller = std::make_unique<RasterTexture>(newWidth, newHeight, halved);
    return *smaller;
}

TexelColor RasterTexture::Sample(float x, float y, float density) const
{
    // Negated, so that a density that is not a number ends here too; at a single pixel there is
    // nothing left to halve.
    if (!(density > 1) || (width == 1 && height == 1)) return SampleSmoothly(x, y);

    const RasterTexture& half = GetSmaller();
    const float halfX = x * static_cast<float>(half.width) / static_cast<float>(width);
    const float halfY = y * static_cast<float>(half.height) / static_cast<float>(height);
    if (density >= 2) return half.Sample(halfX, halfY, density / 2);

    // Blends two sizes so that the change between them is gradual. Density 3 goes to the half size
    // as 1.5, where the share is 0.585, so the quarter size counts for a bit more than the half.
    const float share = std::log2(density);
    return SampleSmoothly(x, y) * (1 - share) + half.SampleSmoothly(halfX, halfY) * share;
}

TexelColor RasterTexture::SampleSmoothly(float x, float y) const
{
    // The middle of a pixel is at its half; together with the doubled first pixel that makes a half to add.
    x = std::clamp(x, 0.0f, static_cast<float>(width)) + 0.5f;
    y = std::clamp(y, 0.0f, static_cast<float>(height)) + 0.5f;
    const int column = static_cast<int>(x), row = static_cast<int>(y);
    const float right = x - static_cast<float>(column), below = y - static_cast<float>(row);
    // Clamped places plus a half end at most in column `width`, and the border still has a pixel
    // behind it; the same holds for rows.
    const Pixel* pixel = &pixels[static_cast<std::size_t>(row) * (width + 2) + column];
    const auto colorOf = [](const Pixel& texel) {
        return TexelColor{float(texel[0]), float(texel[1]), float(texel[2]), float(texel[3])};
    };
    const auto rowAt = [&](const Pixel* left) { return colorOf(left[0]) * (1 - right) + colorOf(left[1]) * right; };
    return rowAt(pixel) * (1 - below) + rowAt(pixel + width + 2) * below;
}

void Raster::DrawTriangles(const RasterTexture& texture, std::span<const RasterVertex> vertices,
                           std::span<const int> indices, const PixelArea& clip)
{
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3)
    {
        DrawTriangle(texture, vertices[indices[i]], vertices[indices[i + 1]], vertices[indices[i + 2]], clip);
    }
}

void Raster::DrawTriangle(const RasterTexture& texture, const RasterVertex& a, const RasterVertex& b,
                          const RasterVertex& c, const PixelArea& clip)
{
    const Vector2 toB = b.position - a.position, toC = c.position - a.position;
    const double area = static_cast<double>(toB.x) * toC.y - static_cast<double>(toB.y) * toC.x;
    // Both windings are drawn: the signed area cancels out in the planes, and the corners are
    // sorted later. Corners in one line enclose nothing and would divide by zero.
    if (area == 0 || !std::isfinite(area)) return;

    const auto gradientOf = [&](double atA, double atB, double atC)
    {
        const double perX = ((atB - atA) * toC.y - (atC - atA) * toB.y) / area;
        const double perY = ((atC - atA) * toB.x - (atB - atA) * toC.x) / area;
        return Gradient{atA - perX * a.position.x - perY * a.position.y, perX, perY};
    };
    // The middle of a pixel is at its half; together with the doubled first pixel that makes a half to add.
    const Gradient u = gradientOf(a.texturePosition.x * texture.width + 0.5, b.texturePosition.x * texture.width + 0.5,
                                  c.texturePosition.x * texture.width + 0.5);
    const Gradient v =
        gradientOf(a.texturePosition.y * texture.height + 0.5, b.texturePosition.y * texture.height + 0.5,
                   c.texturePosition.y * texture.height + 0.5);
    TextureWalk walk(texture.pixels.data(), texture.width, texture.height, u, v);

    // With one colour the factor is found once instead of for each pair.
    const bool isPlain = a.color == b.color && a.color == c.color;
    Lanes factor = FactorOf(a.color);
    std::array<Gradient, 4> colors;
    for (int i = 0; i < 4; i++)
        colors[i] = gradientOf(a.color[i], b.color[i], c.color[i]);

    std::array<const RasterVertex*, 3> byHeight = {&a, &b, &c};
    // Edges then run from the smaller y to the larger, whichever triangle they belong to, which
    // gives CrossingOf the same input for a shared edge.
    std::ranges::sort(byHeight,
                      [](const RasterVertex* one, const RasterVertex* other)
                      {
                          const Vector2 first = one->position, second = other->position;
                          return first.y != second.y ? first.y < second.y : first.x < second.x;
                      });
    const auto [top, middle, bottom] = byHeight;

    const int lastRow = FirstPixel(bottom->position.y, clip.top, clip.bottom);
    for (int y = FirstPixel(top->position.y, clip.top, clip.bottom); y < lastRow; y++)
    {
        const double rowY = y + 0.5;
        const double longEdge = CrossingOf(top, bottom, rowY);
        const double shortEdge =
            rowY < middle->position.y ? CrossingOf(top, middle, rowY) : CrossingOf(middle, bottom, rowY);
        const int first = FirstPixel(std::min(longEdge, shortEdge), clip.left, clip.right);
        const int last = FirstPixel(std::max(longEdge, shortEdge), clip.left, clip.right);
        if (first >= last) continue;

        walk.Start(first + 0.5, rowY);
        // The clip is all that bounds `y` and `x`, so it must lie inside the raster.
        Pixel* target = &pixels[static_cast<std::size_t>(y) * width];
        for (int x = first; x < last; x += 2)
        {
            const Lanes one = walk.Next(), two = walk.Next();
            // Adds the left and the right neighbours' parts of both pixels; the shares amount to
            // 256, which the shift takes out.
            const Lanes texels = (__builtin_shuffle(one, two, Lanes{0, 1, 2, 3, 8, 9, 10, 11}) +
                                  __builtin_shuffle(one, two, Lanes{4, 5, 6, 7, 12, 13, 14, 15}) + 128) >>
                                 8;
            // x + 1 is halfway between the middles of the two pixels, so both get the colour found
            // there.
            if (!isPlain) factor = FactorOf(ColorAt(colors, x + 1, rowY));
            const std::uint64_t blended = Blend(target + x, (texels * factor + 128) >> 8);
            // In an odd span the last pass writes one pixel and leaves its neighbour alone.
            if (x + 1 < last) std::memcpy(target + x, &blended, sizeof(blended));
            else std::memcpy(target + x, &blended, sizeof(Pixel));
        }
    }
}

} // namespace engine
