/*
 * Counts the steps that lead to this one and lets the list continue only when the last of them has
 * arrived. Reset works out the count from the endings, and GetNextOutputIndex uses it up, so Reset
 * must come before the list runs.
 */
#include "actions/actionlist/ActionWaitMultiple.h"
#include "engine/reflect/Register.h"
#include "scripting/ActionList.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionWaitMultiple)

namespace Vel
{

void ActionWaitMultiple::Reset(ActionList* actionList)
{
    triggersToWait = arrived = 0;
    const auto& steps = actionList->actions;
    if (!steps.empty() && steps.front().get() == this)
    {
        LogWarning("This Action should not be first in an ActionList, as it will prevent others from running!", this);
        return;
    }

    const int ownIndex =
        static_cast<int>(std::ranges::find(steps, this, &std::shared_ptr<Action>::get) - steps.begin());
    for (int index = 0; index < std::ssize(steps); ++index)
    {
        if (!steps[index] || index == ownIndex) continue;

        steps[index]->Upgrade(); // outputs of older data
        // A step counts once, however many of its endings lead here. With this step at index 2,
        // step 1 continuing and step 0 skipping to 2 make a count of 2.
        triggersToWait += std::ranges::any_of(
            steps[index]->endings,
            [&](const ActionEnd& end)
            {
                return (end.resultAction == ResultAction::Continue && index + 1 == ownIndex) ||
                       (end.resultAction == ResultAction::Skip && actionList->GetTarget(end) == ownIndex);
            });
    }
    Action::Reset(actionList);
}

// Returns -1 to stop the arriving branch and 0 to go on. With a count of 2, the first arrival gets
// -1 and the second gets 0.
int ActionWaitMultiple::GetNextOutputIndex()
{
    ++arrived;
    if (--triggersToWait > 0) return -1;

    arrived = 0;
    triggersToWait = 100; // who comes later stops here
    return 0;
}

} // namespace Vel
