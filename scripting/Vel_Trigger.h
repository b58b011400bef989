#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

/// A script that runs when something enters, stays in or leaves a region.
class Vel_Trigger : public ActionList
{
    REFLECT(Vel_Trigger, ActionList)

public:
    /// Once a frame.
    void _Update() {}
};

} // namespace Vel
