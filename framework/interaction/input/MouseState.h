#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What the player's click does in this frame.
enum class MouseState
{
    Normal,
    SingleClick,
    RightClick,
    DoubleClick,
    HeldDown,
    LetGo
};
ENUM_NAMES(MouseState, Normal, SingleClick, RightClick, DoubleClick, HeldDown, LetGo)

} // namespace Vel
