/*
 * Comparison choices for steps, with `Holds` to evaluate them for whole numbers, fractions and
 * results already known as equal or not. `VectorCondition` has no `Holds`; its users evaluate it
 * themselves.
 */
#pragma once
#include "engine/math/Numbers.h"
#include "engine/reflect/EnumNames.h"

// What steps that compare two values ask of them.
namespace Vel
{

enum class IntCondition
{
    EqualTo,
    NotEqualTo,
    LessThan,
    MoreThan
};
ENUM_NAMES(IntCondition, EqualTo, NotEqualTo, LessThan, MoreThan)

enum class BoolCondition
{
    EqualTo,
    NotEqualTo
};
ENUM_NAMES(BoolCondition, EqualTo, NotEqualTo)

enum class VectorCondition
{
    EqualTo,
    MagnitudeGreaterThan
};
ENUM_NAMES(VectorCondition, EqualTo, MagnitudeGreaterThan)

inline bool Holds(IntCondition condition, int value, int other)
{
    switch (condition)
    {
    case IntCondition::EqualTo: return value == other;
    case IntCondition::NotEqualTo: return value != other;
    case IntCondition::LessThan: return value < other;
    case IntCondition::MoreThan: return value > other;
    }
    // A value outside the enumeration never holds.
    return false;
}

/// Rounding noise makes no difference between two equal numbers.
inline bool Holds(IntCondition condition, float value, float other)
{
    switch (condition)
    {
    case IntCondition::EqualTo: return engine::Approximately(value, other);
    case IntCondition::NotEqualTo: return !engine::Approximately(value, other);
    // Compared exactly, so two numbers that differ by rounding noise can be both equal and less.
    case IntCondition::LessThan: return value < other;
    case IntCondition::MoreThan: return value > other;
    }
    return false;
}

inline bool Holds(BoolCondition condition, bool isEqual)
{
    // Unequal values with `NotEqualTo` give false == false, so the condition holds.
    return isEqual == (condition == BoolCondition::EqualTo);
}

} // namespace Vel
