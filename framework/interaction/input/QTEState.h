/*
 * Says whether a quick-time event runs or how it ended.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class QTEState
{
    None,
    Win,
    Lose,
    Running
};
ENUM_NAMES(QTEState, None, Win, Lose, Running)

} // namespace Vel
