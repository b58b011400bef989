#pragma once
#include "scripting/ActionListAsset.h"

namespace Vel
{

/// A script of items.
class InvActionList : public ActionListAsset
{
    REFLECT(InvActionList, ActionListAsset)
};

} // namespace Vel
