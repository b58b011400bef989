#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What makes a character turn its head.
enum class HeadFacing
{
    None,
    Hotspot,
    Manual
};
ENUM_NAMES(HeadFacing, None, Hotspot, Manual)

} // namespace Vel
