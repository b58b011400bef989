/*
 * Sorts sounds into four kinds and makes their names available to reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class SoundType
{
    SFX,
    Music,
    Other,
    Speech
};
ENUM_NAMES(SoundType, SFX, Music, Other, Speech)

} // namespace Vel
