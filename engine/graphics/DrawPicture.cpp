/*
 * Lets a callback paint with cairo straight into a pixel buffer and then reorders the channels;
 * for a picture the colours are also divided by alpha.
 */
#include "engine/graphics/DrawPicture.h"
#include "engine/graphics/ScaledPicture.h"
#include <cairo.h>
#include <utility>

namespace engine
{

std::vector<Pixel> DrawPixels(int width, int height, const std::function<void(_cairo*)>& draw)
{
    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    // The surface borrows the vector's memory, so the vector mustn't be resized or freed before
    // the surface is destroyed.
    cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                                   CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* canvas = cairo_create(surface);
    draw(canvas);
    cairo_destroy(canvas);
    cairo_surface_finish(surface);
    cairo_surface_destroy(surface);

    // From blue, green, red and alpha
    for (Pixel& pixel : pixels)
        std::swap(pixel[0], pixel[2]);
    return pixels;
}

Picture DrawPicture(int width, int height, const std::function<void(_cairo*)>& draw)
{
    return {width, height, DivideByAlpha(DrawPixels(width, height, draw))};
}

} // namespace engine
