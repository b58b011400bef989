#include "inventory/ObjectiveInstance.h"
#include "engine/reflect/Register.h"
#include "inventory/Objective.h"

REGISTER_TYPE(Vel::ObjectiveInstance)

namespace Vel
{

ObjectiveState* ObjectiveInstance::CurrentState() const
{
    return linkedObjective ? linkedObjective->GetState(currentStateID) : nullptr;
}

} // namespace Vel
