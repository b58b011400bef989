#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Whether a player may run.
enum class PlayerMoveLock
{
    Free,
    AlwaysWalk,
    AlwaysRun,
    NoChange
};
ENUM_NAMES(PlayerMoveLock, Free, AlwaysWalk, AlwaysRun, NoChange)

} // namespace Vel
