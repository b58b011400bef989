/*
 * Sorts log messages into three levels and names them.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class DebugLogType
{
    Info,
    Warning,
    Error
};
ENUM_NAMES(DebugLogType, Info, Warning, Error)

} // namespace Vel
