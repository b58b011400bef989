#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

/// Lists saved games, to save into, to load or to import.
class MenuSavesList : public MenuListElement
{
    REFLECT(MenuSavesList, MenuListElement)
};

} // namespace Vel
