#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a variable shares its value with.
enum class VarLink
{
    None,
    StateScriptVariable, ///< as None: the tool that it belongs to is no part of this game
    OptionsData,         ///< the player's options
    CustomScript         ///< whoever listens to OnUploadVariable and OnDownloadVariable
};
ENUM_NAMES(VarLink, None, StateScriptVariable, OptionsData, CustomScript)

} // namespace Vel
