/*
 * Tests a container's stock of one item, either against a count condition or for at least one.
 * AssignValues selects the container that CheckCondition then reads.
 */
#include "actions/container/ActionContainerCheck.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionContainerCheck)

namespace Vel
{

void ActionContainerCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, invParameterID);
    if (useActive) runtimeContainer = KickStarter::playerInput()->activeContainer;
    else bind(runtimeContainer, container, constantID, parameterID);
}

bool ActionContainerCheck::CheckCondition()
{
    // Without a container the check fails, even for a condition such as equal to 0.
    if (!runtimeContainer) return false;

    const int count = runtimeContainer->GetCount(invID);
    // With 3 held and the default of equal to 1, the count test fails while the plain test passes.
    return doCount ? Holds(intCondition, count, intValue) : count > 0;
}

} // namespace Vel
