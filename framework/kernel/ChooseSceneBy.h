/*
 * Lists the ways to choose a scene, with names.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ChooseSceneBy
{
    Number,
    Name
};
ENUM_NAMES(ChooseSceneBy, Number, Name)

} // namespace Vel
