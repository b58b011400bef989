#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Which player start an absent player will stand on.
enum class TeleportPlayerStartMethod
{
    SceneDefault,
    BasedOnPrevious,
    EnteredHere
};
ENUM_NAMES(TeleportPlayerStartMethod, SceneDefault, BasedOnPrevious, EnteredHere)

} // namespace Vel
