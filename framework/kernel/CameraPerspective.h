/*
 * Lists the camera perspectives, with their names for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class CameraPerspective
{
    TwoD,
    TwoPointFiveD,
    ThreeD
};
ENUM_NAMES(CameraPerspective, TwoD, TwoPointFiveD, ThreeD)

} // namespace Vel
