#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

class DragTrack;
class Moveable_Drag;
enum class DragMovementCalculation;

/// Another track that a draggable can change to where two tracks meet.
struct TrackSnapConnection
{
    REFLECT_VALUE(TrackSnapConnection, connectedTrack)

    engine::Ref<DragTrack> connectedTrack;

    bool IsValid() const;
    /// How well the drag fits the track: the farther from 0 the better for a force, the smaller the better for a
    /// cursor.
    float EvaluateInputScore(DragMovementCalculation calculation, const Moveable_Drag& draggable,
                             const engine::Vector3& dragForce) const;
    void MakeConnection(Moveable_Drag& draggable) const;
};

} // namespace Vel
