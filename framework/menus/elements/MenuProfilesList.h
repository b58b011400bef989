#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

/// Lists the profiles of the device's players, to switch to one.
class MenuProfilesList : public MenuListElement
{
    REFLECT(MenuProfilesList, MenuListElement, showActive, fixedOption)

public:
    bool showActive = true;   ///< among the others
    bool fixedOption = false; ///< only one certain profile
};

} // namespace Vel
