/*
 * Numbers the path types from Loop as 0 to ReverseOnly as 4 and lists their names for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class Vel_PathType
{
    Loop,
    PingPong,
    ForwardOnly,
    IsRandom,
    ReverseOnly
};
ENUM_NAMES(Vel_PathType, Loop, PingPong, ForwardOnly, IsRandom, ReverseOnly)

} // namespace Vel
