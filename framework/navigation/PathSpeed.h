/*
 * Names the two paces at which a path is followed.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class PathSpeed
{
    Walk,
    Run
};
ENUM_NAMES(PathSpeed, Walk, Run)

} // namespace Vel
