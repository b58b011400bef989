/*
 * Enables or disables one of the project's active inputs, which it looks up by ID in the settings
 * manager.
 */
#include "actions/input/ActionInputActive.h"
#include "engine/reflect/Register.h"
#include "interaction/input/ActiveInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::ActionInputActive)

namespace Vel
{

std::shared_ptr<ActionInputActive> ActionInputActive::CreateNew(int activeInputID, ChangeType changeType)
{
    const auto step = Action::CreateNew<ActionInputActive>();
    step->activeInputID = activeInputID;
    // Any change type other than Enable disables the input.
    step->newState = changeType == ChangeType::Enable;
    return step;
}

float ActionInputActive::Run()
{
    ActiveInput* input = KickStarter::settingsManager()->GetActiveInput(activeInputID);
    // An unknown ID gives a warning, and the step still ends normally.
    if (input) input->SetIsEnabled(newState);
    else LogWarning("Couldn't find the Active Input with ID=" + std::to_string(activeInputID));
    return 0;
}

} // namespace Vel
