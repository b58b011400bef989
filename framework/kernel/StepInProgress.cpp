/*
 * Chains the running steps through the stack: the constructor notes the step before it and the
 * destructor brings that one back, so steps must end in reverse order.
 */
#include "kernel/StepInProgress.h"
#include "kernel/VelDebug.h"

namespace Vel
{

StepInProgress::StepInProgress(const ActionList* actionList, const Action* action)
    : actionList(actionList), action(action), outer(current)
{
    current = this;
}

StepInProgress::~StepInProgress()
{
    current = outer;
}

std::string StepInProgress::GetSuffix()
{
    return current ? VelDebug::GetActionListSuffix(current->actionList, current->action) : std::string();
}

} // namespace Vel
