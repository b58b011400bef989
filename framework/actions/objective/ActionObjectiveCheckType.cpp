/*
 * Chooses the output by the type of an objective's state, with the lookups inherited from
 * ActionObjectiveCheck.
 */
#include "actions/objective/ActionObjectiveCheckType.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include "inventory/ObjectiveState.h"

REGISTER_TYPE(Vel::ActionObjectiveCheckType)

namespace Vel
{

namespace
{

const bool areStateTypesExplained = engine::TypeHelp::AddNote(
    &ActionObjectiveCheckType::StaticType, "Its 'endings' are: not started, Active, Complete, Fail.");

} // namespace

int ActionObjectiveCheckType::GetNextOutputIndex()
{
    const ObjectiveState* current = FindObjective() ? FindState() : nullptr;
    // The enum's numbers are the outputs themselves, so renumbering the state types would redirect
    // existing steps.
    return current ? static_cast<int>(current->stateType) : 0;
}

} // namespace Vel
