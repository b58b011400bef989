/*
 * Turns a slot of a profiles menu into a place among the profiles, by adding how far the list is
 * scrolled and taking over whether that list counts the active profile.
 */
#include "actions/save/ListedProfile.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuProfilesList.h"

namespace Vel
{

std::optional<ListedProfile> ListedProfile::Find(int slot, const std::string& menuName, const std::string& elementName,
                                                 const std::string& kind)
{
    // Both names are needed to look the list up. Without them the bare slot is used, and the
    // active profile counts by default.
    if (menuName.empty() || elementName.empty())
    {
        VelDebug::LogWarning("No ProfilesList element referenced when trying to delete profile slot " +
                             std::to_string(slot));
        return ListedProfile{slot};
    }
    const auto* list = engine::Cast<MenuProfilesList>(PlayerMenus::GetElementWithName(menuName, elementName));
    if (!list)
    {
        VelDebug::LogWarning("Cannot find ProfilesList element '" + elementName + "' in Menu '" + menuName + "'.");
        return ListedProfile{slot};
    }
    if (list->fixedOption)
    {
        VelDebug::LogWarning("Cannot refer to " + kind + " " + elementName + " in Menu " + menuName +
                             ", as it lists a fixed profile ID only!");
        return std::nullopt;
    }
    // Slot 1 of a list scrolled by 3 gives index 4.
    return ListedProfile{slot + list->offset, list->showActive};
}

} // namespace Vel
