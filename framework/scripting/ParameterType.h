#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class ParameterType
{
    SceneObject,
    InventoryItem,
    GlobalVariable,
    LocalVariable,
    String,
    Float,
    Integer,
    Boolean,
    EngineObject,
    Vector3,
    Document,
    ComponentVariable,
    PopUp,
    Objective
};
ENUM_NAMES(ParameterType, SceneObject, InventoryItem, GlobalVariable, LocalVariable, String, Float, Integer, Boolean,
           EngineObject, Vector3, Document, ComponentVariable, PopUp, Objective)

} // namespace Vel
