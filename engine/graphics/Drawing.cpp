/*
 * Keeps an SVG drawing as a path and a size, and paints it at whatever size is asked for. `Load`
 * first looks for the size at the beginning of the file and goes to librsvg only when width and
 * height aren't both found there. A loaded drawing may therefore never have been parsed, and
 * `Render`, which opens the file anew each time, can still fail.
 */
#include "engine/graphics/Drawing.h"
#include "engine/core/Text.h"
#include "engine/graphics/DrawPicture.h"
#include "engine/graphics/Picture.h"
#include <fstream>
#include <librsvg/rsvg.h>

namespace engine
{
namespace
{

/// An attribute of the first element, as a number of pixels; none when it is missing or not said so plainly.
std::optional<double> FindPixels(std::string_view element, std::string_view attribute)
{
    // The blank in front keeps "width" from matching inside `stroke-width="2"`. Single quotes or
    // blanks around the equals sign aren't recognized, which merely leads to the slower way.
    const std::string start = " " + std::string(attribute) + "=\"";
    const std::size_t found = element.find(start);
    if (found == element.npos) return std::nullopt;

    const std::string_view value = element.substr(found + start.size());
    return ParseDouble(value.substr(0, value.find('"')));
}

/// What most files say at their beginning. To read all of a file takes much longer.
bool ReadStatedSize(const std::filesystem::path& file, double& width, double& height)
{
    std::string start(4096, '\0');
    std::ifstream stream(file, std::ios::binary);
    stream.read(start.data(), static_cast<std::streamsize>(start.size()));
    // A shorter file ends the read early, and one that can't be opened yields nothing; the size is
    // then not found, and `Open` gets to report the error.
    start.resize(static_cast<std::size_t>(stream.gcount()));

    const std::size_t begin = start.find("<svg"), end = start.find('>', begin);
    if (begin == start.npos || end == start.npos) return false;

    const std::string_view element = std::string_view(start).substr(begin, end - begin);
    const std::optional<double> statedWidth = FindPixels(element, "width"),
                                statedHeight = FindPixels(element, "height");
    width = statedWidth.value_or(0);
    height = statedHeight.value_or(0);
    return statedWidth && statedHeight;
}

/// The size that the file states, or that of its view box.
bool FindSize(RsvgHandle* handle, double& width, double& height)
{
    // This fails for sizes that depend on the surroundings, such as percentages; the view box then
    // gives the size.
    if (rsvg_handle_get_intrinsic_size_in_pixels(handle, &width, &height)) return true;

    gboolean hasViewBox = false;
    RsvgRectangle viewBox{};
    rsvg_handle_get_intrinsic_dimensions(handle, nullptr, nullptr, nullptr, nullptr, &hasViewBox, &viewBox);
    width = viewBox.width;
    height = viewBox.height;
    return hasViewBox;
}

} // namespace

std::shared_ptr<const Drawing> Drawing::Load(const std::filesystem::path& file, std::string& error)
{
    auto drawing = std::make_shared<Drawing>();
    drawing->file = file;
    double width = 0, height = 0;
    if (!ReadStatedSize(file, width, height))
    {
        const std::shared_ptr<RsvgHandle> handle = drawing->Open(error);
        if (!handle) return nullptr;
        if (!FindSize(handle.get(), width, height))
        {
            error = "it has neither a size nor a view box";
            return nullptr;
        }
    }
    // Rounded up so that no part of a pixel is cut off: 10.2 becomes 11.
    width = std::ceil(width);
    height = std::ceil(height);
    // Written with a negation so that NaN is refused too. It must come before the casts below, as
    // casting a double beyond the range of int is undefined.
    if (!(width <= Picture::maxSide && height <= Picture::maxSide) || !Picture::IsSizeAllowed(width, height))
    {
        error = "its size can't be drawn";
        return nullptr;
    }
    drawing->width = static_cast<int>(width);
    drawing->height = static_cast<int>(height);
    return drawing;
}

/// Not kept, as it takes more memory than most pictures.
std::shared_ptr<RsvgHandle> Drawing::Open(std::string& error) const
{
    GFile* source = g_file_new_for_path(file.c_str());
    GError* failure = nullptr;
    RsvgHandle* opened = rsvg_handle_new_from_gfile_sync(source, RSVG_HANDLE_FLAGS_NONE, nullptr, &failure);
    g_object_unref(source);
    if (!opened)
    {
        // The message belongs to the GError, so it is copied before that is freed.
        error = failure->message;
        g_error_free(failure);
        return nullptr;
    }
    // SVG lengths in real units need a resolution; at 96, one inch is 96 pixels, as in CSS.
    rsvg_handle_set_dpi(opened, 96);
    // The deleter gives back the GObject reference once the last holder is gone.
    return {opened, g_object_unref};
}

std::optional<std::vector<Pixel>> Drawing::Render(int pixelWidth, int pixelHeight, std::string& error) const
{
    const std::shared_ptr<RsvgHandle> handle = Open(error);
    if (!handle) return std::nullopt;

    const auto draw = [&](cairo_t* canvas)
    {
        // librsvg scales the document to this rectangle, so the drawing is painted sharply at the
        // requested size instead of being enlarged from pixels.
        const RsvgRectangle place = {0, 0, static_cast<double>(pixelWidth), static_cast<double>(pixelHeight)};
        rsvg_handle_render_document(handle.get(), canvas, &place, nullptr);
    };
    return DrawPixels(pixelWidth, pixelHeight, draw);
}

} // namespace engine
