/*
 * Answers questions about the catalogue of step classes in AllActions. A step is tied to its entry
 * by comparing its short class name with the entry's fileName; Find does this for most lookups and
 * gives -1 when there is no match. Other methods go by index or by category, and the positions
 * that GetActionSubCategories hands out are turned back into catalogue indices by
 * GetEnabledActionTypeIndex. The default step is kept by class name, and Upgrade fills that name
 * from an older index before it is read.
 */
#include "scripting/ActionsManager.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/Action.h"
#include "scripting/ActionType.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionsManager)

namespace Vel
{

// --- The default step ---

std::string ActionsManager::GetDefaultAction()
{
    return KickStarter::actionsManager()->_GetDefaultAction();
}

std::string ActionsManager::_GetDefaultAction()
{
    // Has to run before the name is read, as older data holds only the index and a new catalogue
    // may hold neither. The name is still empty afterwards only if the catalogue has no entry to
    // take it from.
    Upgrade();
    if (defaultClassName.empty()) VelDebug::LogWarning("Cannot create default Action - no default set.", this);
    return defaultClassName;
}

void ActionsManager::Upgrade()
{
    // A valid index wins over a name that is already there. It is then set to -1, so a second call
    // does not overwrite a name chosen later. With defaultClass 3 the name comes from the fourth
    // entry.
    if (defaultClass >= 0 && defaultClass < GetActionsSize())
    {
        defaultClassName = AllActions[defaultClass]->fileName;
        defaultClass = -1;
    }
    // Without a name the first entry becomes the default, which also covers an index that lies
    // outside the catalogue.
    if (defaultClassName.empty() && !AllActions.empty())
    {
        defaultClassName = AllActions.front()->fileName;
        defaultClass = -1;
    }
}

// --- Steps in the catalogue ---

int ActionsManager::Find(const Action& action) const
{
    // The first entry with the class name wins when a class is listed twice.
    const auto found = std::ranges::find(AllActions, action.GetType().GetShortName(), &ActionType::fileName);
    return found == AllActions.end() ? -1 : static_cast<int>(found - AllActions.begin());
}

int ActionsManager::GetActionTypeIndex(const Action* action) const
{
    if (!action)
    {
        VelDebug::LogWarning("Null Action found.  Was an Action class deleted?");
        return defaultClass;
    }
    const int index = Find(*action);
    return index < 0 ? defaultClass : index;
}

ActionType* ActionsManager::GetActionType(const Action* action) const
{
    if (!action)
    {
        VelDebug::LogWarning("Null Action found.  Was an Action class deleted?");
        return nullptr;
    }
    const int index = Find(*action);
    return index < 0 ? nullptr : AllActions[index].get();
}

std::string ActionsManager::GetActionTypeLabel(const Action* action) const
{
    if (!action) return {};

    const int index = Find(*action);
    // A step without an entry describes itself, so a message still has a category and a title to
    // show.
    return index < 0 ? GetOwnLabel(*action) : AllActions[index]->GetFullTitle();
}

std::string ActionsManager::GetOwnLabel(const Action& action)
{
    return std::string(engine::NameOf(action.Category())) + ": " + action.Title();
}

engine::Color ActionsManager::GetActionTypeColor(const Action* action) const
{
    const int index = action ? Find(*action) : -1;
    // Leaves the GUI colour untouched for an unknown step; only a found entry changes it.
    if (index < 0) return engine::Color::White;

    engine::gui.color = AllActions[index]->color;
    return AllActions[index]->color;
}

int ActionsManager::GetActionSubCategory(const Action* action) const
{
    if (!action) return 0;

    // A class may be listed more than once; the last entry counts.
    const auto isOfClass = [&](const auto& type) { return type->fileName == action->GetType().GetShortName(); };
    // Searches from the back, so the last entry of the class decides the category. A class that
    // isn't listed uses the category that the step itself reports, and then ends at the warning
    // below, since no entry in that category bears its name.
    const auto last = std::find_if(AllActions.rbegin(), AllActions.rend(), isOfClass);
    const ActionCategory category = last == AllActions.rend() ? action->Category() : (*last)->category;

    const std::vector<ActionType*> types = GetActionTypesInCategory(category);
    const auto place = std::find_if(types.begin(), types.end(), isOfClass);
    if (place != types.end()) return static_cast<int>(place - types.begin());

    VelDebug::LogWarning("Error building Action " + action->GetType().GetName());
    return 0;
}

// --- The catalogue itself ---

std::string ActionsManager::GetActionName(int index) const
{
    return index >= 0 && index < GetActionsSize() ? AllActions[index]->fileName : std::string();
}

ActionCategory ActionsManager::GetActionCategory(int index) const
{
    // An index out of range gives a real category, so the result alone does not show that the
    // entry exists.
    return index >= 0 && index < GetActionsSize() ? AllActions[index]->category : ActionCategory::ActionList;
}

bool ActionsManager::IsActionTypeEnabled(int index) const
{
    return index >= 0 && index < GetActionsSize() && AllActions[index]->isEnabled;
}

bool ActionsManager::DoesActionExist(const std::string& className) const
{
    return std::ranges::find(AllActions, className, &ActionType::fileName) != AllActions.end();
}

std::vector<std::string> ActionsManager::GetActionTitles() const
{
    std::vector<std::string> titles;
    for (const auto& type : AllActions)
        titles.push_back(type->title);
    return titles;
}

std::vector<ActionType*> ActionsManager::GetActionTypesInCategory(ActionCategory category) const
{
    std::vector<ActionType*> types;
    for (const auto& type : AllActions)
    {
        // The pointers are borrowed from AllActions, which owns the entries; they must not be kept
        // beyond a change to the catalogue.
        if (type->category == category) types.push_back(type.get());
    }
    return types;
}

std::vector<std::string> ActionsManager::GetActionSubCategories(ActionCategory category) const
{
    std::vector<std::string> titles;
    for (const ActionType* type : GetActionTypesInCategory(category))
    {
        // Disabled entries are left out, so a position in this list is the subCategoryIndex that
        // GetEnabledActionTypeIndex expects.
        if (type->isEnabled) titles.push_back(type->title);
    }
    return titles;
}

int ActionsManager::GetEnabledActionTypeIndex(ActionCategory category, int subCategoryIndex) const
{
    for (int index = 0; index < GetActionsSize(); ++index)
    {
        const ActionType& type = *AllActions[index];
        // The countdown comes last in the condition, so only enabled entries of the category use
        // it up. If those are at 0, 2 and 5, subCategoryIndex 1 passes 0 and returns 2. Without a
        // match the result is 0, the same as for the first entry.
        if (type.category == category && type.isEnabled && subCategoryIndex-- == 0) return index;
    }
    return 0;
}

} // namespace Vel
