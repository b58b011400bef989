#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// Four bytes a pixel (red, green, blue, alpha; not multiplied by alpha), rows from the top.
struct Picture
{
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;

    /// Larger ones are not read: they would not fit the memory of a phone.
    static constexpr int maxSide = 16384;
    static constexpr std::size_t maxPixels = 64'000'000;
    static bool IsSizeAllowed(std::size_t width, std::size_t height)
    {
        return width > 0 && height > 0 && width <= maxSide && height <= maxSide && width * height <= maxPixels;
    }
};

/// Reads PNG or JPEG. None sets `error`.
std::optional<Picture> DecodePicture(std::string_view data, std::string& error);
/// Without the pixels; the beginning of the file is mostly enough.
std::optional<Picture> DecodePictureSize(std::string_view data, std::string& error);

std::string EncodePng(const Picture& picture);
/// Without alpha; the quality runs from 1 to 100.
std::string EncodeJpeg(const Picture& picture, int quality = 90);

// Between the colours of a screen and those that are as bright as their numbers; alpha stays.
void ToLinear(Picture& picture);
void FromLinear(Picture& picture);

/// Shrinking takes the mean of the pixels that fall together, so that thin lines stay.
Picture Resize(const Picture& picture, int width, int height);

} // namespace engine
