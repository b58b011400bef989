/*
 * CameraFade uncovers the picture with fadeIn and covers it with fadeOut.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class FadeType
{
    fadeIn,
    fadeOut
};
ENUM_NAMES(FadeType, fadeIn, fadeOut)

} // namespace Vel
