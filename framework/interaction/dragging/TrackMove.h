#pragma once
#include "engine/reflect/Reflect.h"
#include "engine/scene/Layers.h"

namespace Vel
{

/// How a draggable goes along its track by itself.
struct TrackMove
{
    REFLECT_VALUE(TrackMove, targetValue, speed, blockLayers, snapID)

    float targetValue = 0;
    float speed = 0;                   ///< 0 for none
    engine::LayerMask blockLayers = 0; ///< of what it ends at
    int snapID = -1;                   ///< the region that it leads to; -1 for none
};

} // namespace Vel
