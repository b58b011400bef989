#include "engine/graphics/DrawPicture.h"
#include "engine/graphics/ScaledPicture.h"
#include <cairo.h>
#include <cstring>

namespace engine
{

std::vector<Pixel> DrawPixels(int width, int height, const std::function<void(_cairo*)>& draw)
{
    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                                   CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* canvas = cairo_create(surface);
    draw(canvas);
    cairo_destroy(canvas);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);

    // From whole numbers of alpha, red, green and blue
    for (Pixel& pixel : pixels)
    {
        std::uint32_t packed;
        std::memcpy(&packed, &pixel, sizeof(packed));
        const auto part = [packed](int bits) { return static_cast<std::uint8_t>(packed >> bits); };
        pixel = {part(16), part(8), part(0), part(24)};
    }
    return pixels;
}

Picture DrawPicture(int width, int height, const std::function<void(_cairo*)>& draw)
{
    return {width, height, DivideByAlpha(DrawPixels(width, height, draw))};
}

} // namespace engine
