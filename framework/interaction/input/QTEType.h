/*
 * Tells PlayerQTE which kind of input the player has to give to win.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class QTEType
{
    SingleKeypress,
    HoldKey,
    ButtonMash,
    SingleAxis,
    ThumbstickRotation
};
ENUM_NAMES(QTEType, SingleKeypress, HoldKey, ButtonMash, SingleAxis, ThumbstickRotation)

} // namespace Vel
