#pragma once
#include "engine/math/Rect.h"

namespace engine
{

class Texture;

/// The player's screen in pixels from the lower left.
class Screen
{
public:
    static int GetWidth();
    static int GetHeight();

    /// What no notch or rounded corner covers; all of it unless the device says otherwise.
    static Rect GetSafeArea();
    static void SetSafeArea(const Rect& area) { safeArea = area; } ///< empty for all of the screen

    /// What has been drawn there so far, as a new texture that lasts until it is destroyed. At the end of the frame it
    /// is the finished picture.
    static Texture& Capture(const Rect& area);

private:
    inline static Rect safeArea;
};

} // namespace engine
