/*
 * Names three ways for the player to give input, with their texts.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class InputMethod
{
    MouseAndKeyboard,
    KeyboardOrController,
    TouchScreen
};
ENUM_NAMES(InputMethod, MouseAndKeyboard, KeyboardOrController, TouchScreen)

} // namespace Vel
