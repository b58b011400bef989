/*
 * Names the kinds of objective state, counted from 1.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ObjectiveStateType
{
    Active = 1,
    Complete,
    Fail
};
ENUM_NAMES(ObjectiveStateType, Active, Complete, Fail)

} // namespace Vel
