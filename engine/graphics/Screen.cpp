#include "engine/graphics/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"

namespace engine
{

int Screen::GetWidth()
{
    return painter.GetWidth();
}

int Screen::GetHeight()
{
    return painter.GetHeight();
}

Rect Screen::GetSafeArea()
{
    if (safeArea.width > 0 && safeArea.height > 0) return safeArea;
    return {0, 0, static_cast<float>(GetWidth()), static_cast<float>(GetHeight())};
}

Texture& Screen::Capture(const Rect& area)
{
    const int left = std::clamp(RoundToInt(area.XMin()), 0, GetWidth());
    const int right = std::clamp(RoundToInt(area.XMax()), left, GetWidth());
    const int top = std::clamp(RoundToInt(GetHeight() - area.YMax()), 0, GetHeight());
    const int bottom = std::clamp(RoundToInt(GetHeight() - area.YMin()), top, GetHeight());

    const std::vector<std::uint8_t> screen = painter.ReadPixels();
    std::vector<std::uint8_t> pixels;
    pixels.reserve(4ull * (right - left) * (bottom - top));
    for (int y = top; y < bottom; y++)
    {
        const auto row = screen.begin() + 4ll * y * GetWidth();
        pixels.insert(pixels.end(), row + 4ll * left, row + 4ll * right);
    }
    Texture& texture = resources.Create<Texture>();
    texture.SetPixels(right - left, bottom - top, std::move(pixels));
    return texture;
}

} // namespace engine
