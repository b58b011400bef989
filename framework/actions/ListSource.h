/*
 * Tells whether a list is in the scene or an asset.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ListSource
{
    InScene,
    AssetFile
};
ENUM_NAMES(ListSource, InScene, AssetFile)

} // namespace Vel
