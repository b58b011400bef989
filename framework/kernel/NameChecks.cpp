/*
 * Checks records read from data for references to items, menus, scenes and the like that the
 * project doesn't have. Two tables pair a field name with a lookup, and a third pairs menu fields
 * with element fields. CheckNames finds such fields in a record by reflection and reports those
 * that lead nowhere. The constant at the end hooks it into the DataReader for six classes. The
 * managers must be assigned before the records are read, or nothing is checked.
 */
#include "engine/reflect/DataReader.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/input/ActiveInput.h"
#include "inventory/InventoryManager.h"
#include "inventory/Recipe.h"
#include "kernel/ChooseSceneBy.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "navigation/PlayerStart.h"
#include "scripting/Action.h"
#include "scripting/Timer.h"
#include "scripting/VariableLocation.h"
#include "scripting/VariablesManager.h"
#include "speech/ButtonDialog.h"
#include <algorithm>

// Things that data names by a number or a text, and that don't exist. It is told when the files are read.

namespace Vel
{

namespace
{

using Report = engine::DataReader::ReportFault;

// A field holding a number, the word for its target in the report, and the test whether that
// target exists.
struct Numbered
{
    std::string_view field;
    std::string what;
    bool (*exists)(int number);
};
bool IsItem(int id)
{
    return KickStarter::inventoryManager()->GetItem(id);
}
bool IsPlayer(int id)
{
    SettingsManager* settings = KickStarter::settingsManager();
    // Without player switching the ID isn't looked up, so any number passes.
    return settings->playerSwitching != PlayerSwitching::Allow || settings->GetPlayerTemplate(id);
}
bool IsActiveInput(int id)
{
    ActiveInput::Upgrade(); // those without an ID get theirs
    return KickStarter::settingsManager()->GetActiveInput(id);
}
// Several fields may share one lookup, as invID and resultID do. A further field needs just a row
// here, provided it is an int.
const Numbered numberedThings[] = {
    {"invID", "item", IsItem},
    {"resultID", "item", IsItem},
    {"linkedInventoryID", "item", IsItem},
    {"documentID", "document", [](int id) { return KickStarter::inventoryManager()->GetDocument(id) != nullptr; }},
    {"objectiveID", "objective", [](int id) { return KickStarter::inventoryManager()->GetObjective(id) != nullptr; }},
    {"variableID", "global variable",
     [](int id) { return KickStarter::variablesManager()->GetVariable(id) != nullptr; }},
    {"varID", "global variable", [](int id) { return KickStarter::variablesManager()->GetVariable(id) != nullptr; }},
    {"timerID", "timer", [](int id) { return KickStarter::variablesManager()->GetTimer(id) != nullptr; }},
    {"activeInputID", "active input", IsActiveInput},
    {"iconID", "verb", [](int id) { return KickStarter::cursorManager()->GetCursorIconFromID(id) != nullptr; }},
    {"playerID", "player", IsPlayer},
};

struct Titled
{
    std::string_view field;
    std::string place;
    bool (*exists)(const std::string& name);
};
Menu* FindMenu(const std::string& title)
{
    const auto& menus = KickStarter::menuManager()->menus;
    // The list may hold empty entries, which are passed over; of two menus with one title the
    // first is taken.
    const auto found = std::ranges::find_if(menus, [&](const Menu* menu) { return menu && menu->title == title; });
    return found == menus.end() ? nullptr : found->Get();
}
bool IsMenu(const std::string& title)
{
    return FindMenu(title);
}
bool IsScene(const std::string& name)
{
    return engine::scenes.GetBuildIndex(name) >= 0;
}
const Titled titledThings[] = {
    {"menuToChange", "the menus", IsMenu},
    {"menuToCheck", "the menus", IsMenu},
    {"menuName", "the menus", IsMenu},
    {"switchMenuTitle", "the menus", IsMenu},
    {"sceneName", "the project's 'scenes'", IsScene},
    {"newSceneName", "the project's 'scenes'", IsScene},
    {"previousSceneName", "the project's 'scenes'", IsScene},
};

/// Beside each menu, what is meant in it.
const std::pair<std::string_view, std::string_view> elementsOfMenus[] = {{"menuToChange", "elementToChange"},
                                                                         {"menuToCheck", "elementToCheck"},
                                                                         {"menuName", "elementName"},
                                                                         {"menuName", "containerElementName"},
                                                                         {"menuName", "documentElementName"}};

template <class T>
const T* FindValue(const engine::Object& record, std::string_view name)
{
    const engine::Field* field = record.GetType().FindField(name);
    // A field of the same name but another type is treated as absent, which keeps the cast below
    // valid.
    if (!field || field->type != &engine::FieldTypeOf<T>()) return nullptr;
    // In() wants a changeable object; the const_cast only serves that call, as the value is handed
    // back as const.
    return static_cast<const T*>(field->In(const_cast<engine::Object*>(&record)));
}

/// Fields with these names mean the same in every class. One that was left alone may not count.
template <class T>
void CheckNames(const T& record, const Report& report)
{
    // The lookups use the managers without asking whether they are there.
    if (!KickStarter::GetMissingManagers().empty()) return;

    const auto* location = FindValue<VariableLocation>(record, "location");
    // A class without a location can only mean global variables. With a location other than
    // Global, variableID belongs to another list and isn't looked up.
    const bool isGlobal = !location || *location == VariableLocation::Global;
    for (const Numbered& thing : numberedThings)
    {
        const int* number = FindValue<int>(record, thing.field);
        const bool isOther = !isGlobal && thing.field == "variableID";
        if (!number || *number < 0 || isOther || thing.exists(*number)) continue;

        const std::unique_ptr<engine::Object> untouched(record.GetType().Create());
        // A fresh record of the class tells the default. Where timerID starts at 0 and there are
        // no timers, an untouched 0 passes, while a 5 is reported as 'there is no timer with the
        // timerID 5'.
        if (*number != *FindValue<int>(*untouched, thing.field))
            report("there is no " + thing.what + " with the " + std::string(thing.field) + " " +
                   std::to_string(*number));
    }
    for (const Titled& thing : titledThings)
    {
        const auto* name = FindValue<std::string>(record, thing.field);
        // Text with a '[' may hold a token that is replaced in play, so the final name isn't known
        // yet.
        const bool hasToken = name && name->find('[') != std::string::npos;
        if (name && !name->empty() && !hasToken && !thing.exists(*name))
            report(std::string(thing.field) + ": there is no '" + *name + "' among " + thing.place);
    }
    for (const auto& [menuField, elementField] : elementsOfMenus)
    {
        const auto* menuName = FindValue<std::string>(record, menuField);
        const auto* element = FindValue<std::string>(record, elementField);
        // An unknown menu gives null and no second report, as its name was dealt with in the loop
        // above.
        const Menu* menu = menuName && element && !element->empty() ? FindMenu(*menuName) : nullptr;
        if (menu && element->find('[') == std::string::npos && !menu->GetElementWithName(*element))
            report(std::string(elementField) + ": the menu '" + *menuName + "' has no element '" + *element + "'");
    }

    const auto* sceneName = FindValue<std::string>(record, "sceneName");
    const auto* chooseSceneBy = FindValue<ChooseSceneBy>(record, "chooseSceneBy");
    if (sceneName && !sceneName->empty() && chooseSceneBy && *chooseSceneBy == ChooseSceneBy::Number)
        report("the 'sceneName' counts only with \"chooseSceneBy\": \"Name\"");
}

// Initialising this constant is what registers the checks, one CheckNames for each class. The &&
// goes on only while AddCheck returns true.
const bool areNamesChecked =
    engine::DataReader::AddCheck(CheckNames<Action>) && engine::DataReader::AddCheck(CheckNames<MenuElement>) &&
    engine::DataReader::AddCheck(CheckNames<PlayerStart>) && engine::DataReader::AddCheck(CheckNames<Recipe>) &&
    engine::DataReader::AddCheck(CheckNames<Timer>) && engine::DataReader::AddCheck(CheckNames<ButtonDialog>);

} // namespace

} // namespace Vel
