#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

/// To copy for a new check.
class ActionCheckTemplate : public ActionCheck
{
    REFLECT(ActionCheckTemplate, ActionCheck)
    STEP(Custom, "Check template", "This is a blank 'Check' Action template.")

public:
    bool CheckCondition() override { return false; }
};

} // namespace Vel
