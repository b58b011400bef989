/*
 * Supplies the texts of one state of an objective and decides whether a menu's filter lets it
 * through. Label and description are translated by the state's own line IDs, while the text for
 * its type comes from labels in the inventory manager that all objectives share.
 */
#include "inventory/ObjectiveState.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::ObjectiveState)

namespace Vel
{

ObjectiveState::ObjectiveState(int ID, std::string label, ObjectiveStateType stateType)
    : ID(ID), label(std::move(label)), stateType(stateType)
{
}

// Fills in an empty label for good, so GetLabel and the translations use the placeholder
// afterwards.
const std::string& ObjectiveState::Label()
{
    if (label.empty()) label = "(Untitled)";
    return label;
}

// A completed state passes All and CompleteOnly, and fails the other two.
bool ObjectiveState::DisplayTypeMatches(ObjectiveDisplayType displayType) const
{
    switch (displayType)
    {
    case ObjectiveDisplayType::All: return true;
    case ObjectiveDisplayType::ActiveOnly: return stateType == ObjectiveStateType::Active;
    case ObjectiveDisplayType::CompleteOnly: return stateType == ObjectiveStateType::Complete;
    case ObjectiveDisplayType::FailedOnly: return stateType == ObjectiveStateType::Fail;
    }
    return false;
}

std::string ObjectiveState::GetLabel(int languageNumber) const
{
    return RuntimeLanguages::Translate(label, labelLineID, languageNumber, Vel_TextType::Objective);
}

std::string ObjectiveState::GetDescription(int languageNumber) const
{
    return RuntimeLanguages::Translate(description, descriptionLineID, languageNumber, Vel_TextType::Objective);
}

std::string ObjectiveState::GetStateTypeText(int languageNumber) const
{
    const InventoryManager* manager = KickStarter::inventoryManager();

    switch (stateType)
    {
    case ObjectiveStateType::Active: return manager->objectiveStateActiveLabel.GetLabel(languageNumber);
    case ObjectiveStateType::Complete: return manager->objectiveStateCompleteLabel.GetLabel(languageNumber);
    case ObjectiveStateType::Fail: return manager->objectiveStateFailLabel.GetLabel(languageNumber);
    }
    // The enum starts at 1, so a state type of 0 ends up here and has no text.
    return {};
}

// Label and description have the same type, so the index doesn't matter.
Vel_TextType ObjectiveState::GetTranslationType(int /*index*/) const
{
    return Vel_TextType::Objective;
}

} // namespace Vel
