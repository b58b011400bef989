#pragma once
#include "scripting/ActionListAsset.h"

namespace Vel
{

/// A script of menus.
class MenuActionList : public ActionListAsset
{
    REFLECT(MenuActionList, ActionListAsset)
};

} // namespace Vel
