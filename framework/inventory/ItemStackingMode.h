#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// How much of a stack the player takes by selecting it.
enum class ItemStackingMode
{
    All,
    Single,
    Stack ///< one, and one more each time it is selected again
};
ENUM_NAMES(ItemStackingMode, All, Single, Stack)

} // namespace Vel
