#pragma once
#include "engine/graphics/Picture.h"
#include "engine/math/Rect.h"
#include <vector>

namespace engine
{

class Texture;

/// A size that the screen can have.
struct Resolution
{
    int width = 0;
    int height = 0;
    int refreshNumerator = 60; ///< pictures per second, as a fraction
    int refreshDenominator = 1;

    bool operator==(const Resolution&) const = default;
    double GetRefreshRate() const { return static_cast<double>(refreshNumerator) / refreshDenominator; }
};

/// The player's screen in pixels from the lower left.
class Screen
{
public:
    static int GetWidth();
    static int GetHeight();

    /// All that the player's screen offers, from the smallest on; without a screen, some usual ones.
    static std::vector<Resolution> GetResolutions();
    /// As it is now; with a window, the window's size.
    static Resolution GetResolution();
    /// Both change after this frame.
    static void SetResolution(int width, int height, bool isFullScreen);
    static bool IsFullScreen();

    /// The device doesn't switch it off while the game runs.
    static void KeepOn();

    /// What no notch or rounded corner covers; all of it unless the device says otherwise.
    static Rect GetSafeArea();
    static void SetSafeArea(const Rect& area) { safeArea = area; } ///< empty for all of the screen

    /// What has been drawn there so far, as a new texture that lasts until it is destroyed. At the end of the frame it
    /// is the finished picture.
    static Texture& Capture(const Rect& area);
    /// The same as a picture of another size, which is cheap when that is much smaller.
    static Picture CaptureSmall(const Rect& area, int width, int height);

private:
    inline static Rect safeArea;

    static Picture Read(const Rect& area);
};

} // namespace engine
