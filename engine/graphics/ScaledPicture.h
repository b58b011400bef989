#pragma once
#include "engine/graphics/Picture.h"
#include "engine/graphics/Raster.h"
#include <span>
#include <string>
#include <vector>

namespace engine
{

class Drawing;

/// The colours as the painter needs them, so that none of a clear pixel shines through where a picture is scaled.
std::vector<Pixel> MultiplyByAlpha(std::span<const std::uint8_t> pixels);
/// And back.
std::vector<std::uint8_t> DivideByAlpha(std::span<const Pixel> pixels);

/// Each new pixel is the mean of four old ones.
std::vector<Pixel> Halve(const std::vector<Pixel>& pixels, int& width, int& height);

/// A picture as the painter takes it, in the size in which it is shown.
struct ScaledPicture
{
    float scale = 0; ///< 0 for none
    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;
    bool isOpaque = false;

    // Both take some time, on any thread.
    static ScaledPicture Make(const Picture& picture, float scale);
    /// Sharp in any size, and kept for the next time. Clear when that fails, which sets `fault`.
    static ScaledPicture Make(const Drawing& drawing, float scale, std::string& fault);
};

} // namespace engine
