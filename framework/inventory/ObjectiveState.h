#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "inventory/ObjectiveStateType.h"

namespace Vel
{

/// How far the player can be with an objective.
class ObjectiveState : public engine::Object
{
    REFLECT(ObjectiveState, engine::Object, ID, stateType)

public:
    int ID = 0; ///< unique within the objective
    ObjectiveStateType stateType = ObjectiveStateType::Active;
};

} // namespace Vel
