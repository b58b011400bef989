/*
 * Tells a shake whether it moves the view, turns it or does both.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class CameraShakeEffect
{
    Translate,
    Rotate,
    TranslateAndRotate
};
ENUM_NAMES(CameraShakeEffect, Translate, Rotate, TranslateAndRotate)

} // namespace Vel
