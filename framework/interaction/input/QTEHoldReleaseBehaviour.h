#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What becomes of the progress when the player lets go of a button that has to be held.
enum class QTEHoldReleaseBehaviour
{
    Reset,
    Preserve,
    Cooldown, ///< it runs back as fast as it came
    Fail
};
ENUM_NAMES(QTEHoldReleaseBehaviour, Reset, Preserve, Cooldown, Fail)

} // namespace Vel
