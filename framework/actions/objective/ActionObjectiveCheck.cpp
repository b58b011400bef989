/*
 * Picks a step's output from the state of an objective. AssignValues settles the objective's ID,
 * FindObjective gets its definition and FindState its current state, and GetNextOutputIndex turns
 * the two into a number. The two finders also serve the derived check by state type.
 */
#include "actions/objective/ActionObjectiveCheck.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionObjectiveCheck)

namespace Vel
{

namespace
{

// The value itself isn't read here; initialising it is what registers the note.
const bool areObjectiveEndingsExplained =
    engine::TypeHelp::AddNote(&ActionObjectiveCheck::StaticType,
                              "Of its 'endings', the first counts when the player doesn't have the objective, "
                              "then comes one for each of its 'states', in their order.",
                              false);

} // namespace

void ActionObjectiveCheck::AssignValues(const ActionParameters& parameters)
{
    FieldBinder(parameters).Objective(objectiveID, objectiveParameterID);
}

const Objective* ActionObjectiveCheck::FindObjective() const
{
    return KickStarter::inventoryManager()->GetObjective(objectiveID);
}

const ObjectiveState* ActionObjectiveCheck::FindState() const
{
    // A player's own state is asked for only if the objective is kept per player. Otherwise -1 is
    // passed in place of playerID.
    const bool isOfOne = setPlayer && KickStarter::inventoryManager()->ObjectiveIsPerPlayer(objectiveID);
    return KickStarter::runtimeObjectives()->GetObjectiveState(objectiveID, isOfOne ? playerID : -1);
}

int ActionObjectiveCheck::GetNextOutputIndex()
{
    const Objective* objective = FindObjective();
    // Without outputs or a known objective there is no output to name, hence -1.
    if (numSockets <= 0 || !objective) return -1;

    const ObjectiveState* current = FindState();
    if (!current) return 0;

    // Compares addresses, so the current state must be the very object in the list and not an
    // equal copy. The second state has index 1 and gives output 2, as 0 is taken by the missing
    // objective.
    const auto found = std::ranges::find(objective->states, current, &std::shared_ptr<ObjectiveState>::get);
    return 1 + static_cast<int>(found - objective->states.begin());
}

} // namespace Vel
