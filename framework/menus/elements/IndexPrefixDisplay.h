#pragma once
#include "engine/reflect/EnumNames.h"
#include <string>

namespace Vel
{

/// The number before each entry of a list.
enum class IndexPrefixDisplay
{
    None,
    GlobalOrder, ///< in the whole list
    DisplayOrder ///< among those that show
};
ENUM_NAMES(IndexPrefixDisplay, None, GlobalOrder, DisplayOrder)

/// The entry has this index in the whole list, and the slot among those that show.
inline std::string AddIndexNumber(const std::string& label, IndexPrefixDisplay display, int index, int slot)
{
    if (display == IndexPrefixDisplay::None) return label;
    return std::to_string((display == IndexPrefixDisplay::GlobalOrder ? index : slot) + 1) + ". " + label;
}

} // namespace Vel
