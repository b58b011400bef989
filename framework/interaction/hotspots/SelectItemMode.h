#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What an item is selected for.
enum class SelectItemMode
{
    Use,
    Give
};
ENUM_NAMES(SelectItemMode, Use, Give)

} // namespace Vel
