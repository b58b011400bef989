#include "inventory/RuntimeObjectives.h"
#include "engine/reflect/Register.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"

REGISTER_TYPE(Vel::RuntimeObjectives)

namespace Vel
{

ObjectiveInstance* RuntimeObjectives::GetObjective(int objectiveID) const
{
    for (const auto& instance : playerObjectiveInstances)
    {
        if (instance->linkedObjective && instance->linkedObjective->ID == objectiveID) return instance.get();
    }
    return nullptr;
}

} // namespace Vel
