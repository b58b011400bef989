#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Where a player is put who is locked to a path.
enum class PathSnapping
{
    None,
    SnapToStart,
    SnapToNode,
    SnapToNearest
};
ENUM_NAMES(PathSnapping, None, SnapToStart, SnapToNode, SnapToNearest)

} // namespace Vel
