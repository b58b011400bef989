/*
 * Finds the save that a menu slot shows, and moves old label variables into text tokens.
 */
#include "actions/save/SaveSlotChoice.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuSavesList.h"

namespace Vel
{

int GetListedSaveIndex(int slot, const std::string& menuName, const std::string& elementName)
{
    if (menuName.empty() || elementName.empty()) return slot;

    const auto* list = engine::Cast<MenuSavesList>(PlayerMenus::GetElementWithName(menuName, elementName));
    if (list) return slot + list->offset;

    VelDebug::LogWarning("Cannot find SavesList element '" + elementName + "' in Menu '" + menuName + "'.");
    return slot;
}

void UpgradeLabel(std::string& label, int& variableID)
{
    // A label that has text wins over the variable. Otherwise variable 5 becomes "[var:5]", and
    // the ID drops to -1, so a second call changes nothing.
    if (!label.empty() || variableID < 0) return;

    label = "[var:" + std::to_string(variableID) + "]";
    variableID = -1;
}

} // namespace Vel
