/*
 * Answers questions about the player's screen, mostly by asking the painter, and takes pictures of
 * it. Areas come in with their origin at the lower left, while the painter's pixels run from the
 * top row down, so reading turns the heights over.
 */
#include "engine/graphics/Screen.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include <SDL.h>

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

void Screen::KeepOn()
{
    SDL_DisableScreenSaver();
}

std::vector<Resolution> Screen::GetResolutions()
{
    std::vector<Resolution> resolutions;
    const int screen = painter.GetScreenIndex();
    // SDL lists the largest mode first, so counting down yields the smallest first. Without a
    // screen the count is 0 and the usual sizes below are used.
    for (int index = screen < 0 ? 0 : SDL_GetNumDisplayModes(screen); index-- > 0;)
    {
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(screen, index, &mode) != 0) continue;

        // SDL reports an unspecified refresh rate as 0, which becomes 1 here.
        const Resolution found = {mode.w, mode.h, std::max(mode.refresh_rate, 1)};
        // The same size in other colours is no other resolution.
        const bool isKnown = !resolutions.empty() && resolutions.back() == found;
        if (!isKnown) resolutions.push_back(found);
    }
    if (resolutions.empty()) resolutions = {{1280, 720}, {1600, 900}, {1920, 1080}};
    return resolutions;
}

Resolution Screen::GetResolution()
{
    Resolution resolution = {GetWidth(), GetHeight()};
    SDL_DisplayMode mode;
    const int screen = painter.GetScreenIndex();
    if (screen >= 0 && SDL_GetCurrentDisplayMode(screen, &mode) == 0)
        resolution.refreshNumerator = std::max(mode.refresh_rate, 1);
    return resolution;
}

void Screen::SetResolution(int width, int height, bool isFullScreen)
{
    painter.SetSize(width, height, isFullScreen);
}

bool Screen::IsFullScreen()
{
    return painter.IsFullScreen();
}

Rect Screen::GetSafeArea()
{
    if (safeArea.width > 0 && safeArea.height > 0) return safeArea;
    return {0, 0, static_cast<float>(GetWidth()), static_cast<float>(GetHeight())};
}

Picture Screen::Read(const Rect& area)
{
    // The second edge is clamped from the first on, so the size is never negative, even off the
    // screen. With a height of 100, an area from y 10 to 30 covers the rows 70 to 89.
    const int left = std::clamp(RoundToInt(area.XMin()), 0, GetWidth());
    const int right = std::clamp(RoundToInt(area.XMax()), left, GetWidth());
    const int top = std::clamp(RoundToInt(GetHeight() - area.YMax()), 0, GetHeight());
    const int bottom = std::clamp(RoundToInt(GetHeight() - area.YMin()), top, GetHeight());

    const std::vector<std::uint8_t> screen = painter.ReadPixels();
    Picture picture{right - left, bottom - top, {}};
    picture.pixels.reserve(4ull * picture.width * picture.height);
    for (int y = top; y < bottom; y++)
    {
        const auto row = screen.begin() + 4ll * y * GetWidth();
        picture.pixels.insert(picture.pixels.end(), row + 4ll * left, row + 4ll * right);
    }
    return picture;
}

Texture& Screen::Capture(const Rect& area)
{
    Texture& texture = resources.Create<Texture>();
    texture.SetPicture(Read(area));
    return texture;
}

Picture Screen::CaptureSmall(const Rect& area, int width, int height)
{
    // Both sides must shrink to half or less: 800 by 600 to 400 by 300 is drawn again at the small
    // size, while 500 by 300 is read in full and resized.
    const bool isMuchSmaller = 2 * width <= static_cast<int>(area.width) && 2 * height <= static_cast<int>(area.height);
    if (!isMuchSmaller) return Resize(Read(area), width, height);

    const float top = static_cast<float>(GetHeight()) - area.YMax();
    return painter.DrawAgain({area.x, top, area.width, area.height}, width, height);
}

} // namespace engine
