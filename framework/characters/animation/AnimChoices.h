#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a step does to a character's animation.
enum class AnimMethodChar
{
    PlayCustom,
    StopCustom,
    ResetToIdle,
    SetStandard ///< another clip for what the character often does
};
ENUM_NAMES(AnimMethodChar, PlayCustom, StopCustom, ResetToIdle, SetStandard)

/// The same for one that is animated through parameters.
enum class AnimMethodCharStateMachine
{
    ChangeParameterValue,
    SetStandard,
    PlayCustom
};
ENUM_NAMES(AnimMethodCharStateMachine, ChangeParameterValue, SetStandard, PlayCustom)

/// What a step does to an object's animation.
enum class AnimMethod
{
    PlayCustom,
    StopCustom,
    BlendShape
};
ENUM_NAMES(AnimMethod, PlayCustom, StopCustom, BlendShape)

/// The same for an object that has an animator.
enum class AnimMethodStateMachine
{
    ChangeParameterValue,
    PlayCustom,
    BlendShape
};
ENUM_NAMES(AnimMethodStateMachine, ChangeParameterValue, PlayCustom, BlendShape)

/// What a character often does.
enum class AnimStandard
{
    Idle,
    Walk,
    Run,
    Talk
};
ENUM_NAMES(AnimStandard, Idle, Walk, Run, Talk)

enum class AnimPlayMode
{
    PlayOnce,
    PlayOnceAndClamp, ///< and hold the end
    Loop
};
ENUM_NAMES(AnimPlayMode, PlayOnce, PlayOnceAndClamp, Loop)

/// The parameters of a character that can get other names.
enum class StateMachineCharParameter
{
    MoveSpeedFloat,
    TalkBool,
    TurnFloat
};
ENUM_NAMES(StateMachineCharParameter, MoveSpeedFloat, TalkBool, TurnFloat)

enum class StateMachineParameterType
{
    Float,
    Int,
    Bool,
    Trigger
};
ENUM_NAMES(StateMachineParameterType, Float, Int, Bool, Trigger)

/// What a parameter of an animator is to be; nothing sets off a trigger.
struct AnimatorValue
{
    StateMachineParameterType type = StateMachineParameterType::Trigger;
    float value = 0;

    AnimatorValue() = default;
    AnimatorValue(float value) : type(StateMachineParameterType::Float), value(value) {}
    AnimatorValue(int value) : type(StateMachineParameterType::Int), value(static_cast<float>(value)) {}
    AnimatorValue(bool value) : type(StateMachineParameterType::Bool), value(value ? 1.0f : 0.0f) {}
};

} // namespace Vel
