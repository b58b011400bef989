/*
 * Passes a simulated button press or axis value on to the player input.
 */
#include "actions/input/ActionInputSimulate.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInputSimulate)

namespace Vel
{

void ActionInputSimulate::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(inputAxis, inputAxisParameterID);
}

float ActionInputSimulate::Run()
{
    // Without a player input nothing is simulated, and the step ends at once either way.
    if (PlayerInput* input = KickStarter::playerInput()) input->SimulateInput(simulateInput, inputAxis, simulateValue);
    return 0;
}

} // namespace Vel
