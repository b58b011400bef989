/*
 * Lists the ways to highlight something: on, off, or by pulsing.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class HighlightType
{
    Enable,
    Disable,
    PulseOnce,
    PulseContinually
};
ENUM_NAMES(HighlightType, Enable, Disable, PulseOnce, PulseContinually)

} // namespace Vel
