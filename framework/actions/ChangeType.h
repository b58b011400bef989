/*
 * A choice between enabling and disabling, with names for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ChangeType
{
    Enable,
    Disable
};
ENUM_NAMES(ChangeType, Enable, Disable)

} // namespace Vel
