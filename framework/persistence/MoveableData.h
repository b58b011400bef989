#pragma once
#include "interaction/dragging/TrackMove.h"
#include "persistence/RememberData.h"

namespace Vel
{

/// Where something that scripts or the player move was, or where its move would have led.
struct MoveableData : RememberData
{
    REFLECT_RECORD(MoveableData, RememberData, isOn, trackID, trackValue, revolutions, LocX, LocY, LocZ,
                   doEulerRotation, RotW, RotX, RotY, RotZ, ScaleX, ScaleY, ScaleZ, inWorldSpace, trackMove,
                   canCallSnapEvents)

    bool isOn = false;
    int trackID = 0; ///< constant ID of the track that it is on; 0 for none
    float trackValue = 0;
    int revolutions = 0;
    float LocX = 0, LocY = 0, LocZ = 0;
    bool doEulerRotation = false; ///< the rotation is in degrees; otherwise a quaternion
    float RotW = 0, RotX = 0, RotY = 0, RotZ = 0;
    float ScaleX = 0, ScaleY = 0, ScaleZ = 0;
    bool inWorldSpace = false; ///< of the quaternion
    TrackMove trackMove;       ///< that is under way
    bool canCallSnapEvents = true;
};

} // namespace Vel
