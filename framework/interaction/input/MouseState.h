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
/// Where the second click of two has no meaning of its own.
constexpr bool IsClick(MouseState state)
{
    return state == MouseState::SingleClick || state == MouseState::DoubleClick;
}
ENUM_NAMES(MouseState, Normal, SingleClick, RightClick, DoubleClick, HeldDown, LetGo)

} // namespace Vel
