/*
 * Opens a container through Interact, or puts it into a named inventory box. AssignParentList
 * supplies the local variables for expanding the names, so it must come before AssignValues, which
 * finds the container and the box for Run.
 */
#include "actions/container/ActionContainerOpen.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "kernel/KickStarter.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionContainerOpen)

namespace Vel
{

void ActionContainerOpen::AssignParentList(ActionList* list)
{
    localVariables = LocalVariablesOf(list);
}

void ActionContainerOpen::AssignValues(const ActionParameters& parameters)
{
    // Drops the box of an earlier run, which the returns below would otherwise leave in place.
    runtimeInventoryBox = nullptr;
    if (useActive)
    {
        runtimeContainer = KickStarter::playerInput()->activeContainer;
        return;
    }
    const FieldBinder bind(parameters);
    bind(runtimeContainer, container, constantID, parameterID);
    bind(menuName, menuParameterID);
    bind(containerElementName, elementParameterID);
    if (!setElement) return;

    // The expanded names are passed on and not stored, so tokens in the fields are resolved afresh
    // each time.
    runtimeInventoryBox = engine::Cast<MenuInventoryBox>(
        PlayerMenus::GetElementWithName(ExpandName(menuName, localVariables, parameters),
                                        ExpandName(containerElementName, localVariables, parameters)));
}

float ActionContainerOpen::Run()
{
    if (!runtimeContainer || !runtimeContainer->IsActiveAndEnabled()) return 0;

    // useActive outranks setElement, as AssignValues looks up no box for the open container.
    if (!setElement || useActive) runtimeContainer->Interact();
    else if (runtimeInventoryBox) runtimeInventoryBox->SetOverrideContainer(runtimeContainer);
    else LogWarning("Could not find InventoryBox to assign Container");
    return 0;
}

} // namespace Vel
