#pragma once
#include "engine/graphics/Picture.h"
#include "engine/graphics/Raster.h"
#include <span>
#include <vector>

namespace engine
{

class Drawing;

/// The colours as the painter needs them, so that none of a clear pixel shines through where a picture is scaled.
std::vector<Pixel> MultiplyByAlpha(std::span<const std::uint8_t> pixels);

/// A picture as the painter takes it, in the size in which it is shown.
struct ScaledPicture
{
    float scale = 0; ///< 0 for none
    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;

    /// A drawing takes the place of the picture in any but its own size, so that it is sharp. Takes some time, on any
    /// thread.
    static ScaledPicture Make(const Picture& picture, const Drawing* drawing, float scale);
};

} // namespace engine
