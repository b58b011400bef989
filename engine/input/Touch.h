#pragma once
#include "engine/math/Vector2.h"

namespace engine
{

enum class TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,
    Canceled
};

/// A finger on the screen in this frame. In the frame after `Ended` or `Canceled` it is gone.
struct Touch
{
    int finger = 0; ///< stays the same from `Began` to `Ended`
    TouchPhase phase = TouchPhase::Began;
    Vector2 position; ///< in pixels from the bottom left
    Vector2 movement; ///< since the last frame
    float time = 0;   ///< real seconds since the device last reported this finger; never 0
};

} // namespace engine
