#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class VariableLocation
{
    Global,   ///< of the whole game
    Local,    ///< of one scene
    Component ///< of one object, on its `Variables`
};
ENUM_NAMES(VariableLocation, Global, Local, Component)

} // namespace Vel
