/*
 * Prepares pictures for the painter, with colours multiplied by alpha and in the size in which
 * they are shown. A picture of pixels is halved step by step where that reaches its scale exactly,
 * and otherwise resized from the original. A drawing is rendered at the target size unless
 * drawnPictures already has it.
 */
#include "engine/graphics/ScaledPicture.h"
#include "engine/graphics/DrawnPictures.h"
#include "engine/graphics/Drawing.h"

namespace engine
{

std::vector<Pixel> MultiplyByAlpha(std::span<const std::uint8_t> pixels)
{
    std::vector<Pixel> result(pixels.size() / 4);
    for (std::size_t i = 0; i < result.size(); i++)
    {
        const std::uint8_t* source = &pixels[i * 4];
        const int alpha = source[3];
        // Adding 127 rounds the division to the nearest: 200 at alpha 128 gives (25600 + 127) /
        // 255 = 100.
        const auto multiply = [alpha](int part) { return static_cast<std::uint8_t>((part * alpha + 127) / 255); };
        result[i] = {multiply(source[0]), multiply(source[1]), multiply(source[2]), source[3]};
    }
    return result;
}

std::vector<std::uint8_t> DivideByAlpha(std::span<const Pixel> pixels)
{
    std::vector<std::uint8_t> result(pixels.size() * 4);
    for (std::size_t i = 0; i < pixels.size(); i++)
    {
        const int alpha = pixels[i][3];
        if (alpha == 0) continue;

        std::uint8_t* target = &result[i * 4];
        // Half of alpha is added for rounding, yet the way there and back is not exact: 100 at
        // alpha 128 gives 25564 / 128 = 199, not the 200 it came from. A part above alpha would
        // pass 255 and is cut off.
        for (int part = 0; part < 3; part++)
            target[part] = static_cast<std::uint8_t>(std::min((pixels[i][part] * 255 + alpha / 2) / alpha, 255));
        target[3] = pixels[i][3];
    }
    return result;
}

std::vector<Pixel> Halve(const std::vector<Pixel>& pixels, int& width, int& height)
{
    const int oldWidth = width, oldHeight = height;
    width = (width + 1) / 2;
    height = (height + 1) / 2;
    std::vector<Pixel> result(static_cast<std::size_t>(width) * height);
    for (int y = 0; y < height; y++)
    {
        const Pixel* above = &pixels[2ull * y * oldWidth];
        const Pixel* below = 2 * y + 1 < oldHeight ? above + oldWidth : above;
        for (int x = 0; x < width; x++)
        {
            // With an odd width the last column has no right neighbour and counts twice: 5 pixels
            // become 3, the last of them from column 4 alone. The last row is treated alike.
            const int left = 2 * x, right = std::min(left + 1, oldWidth - 1);
            Pixel& mean = result[static_cast<std::size_t>(y) * width + x];
            for (int i = 0; i < 4; i++)
                mean[i] = static_cast<std::uint8_t>(
                    (above[left][i] + above[right][i] + below[left][i] + below[right][i] + 2) / 4);
        }
    }
    return result;
}

namespace
{

int ScaledSide(int side, float scale)
{
    return std::max(1, static_cast<int>(static_cast<float>(side) * scale + 0.5f));
}

bool IsOpaque(const std::vector<Pixel>& pixels)
{
    std::uint8_t common = 255;
    for (const Pixel& pixel : pixels) // without an end in between it is much faster
        common &= pixel[3];
    return common == 255;
}

} // namespace

ScaledPicture ScaledPicture::Make(const Picture& picture, float scale)
{
    ScaledPicture result{scale, picture.width, picture.height, MultiplyByAlpha(picture.pixels), false};
    result.isOpaque = IsOpaque(result.pixels);
    float rest = scale;
    // A scale of 0.25 is halved twice and arrives at exactly 1; 0.3 stops at 0.6, and the halved
    // pixels give way to a resize. The scale must be above 0, or the loop never ends.
    for (; rest <= 0.5f; rest *= 2)
        result.pixels = Halve(result.pixels, result.width, result.height);
    if (rest == 1) return result;

    result.width = ScaledSide(picture.width, scale);
    result.height = ScaledSide(picture.height, scale);
    result.pixels = MultiplyByAlpha(Resize(picture, result.width, result.height).pixels);
    return result;
}

ScaledPicture ScaledPicture::Make(const Drawing& drawing, float scale, std::string& fault)
{
    const int width = ScaledSide(drawing.GetWidth(), scale), height = ScaledSide(drawing.GetHeight(), scale);
    std::optional<std::vector<Pixel>> pixels = drawnPictures.Find(drawing, width, height);
    if (!pixels)
    {
        pixels = drawing.Render(width, height, fault);
        // Only success is kept, so a failed drawing is tried again the next time; meanwhile it
        // yields clear pixels of the right size.
        if (pixels) drawnPictures.Keep(drawing, width, height, *pixels);
        else pixels.emplace(static_cast<std::size_t>(width) * height);
    }
    const bool isOpaque = IsOpaque(*pixels);
    return {scale, width, height, std::move(*pixels), isOpaque};
}

} // namespace engine
