#include "engine/graphics/DrawPicture.h"
#include <algorithm>
#include <cairo.h>
#include <cstring>

namespace engine
{

Picture DrawPicture(int width, int height, const std::function<void(_cairo*)>& draw)
{
    Picture picture{width, height, std::vector<std::uint8_t>(4ull * width * height)};
    cairo_surface_t* surface =
        cairo_image_surface_create_for_data(picture.pixels.data(), CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* canvas = cairo_create(surface);
    draw(canvas);
    cairo_destroy(canvas);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);

    // From whole numbers of alpha, red, green and blue, multiplied by alpha
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4)
    {
        std::uint8_t* pixel = &picture.pixels[i];
        std::uint32_t packed;
        std::memcpy(&packed, pixel, sizeof(packed));
        if (packed == 0) continue;

        const std::uint32_t alpha = packed >> 24;
        const auto divide = [alpha](std::uint32_t part)
        { return static_cast<std::uint8_t>(std::min(((part & 255) * 255 + alpha / 2) / alpha, 255u)); };
        pixel[0] = divide(packed >> 16);
        pixel[1] = divide(packed >> 8);
        pixel[2] = divide(packed);
        pixel[3] = static_cast<std::uint8_t>(alpha);
    }
    return picture;
}

} // namespace engine
