#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a variable holds.
enum class VariableType
{
    Boolean,
    Integer,
    String,
    Float,
    PopUp, ///< one of several labels
    Vector3,
    SceneObject,
    EngineObject ///< an asset
};
ENUM_NAMES(VariableType, Boolean, Integer, String, Float, PopUp, Vector3, SceneObject, EngineObject)

} // namespace Vel
