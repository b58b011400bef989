#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// A part of a track to which draggables glide when they are let go.
class TrackSnapData : public engine::Object
{
    REFLECT(TrackSnapData, engine::Object, id)

public:
    int id = 0; ///< unique within the track
};

} // namespace Vel
