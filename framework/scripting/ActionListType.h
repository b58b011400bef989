#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ActionListType
{
    PauseGameplay, ///< a cutscene: the player can't do anything else while it runs
    RunInBackground
};
ENUM_NAMES(ActionListType, PauseGameplay, RunInBackground)

} // namespace Vel
