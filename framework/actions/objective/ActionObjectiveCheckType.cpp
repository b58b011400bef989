#include "actions/objective/ActionObjectiveCheckType.h"
#include "engine/reflect/Register.h"
#include "inventory/ObjectiveState.h"

REGISTER_TYPE(Vel::ActionObjectiveCheckType)

namespace Vel
{

int ActionObjectiveCheckType::GetNextOutputIndex()
{
    const ObjectiveState* current = FindObjective() ? FindState() : nullptr;
    return current ? static_cast<int>(current->stateType) : 0;
}

} // namespace Vel
