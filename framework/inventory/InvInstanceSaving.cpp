/*
 * Turns a stack into one line of text for a saved game, and reads the parts back. GetSaveData
 * writes the parts in a fixed order, and each has a loader that understands its "#" lists.
 * Splitting a whole record is left to InvCollection, so its reader and GetSaveData must agree on
 * the order and the separators.
 */
#include "engine/core/Text.h"
#include "inventory/InvCollection.h"
#include "inventory/InvInstance.h"
#include "inventory/InvVar.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/AdvGame.h"

namespace Vel
{

std::string InvInstance::GetSaveData(const InvInstance* invInstance)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // An empty place is written only where items can be reordered, since there its position
    // matters; otherwise it leaves no trace in the text.
    if (!IsValid(invInstance)) return settings->canReorderItems ? "-1:0:_:_:_:_|" : "";

    // Item 5 with a count of 3, no properties and the interactions 2 and 7 disabled begins
    // "5:3:#:2#7:#:", followed by the remembered scene data and "|".
    return std::to_string(invInstance->itemID) + ":" + std::to_string(invInstance->count) + ":" +
           invInstance->GetPropertySaveData() + ":" + invInstance->GetDisabledInteractionData() + ":" +
           invInstance->GetDisabledCombineData() + ":" +
           AdvGame::PrepareStringForSaving(invInstance->sceneItemRememberData) + "|";
}

std::shared_ptr<InvInstance> InvInstance::LoadData(const std::string& dataString)
{
    const auto instances = InvCollection::DataToInstances(dataString);
    // Only the first stack is kept if the text holds several.
    return instances.empty() ? nullptr : instances.front();
}

std::string InvInstance::GetPropertySaveData() const
{
    std::vector<std::string> pieces;
    for (const auto& property : invVars)
        pieces.push_back(std::to_string(property->id) + "_" + property->GetSaveData());
    return pieces.empty() ? "#" : engine::Join(pieces, "#");
}

void InvInstance::LoadPropertyData(const std::string& dataString)
{
    for (const std::string& piece : engine::Split(dataString, "#"))
    {
        const std::vector<std::string> parts = engine::Split(piece, "_");
        // The first part is the property's ID, but the property gets all the parts, its ID
        // included. A piece whose ID matches no property is skipped.
        if (InvVar* property = GetProperty(engine::ParseInt(parts[0]).value_or(-1))) property->LoadData(parts);
    }
}

// --- Disabled interactions ---

static std::string JoinIDs(const std::set<int>& ids)
{
    // The set is sorted, so the same IDs give the same text in whatever order they were disabled.
    // No IDs give "#", which SplitIDs reads back as an empty set.
    std::vector<std::string> pieces;
    for (const int id : ids)
        pieces.push_back(std::to_string(id));
    return pieces.empty() ? "#" : engine::Join(pieces, "#");
}

static std::set<int> SplitIDs(const std::string& text)
{
    std::set<int> ids;
    for (const std::string& piece : engine::Split(text, "#"))
    {
        if (const auto id = engine::ParseInt(piece)) ids.insert(*id);
    }
    return ids;
}

std::string InvInstance::GetDisabledInteractionData() const
{
    return JoinIDs(*disabledInteractionIDs);
}

std::string InvInstance::GetDisabledCombineData() const
{
    return JoinIDs(*disabledCombineIDs);
}

// Fills the existing set instead of putting a new one in its place, so the stacks that share it
// get the loaded IDs too.
void InvInstance::LoadDisabledInteractionData(const std::string& dataString)
{
    if (dataString.empty()) return;

    *disabledInteractionIDs = SplitIDs(dataString);
    UpdateInteractionsRecord();
}

void InvInstance::LoadDisabledCombineData(const std::string& dataString)
{
    if (dataString.empty()) return;

    *disabledCombineIDs = SplitIDs(dataString);
    UpdateCombineInteractionsRecord();
}

} // namespace Vel
