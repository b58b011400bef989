#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// The parts of a character that clips can move on their own.
enum class AnimLayer
{
    Base,
    UpperBody,
    LeftArm,
    RightArm,
    Neck,
    Head,
    Face,
    Mouth
};
ENUM_NAMES(AnimLayer, Base, UpperBody, LeftArm, RightArm, Neck, Head, Face, Mouth)

} // namespace Vel
