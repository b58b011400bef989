#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Whether a place is meant in the world or against the parent.
enum class GlobalLocal
{
    Global,
    Local
};
ENUM_NAMES(GlobalLocal, Global, Local)

} // namespace Vel
