#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Among which interactions of a hotspot a step looks.
enum class InteractionType
{
    Use,
    Examine,
    Inventory
};
ENUM_NAMES(InteractionType, Use, Examine, Inventory)

} // namespace Vel
