#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What follows when a step of a script has finished.
enum class ResultAction
{
    Continue, ///< with the next step
    Stop,
    Skip,       ///< to another step
    RunCutscene ///< starts another script; this branch ends
};
ENUM_NAMES(ResultAction, Continue, Stop, Skip, RunCutscene)

} // namespace Vel
