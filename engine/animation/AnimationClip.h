#pragma once
#include "engine/math/Curve.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <string>
#include <vector>

namespace engine
{

/// One number of an object's place below its parent.
enum class AnimatedValue
{
    PositionX,
    PositionY,
    PositionZ,
    RotationX,
    RotationY,
    RotationZ,
    ScaleX,
    ScaleY,
    ScaleZ
};
ENUM_NAMES(AnimatedValue, PositionX, PositionY, PositionZ, RotationX, RotationY, RotationZ, ScaleX, ScaleY, ScaleZ)

struct AnimationTrack
{
    REFLECT_VALUE(AnimationTrack, child, value, curve)

    std::string child; ///< by the names that lead to it, "Body/Arm"; empty for the animated object itself
    AnimatedValue value = AnimatedValue::PositionX;
    Curve curve; ///< by seconds
};

/// How the parts of an object move.
class AnimationClip : public Asset
{
    REFLECT(AnimationClip, Asset, length, tracks)

public:
    float length = 1; ///< in seconds
    std::vector<AnimationTrack> tracks;
};

} // namespace engine
