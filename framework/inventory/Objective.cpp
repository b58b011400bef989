/*
 * Holds an objective as the designer made it: its texts, its states and its properties. A new one
 * starts with two states, and its texts are translated by line ID when a language is asked for.
 * The translation methods share one numbering, with 0 for the title, 1 for the description and the
 * properties from 2 on, so they must change together.
 */
#include "inventory/Objective.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "inventory/ObjectiveState.h"
#include "kernel/KickStarter.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::Objective)

namespace Vel
{

Objective::Objective()
    : states{std::make_shared<ObjectiveState>(0, "Started", ObjectiveStateType::Active),
             std::make_shared<ObjectiveState>(1, "Completed", ObjectiveStateType::Complete)}
{
}

// The default constructor runs first, so the two states are there as well.
Objective::Objective(const std::vector<int>& usedIDs) : Objective()
{
    ID = FindFreeID(usedIDs);
}

// The placeholder is written into the field itself, so GetTitle and ToString show it too from then
// on.
const std::string& Objective::Title()
{
    if (title.empty()) title = "(Untitled)";
    return title;
}

ObjectiveState* Objective::GetState(int stateID) const
{
    return FindRecord(states, &ObjectiveState::ID, stateID);
}

// Outside the objective categories the properties are dropped together with their values.
void Objective::RebuildProperties()
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    vars = manager->IsInObjectivesCategory(binID) ? InvVar::Rebuild(vars, binID) : InvVars();
}

std::string Objective::ToString() const
{
    return "Objective ID " + std::to_string(ID) + (title.empty() ? "" : "; " + title);
}

std::string Objective::GetTitle(int languageNumber) const
{
    return RuntimeLanguages::Translate(title, titleLineID, languageNumber, Vel_TextType::Objective);
}

std::string Objective::GetDescription(int languageNumber) const
{
    return RuntimeLanguages::Translate(description, descriptionLineID, languageNumber, Vel_TextType::Objective);
}

std::string Objective::GetTranslatableString(int index) const
{
    if (index < 2) return index == 0 ? title : description;

    // Index 3 is the property at position 1. Where there is none, the text is empty and the line
    // ID is -1.
    const InvVar* property = RecordAt(vars, index - 2);
    return property ? property->textVal : std::string();
}

int Objective::GetTranslationID(int index) const
{
    if (index < 2) return index == 0 ? titleLineID : descriptionLineID;

    const InvVar* property = RecordAt(vars, index - 2);
    return property ? property->textValLineID : -1;
}

Vel_TextType Objective::GetTranslationType(int index) const
{
    return index < 2 ? Vel_TextType::Objective : Vel_TextType::InventoryProperty;
}

} // namespace Vel
