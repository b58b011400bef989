#pragma once
#include "engine/math/Rect.h"

namespace Vel
{

/// The player's screen, in pixels.
class VelScreen
{
public:
    static int width();
    static int height();
    static float AspectRatio(); ///< width by height
    static int LongestDimension();
    /// What no notch covers, or all of it when the settings ignore that.
    static engine::Rect safeArea();
};

} // namespace Vel
