/*
 * What a character is doing; a state added here needs its name in ENUM_NAMES, too.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class CharState
{
    Idle,
    Custom,
    Move,
    Decelerate
};
ENUM_NAMES(CharState, Idle, Custom, Move, Decelerate)

} // namespace Vel
