#pragma once
#include <optional>
#include <string>

namespace Vel
{

/// A profile by its place among those that exist.
struct ListedProfile
{
    int index = 0;
    bool includeActive = true; ///< the active one counts

    /// What stands in the slot of a menu, which may be scrolled; the slot itself when no such menu is named. None,
    /// after a warning that calls the element `kind`, when it shows one certain profile only.
    static std::optional<ListedProfile> Find(int slot, const std::string& menuName, const std::string& elementName,
                                             const std::string& kind);
};

} // namespace Vel
