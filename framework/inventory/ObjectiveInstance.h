#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

class Objective;
class ObjectiveState;

/// An objective that the player has been given.
class ObjectiveInstance : public engine::Object
{
    REFLECT(ObjectiveInstance, engine::Object)

public:
    engine::Ref<Objective> linkedObjective;
    int currentStateID = 0;
    int previousStateID = -1; ///< -1 when the objective had no earlier state

    ObjectiveState* CurrentState() const;
};

} // namespace Vel
