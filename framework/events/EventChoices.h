#pragma once
#include "engine/reflect/EnumNames.h"

// What several event bindings offer to choose from.
namespace Vel
{

enum class AddRemove
{
    Add,
    Remove
};
ENUM_NAMES(AddRemove, Add, Remove)

enum class OpenClose
{
    Open,
    Close
};
ENUM_NAMES(OpenClose, Open, Close)

enum class StartStop
{
    Start,
    Stop
};
ENUM_NAMES(StartStop, Start, Stop)

} // namespace Vel
