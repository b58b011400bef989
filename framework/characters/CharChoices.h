#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Who moves and turns a character.
enum class MotionControl
{
    Automatic,   ///< the character itself
    JustTurning, ///< it turns itself, something else moves it
    Manual       ///< something else does both
};
ENUM_NAMES(MotionControl, Automatic, JustTurning, Manual)

enum class TalkingAnimation
{
    Standard,
    CustomFace ///< the mouth and the expressions are animated on their own
};
ENUM_NAMES(TalkingAnimation, Standard, CustomFace)

/// How much of a character its animation moves.
enum class RootMotionType
{
    None,
    TwoD,
    ThreeD
};

/// How the sprite of a character is turned in a 3D scene.
enum class RotateSprite3D
{
    CameraFacingDirection,
    RelativePositionToCamera,
    FullCameraRotation
};
ENUM_NAMES(RotateSprite3D, CameraFacingDirection, RelativePositionToCamera, FullCameraRotation)

/// Where only one side of a character was drawn.
enum class Vel_2DFrameFlipping
{
    None,
    LeftMirrorsRight,
    RightMirrorsLeft
};
ENUM_NAMES(Vel_2DFrameFlipping, None, LeftMirrorsRight, RightMirrorsLeft)

/// The steps in which a character's facing angle is told to its animation.
enum class AngleSnapping
{
    None,
    NinetyDegrees,
    FortyFiveDegrees
};
ENUM_NAMES(AngleSnapping, None, NinetyDegrees, FortyFiveDegrees)

} // namespace Vel
