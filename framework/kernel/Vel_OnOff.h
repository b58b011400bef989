/*
 * Names two states for a choice and lists them for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class Vel_OnOff
{
    On,
    Off
};
ENUM_NAMES(Vel_OnOff, On, Off)

} // namespace Vel
