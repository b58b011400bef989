/*
 * Names the kinds of input to test for, and registers those names.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class InputCheckType
{
    Button,
    Axis,
    SingleTapOrClick,
    DoubleTapOrClick
};
ENUM_NAMES(InputCheckType, Button, Axis, SingleTapOrClick, DoubleTapOrClick)

} // namespace Vel
