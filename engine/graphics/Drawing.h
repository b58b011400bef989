#pragma once
#include "engine/graphics/Picture.h"
#include <filesystem>
#include <memory>

struct _RsvgHandle;

namespace engine
{

/// A picture made of shapes, from an SVG file. It is sharp at any size.
class Drawing
{
public:
    /// None sets `error`. What the file refers to is only read from its own folder and below.
    static std::shared_ptr<const Drawing> Load(const std::filesystem::path& file, std::string& error);

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }

    Picture Render(int pixelWidth, int pixelHeight) const;

private:
    std::shared_ptr<_RsvgHandle> handle;
    int width = 0;
    int height = 0;
};

} // namespace engine
