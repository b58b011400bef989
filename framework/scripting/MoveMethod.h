#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// How something gets from its start to its end.
enum class MoveMethod
{
    Linear,
    Smooth,
    Curved,
    EaseIn,
    EaseOut,
    CustomCurve
};
ENUM_NAMES(MoveMethod, Linear, Smooth, Curved, EaseIn, EaseOut, CustomCurve)

} // namespace Vel
