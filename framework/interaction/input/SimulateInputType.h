#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// How a named input is read.
enum class SimulateInputType
{
    Button,
    Axis
};
ENUM_NAMES(SimulateInputType, Button, Axis)

} // namespace Vel
