#pragma once
#include "engine/graphics/Raster.h"
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

struct _RsvgHandle;

namespace engine
{

/// A picture made of shapes, from an SVG file. It is sharp at any size.
class Drawing
{
public:
    /// None sets `error`. Mostly only the size is read yet. What the file refers to is only read from its own folder
    /// and below.
    static std::shared_ptr<const Drawing> Load(const std::filesystem::path& file, std::string& error);

    const std::filesystem::path& GetFile() const { return file; }
    int GetWidth() const { return width; }
    int GetHeight() const { return height; }

    /// Its pixels, multiplied by alpha. On any thread. None sets `error`.
    std::optional<std::vector<Pixel>> Render(int pixelWidth, int pixelHeight, std::string& error) const;

private:
    std::filesystem::path file;
    int width = 0;
    int height = 0;

    std::shared_ptr<_RsvgHandle> Open(std::string& error) const;
};

} // namespace engine
