#pragma once
#include "engine/graphics/Raster.h"
#include <filesystem>
#include <optional>
#include <span>

namespace engine
{

class Drawing;

/// Keeps what drawings look like in a folder of the player, since to draw them takes much longer than to read that.
/// Called on any thread.
class DrawnPictures
{
public:
    /// All that it holds together, in bytes; what has not been needed for the longest time goes first.
    std::uintmax_t limit = 100'000'000;

    /// Without a folder nothing is kept.
    void Open(const std::filesystem::path& newFolder);
    void Close() { folder.clear(); }

    /// None when it has to be drawn: it is new, the drawing has changed since, or the file is damaged.
    std::optional<std::vector<Pixel>> Find(const Drawing& drawing, int width, int height) const;
    void Keep(const Drawing& drawing, int width, int height, std::span<const Pixel> pixels);

private:
    std::filesystem::path folder;
    std::uintmax_t size = 0; ///< of all files

    void MakeRoom();
};

extern DrawnPictures drawnPictures;

} // namespace engine
