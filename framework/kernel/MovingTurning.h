/*
 * Lists the choices of turning and names each one for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class MovingTurning
{
    WorldSpace,
    ScreenSpace,
    TopDown,
    Engine2D
};
ENUM_NAMES(MovingTurning, WorldSpace, ScreenSpace, TopDown, Engine2D)

} // namespace Vel
