#pragma once

namespace Vel
{

/// A shape of the mouth, and when in the game's time it begins.
struct LipSyncShape
{
    int frame = 0;
    float timeIndex = 0;
};

} // namespace Vel
