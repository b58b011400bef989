/*
 * Finds the catalogue's records by ID, name or category. Once it is loaded, OnLoaded completes the
 * properties of items, documents and objectives from invVars, so that later lookups return records
 * whose properties know their type. The questions about a category go through GetCategory, and a
 * search without a result gives null, an empty text, an empty list or -1.
 */
#include "inventory/InventoryManager.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/Recipe.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::InventoryManager)

namespace Vel
{

// Fits any record that has vars. The definitions are found by property ID, so their order doesn't
// matter.
template <class Record>
static void CompleteProperties(const std::vector<std::shared_ptr<Record>>& records, const InvVars& definitions)
{
    for (const auto& record : records)
        if (record) InvVar::TakeDefinitions(record->vars, definitions);
}

void InventoryManager::OnLoaded()
{
    // Must come before the values are shown, compared or saved, as each of these goes by the
    // property's type.
    CompleteProperties(items, invVars);
    CompleteProperties(documents, invVars);
    CompleteProperties(objectives, invVars);
}

InvItem* InventoryManager::GetItem(int id) const
{
    // The pointer is only lent: the catalogue goes on owning the record, so callers mustn't delete
    // it or keep it for longer than the catalogue has the item.
    return FindRecord(items, &InvItem::id, id);
}

InvItem* InventoryManager::GetItem(const std::string& name) const
{
    return FindRecord(items, &InvItem::label, name);
}

std::string InventoryManager::GetLabel(int id) const
{
    const InvItem* item = GetItem(id);
    // This is the label as designed, without altLabel, translation or tokens; InvItem::GetLabel
    // deals with those.
    return item ? item->label : std::string();
}

Document* InventoryManager::GetDocument(int id) const
{
    return FindRecord(documents, &Document::ID, id);
}

Objective* InventoryManager::GetObjective(int id) const
{
    return FindRecord(objectives, &Objective::ID, id);
}

Recipe* InventoryManager::GetRecipe(int id) const
{
    return FindRecord(recipes, &Recipe::id, id);
}

const InvBin* InventoryManager::GetCategory(int id) const
{
    return FindRecord(bins, &InvBin::id, id);
}

const InvBin* InventoryManager::GetCategory(const std::string& label) const
{
    return FindRecord(bins, &InvBin::label, label);
}

// --- Categories ---

bool InventoryManager::IsInItemsCategory(int binID) const
{
    const InvBin* bin = GetCategory(binID);
    // An ID that has no category gives false.
    return bin && bin->forItems();
}

bool InventoryManager::IsInDocumentsCategory(int binID) const
{
    const InvBin* bin = GetCategory(binID);
    return bin && bin->forDocuments;
}

bool InventoryManager::IsInObjectivesCategory(int binID) const
{
    const InvBin* bin = GetCategory(binID);
    return bin && bin->forObjectives;
}

int InventoryManager::GetFirstItemsCategoryID() const
{
    // The flag says what a category is not for, hence the search for false. The first is the first
    // in the list, not the lowest ID: if 4 stands before 2 and both are for items, this gives 4.
    const InvBin* bin = FindRecord(bins, &InvBin::notForItems, false);
    return bin ? bin->id : -1;
}

int InventoryManager::GetFirstDocumentsCategoryID() const
{
    const InvBin* bin = FindRecord(bins, &InvBin::forDocuments, true);
    return bin ? bin->id : -1;
}

int InventoryManager::GetFirstObjectivessCategoryID() const
{
    const InvBin* bin = FindRecord(bins, &InvBin::forObjectives, true);
    return bin ? bin->id : -1;
}

// Keeps the order of the catalogue. The pointers in the list are lent, too. A binID of -1 finds
// the records that have no category.
template <class Record>
static std::vector<Record*> FindInCategory(const std::vector<std::shared_ptr<Record>>& records, int binID)
{
    std::vector<Record*> found;
    for (const auto& record : records)
    {
        if (record && record->binID == binID) found.push_back(record.get());
    }
    return found;
}

std::vector<InvItem*> InventoryManager::GetItemsInCategory(int binID) const
{
    return FindInCategory(items, binID);
}

std::vector<Document*> InventoryManager::GetDocumentsInCategory(int binID) const
{
    return FindInCategory(documents, binID);
}

std::vector<Objective*> InventoryManager::GetObjectivesInCategory(int binID) const
{
    return FindInCategory(objectives, binID);
}

bool InventoryManager::ObjectiveIsPerPlayer(int objectiveID) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // With one player for the whole game there is nothing to keep apart, so the objective isn't
    // even looked up and an unknown ID gives no warning.
    if (settings->playerSwitching != PlayerSwitching::Allow) return false;

    if (const Objective* objective = GetObjective(objectiveID)) return objective->perPlayer;

    VelDebug::LogWarning("An Objective with ID=" + std::to_string(objectiveID) + " could not be found.");
    return false;
}

} // namespace Vel
