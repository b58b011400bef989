#include "inventory/Objective.h"
#include "engine/reflect/Register.h"
#include "inventory/ObjectiveState.h"

REGISTER_TYPE(Vel::Objective)

namespace Vel
{

ObjectiveState* Objective::GetState(int stateID) const
{
    for (const auto& state : states)
    {
        if (state && state->ID == stateID) return state.get();
    }
    return nullptr;
}

} // namespace Vel
