/*
 * Lists the choices of movement method and gives each a name that reflection knows.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class MovementMethod
{
    PointAndClick,
    Direct,
    FirstPerson,
    Drag,
    None,
    StraightToCursor
};
ENUM_NAMES(MovementMethod, PointAndClick, Direct, FirstPerson, Drag, None, StraightToCursor)

} // namespace Vel
