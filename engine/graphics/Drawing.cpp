#include "engine/graphics/Drawing.h"
#include "engine/graphics/Canvas.h"
#include <librsvg/rsvg.h>

namespace engine
{
namespace
{

/// The size that the file states, or that of its view box.
bool FindSize(RsvgHandle* handle, double& width, double& height)
{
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
    GFile* source = g_file_new_for_path(file.c_str());
    GError* failure = nullptr;
    RsvgHandle* handle = rsvg_handle_new_from_gfile_sync(source, RSVG_HANDLE_FLAGS_NONE, nullptr, &failure);
    g_object_unref(source);
    if (!handle)
    {
        error = failure->message;
        g_error_free(failure);
        return nullptr;
    }

    auto drawing = std::make_shared<Drawing>();
    drawing->handle.reset(handle, g_object_unref);
    rsvg_handle_set_dpi(handle, 96);
    double width = 0, height = 0;
    if (!FindSize(handle, width, height))
    {
        error = "it has neither a size nor a view box";
        return nullptr;
    }
    width = std::ceil(width);
    height = std::ceil(height);
    if (!(width <= Picture::maxSide && height <= Picture::maxSide) || !Picture::IsSizeAllowed(width, height))
    {
        error = "its size can't be drawn";
        return nullptr;
    }
    drawing->width = static_cast<int>(width);
    drawing->height = static_cast<int>(height);
    return drawing;
}

Picture Drawing::Render(int pixelWidth, int pixelHeight) const
{
    const auto draw = [&](cairo_t* canvas)
    {
        const RsvgRectangle place = {0, 0, static_cast<double>(pixelWidth), static_cast<double>(pixelHeight)};
        rsvg_handle_render_document(handle.get(), canvas, &place, nullptr);
    };
    return DrawPicture(pixelWidth, pixelHeight, draw);
}

} // namespace engine
