#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a step does to a switch.
enum class LockType
{
    Enabled,
    Disabled,
    NoChange,
    Toggle
};
ENUM_NAMES(LockType, Enabled, Disabled, NoChange, Toggle)

} // namespace Vel
