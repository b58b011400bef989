/*
 * Picks one text of an objective in the given language, together with the line ID of its
 * translations.
 */
#include "menus/elements/ObjectiveText.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveState.h"
#include "kernel/KickStarter.h"

namespace Vel
{
namespace
{

// The labels of state types belong to the inventory manager, not to the single state, so their
// line IDs come from there. A value outside the enum gives -1.
int GetLineIDOfStateType(ObjectiveStateType stateType)
{
    const InventoryManager& manager = *KickStarter::inventoryManager();
    switch (stateType)
    {
    case ObjectiveStateType::Active: return manager.objectiveStateActiveLabel.lineID;
    case ObjectiveStateType::Complete: return manager.objectiveStateCompleteLabel.lineID;
    case ObjectiveStateType::Fail: return manager.objectiveStateFailLabel.lineID;
    }
    return -1;
}

} // namespace

ObjectiveText ObjectiveText::Find(const Objective& objective, const ObjectiveState* state,
                                  SelectedObjectiveLabelType type, int language)
{
    if (type == SelectedObjectiveLabelType::Title) return {objective.GetTitle(language), objective.titleLineID};
    if (type == SelectedObjectiveLabelType::Description)
        return {objective.GetDescription(language), objective.descriptionLineID};
    // The title and description are dealt with above because they need no state. The others do,
    // and without one the text is empty and the ID -1.
    if (!state) return {};

    if (type == SelectedObjectiveLabelType::StateLabel) return {state->GetLabel(language), state->labelLineID};
    if (type == SelectedObjectiveLabelType::StateDescription)
        return {state->GetDescription(language), state->descriptionLineID};
    // Only StateType is left here.
    return {state->GetStateTypeText(language), GetLineIDOfStateType(state->stateType)};
}

} // namespace Vel
