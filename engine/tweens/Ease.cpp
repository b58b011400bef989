/*
 * Maps a time from 0 to 1 to eased progress, without clamping; `Default` turns 0.5 into 0.75.
 */
#include "engine/tweens/Ease.h"
#include <cmath>

namespace engine
{

float Apply(Ease ease, float time)
{
    switch (ease)
    {
    case Ease::Default: return time * (2 - time);
    case Ease::Linear: return time;
    case Ease::InOutFlash: return time < 0.5f ? 16 * std::pow(time, 5.0f) : 1 - 16 * std::pow(1 - time, 5.0f);
    }
    return time;
}

} // namespace engine
