#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Whether a script lies in the scene or in an asset.
enum class ActionListSource
{
    InScene,
    AssetFile
};
ENUM_NAMES(ActionListSource, InScene, AssetFile)

} // namespace Vel
