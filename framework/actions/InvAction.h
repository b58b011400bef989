#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a step does with an item or an object.
enum class InvAction
{
    Add,
    Remove,
    Replace
};
ENUM_NAMES(InvAction, Add, Remove, Replace)

} // namespace Vel
