#pragma once
#include "engine/core/Clock.h"

namespace Vel
{

/// A shape of the mouth, and when in the game's time it begins.
struct LipSyncShape
{
    int frame = 0;
    float timeIndex = 0;

    LipSyncShape() = default;
    LipSyncShape(int frame, float timeIndex) : frame(frame), timeIndex(timeIndex) {}
    /// From now on, in frames of a file.
    LipSyncShape(int frame, float timeIndex, float speed, float fps)
        : frame(frame), timeIndex(static_cast<float>(engine::clock.GetTime()) + timeIndex / speed / fps)
    {
    }
};

} // namespace Vel
