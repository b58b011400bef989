#pragma once
#include "engine/graphics/Picture.h"
#include <filesystem>
#include <memory>
#include <mutex>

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

    /// On any thread. None sets `error`.
    std::optional<Picture> Render(int pixelWidth, int pixelHeight, std::string& error) const;

private:
    std::filesystem::path file;
    int width = 0;
    int height = 0;
    mutable std::mutex mutex;
    mutable std::shared_ptr<_RsvgHandle> handle;

    bool Open(std::string& error) const;
};

} // namespace engine
