#pragma once
#include "engine/reflect/EnumNames.h"

namespace engine
{

/// How a change is spread over its time.
enum class Ease
{
    Default, ///< quick at first, then slowing down
    Linear,
    InOutFlash ///< slow at both ends, with a dash between them
};
ENUM_NAMES(Ease, Default, Linear, InOutFlash)

/// How much of the change is done after a part of its time; both run from 0 to 1.
float Apply(Ease ease, float time);

} // namespace engine
