#include "engine/graphics/ScaledPicture.h"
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
        const auto multiply = [alpha](int part) { return static_cast<std::uint8_t>((part * alpha + 127) / 255); };
        result[i] = {multiply(source[0]), multiply(source[1]), multiply(source[2]), source[3]};
    }
    return result;
}

namespace
{

/// Each new pixel is the mean of four old ones.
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
            const int left = 2 * x, right = std::min(left + 1, oldWidth - 1);
            Pixel& mean = result[static_cast<std::size_t>(y) * width + x];
            for (int i = 0; i < 4; i++)
                mean[i] = static_cast<std::uint8_t>(
                    (above[left][i] + above[right][i] + below[left][i] + below[right][i] + 2) / 4);
        }
    }
    return result;
}

} // namespace

ScaledPicture ScaledPicture::Make(const Picture& picture, const Drawing* drawing, float scale)
{
    ScaledPicture result{scale, picture.width, picture.height, {}};
    float rest = scale;
    if (!drawing || scale == 1)
    {
        result.pixels = MultiplyByAlpha(picture.pixels);
        for (; rest <= 0.5f; rest *= 2)
            result.pixels = Halve(result.pixels, result.width, result.height);
        if (rest == 1) return result;
    }
    result.width = std::max(1, static_cast<int>(picture.width * scale + 0.5f));
    result.height = std::max(1, static_cast<int>(picture.height * scale + 0.5f));
    std::string fault; // which its reader has told
    const std::optional<Picture> drawn =
        drawing ? drawing->Render(result.width, result.height, fault) : Resize(picture, result.width, result.height);
    if (drawn) result.pixels = MultiplyByAlpha(drawn->pixels);
    result.pixels.resize(static_cast<std::size_t>(result.width) * result.height);
    return result;
}

} // namespace engine
