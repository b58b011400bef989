#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

/// What happens when the player does something with a hotspot.
class Interaction : public ActionList
{
    REFLECT(Interaction, ActionList)
};

} // namespace Vel
