/*
 * Searches manager assets for numbers used twice and for item combinations that lead to no item. A
 * static initialiser hands DataReader one function for each of five manager classes. Each function
 * returns a text about the first fault it meets, or an empty one if there is none, and leaves the
 * asset unchanged.
 */
#include "engine/reflect/DataReader.h"
#include "interaction/cursor/CursorManager.h"
#include "inventory/Document.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "scripting/GVar.h"
#include "scripting/VariablesManager.h"
#include "speech/SpeechManager.h"
#include <set>

// What makers easily get wrong in the managers, told when they are read.

namespace Vel
{

namespace
{

/// Of the first number that two records share, as only one of them is ever found.
template <class List, class Record>
std::string FindRepeated(const List& list, int Record::*id, const std::string& what)
{
    std::set<int> known;
    for (const auto& record : list)
    {
        // Some lists hold the records themselves, others hold pointers to them. The compiler picks
        // the branch by whether the member can be read directly; null pointers are skipped.
        if constexpr (requires { record.*id; })
        {
            // insert reports false for a number already in the set: with 1, 4, 4 the third record
            // gives the message about 4.
            if (!known.insert(record.*id).second)
                return "two " + what + " have the number " + std::to_string(record.*id);
        }
        else if (record && !known.insert((*record).*id).second)
            return "two " + what + " have the number " + std::to_string((*record).*id);
    }
    return {};
}

std::string FindInventoryFault(const engine::Object& asset)
{
    // The cast relies on the registration below, which ties this function to InventoryManager's
    // type.
    const auto& manager = static_cast<const InventoryManager&>(asset);
    for (const auto& item : manager.items)
    {
        if (!item) continue;
        for (const auto& interaction : item->combineInteractions)
        {
            if (interaction && !manager.GetItem(interaction->combineID))
                return "'" + item->label + "' combines with the item " + std::to_string(interaction->combineID) +
                       ", which doesn't exist";
        }
    }
    // Reached only when every combination leads to an item. Items, documents and objectives are
    // numbered separately, so an item and a document may share a number.
    if (std::string fault = FindRepeated(manager.items, &InvItem::id, "items"); !fault.empty()) return fault;
    if (std::string fault = FindRepeated(manager.documents, &Document::ID, "documents"); !fault.empty()) return fault;
    return FindRepeated(manager.objectives, &Objective::ID, "objectives");
}

std::string FindMenuFault(const engine::Object& asset)
{
    return FindRepeated(static_cast<const MenuManager&>(asset).menus, &Menu::id, "menus");
}

std::string FindVariablesFault(const engine::Object& asset)
{
    return FindRepeated(static_cast<const VariablesManager&>(asset).vars, &GVar::id, "variables");
}

std::string FindSpeechFault(const engine::Object& asset)
{
    return FindRepeated(static_cast<const SpeechManager&>(asset).lines, &SpeechLine::lineID, "lines");
}

std::string FindCursorFault(const engine::Object& asset)
{
    return FindRepeated(static_cast<const CursorManager&>(asset).cursorIcons, &CursorIcon::id, "verbs");
}

// Runs during static initialisation; the constant exists only to have something to initialise.
const bool areManagersChecked = []
{
    engine::DataReader::AddCheck(&InventoryManager::StaticType, FindInventoryFault);
    engine::DataReader::AddCheck(&MenuManager::StaticType, FindMenuFault);
    engine::DataReader::AddCheck(&VariablesManager::StaticType, FindVariablesFault);
    engine::DataReader::AddCheck(&SpeechManager::StaticType, FindSpeechFault);
    engine::DataReader::AddCheck(&CursorManager::StaticType, FindCursorFault);
    return true;
}();

} // namespace

} // namespace Vel
