#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

/// A script that others start: a scene, another script or the game's code.
class Cutscene : public ActionList
{
    REFLECT(Cutscene, ActionList)
};

} // namespace Vel
