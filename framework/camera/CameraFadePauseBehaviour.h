#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What becomes of a fade while the game is paused.
enum class CameraFadePauseBehaviour
{
    Cancel,  ///< the screen is clear again
    Hold,    ///< it waits
    Hide,    ///< it waits unseen
    Continue ///< it goes on
};
ENUM_NAMES(CameraFadePauseBehaviour, Cancel, Hold, Hide, Continue)

} // namespace Vel
