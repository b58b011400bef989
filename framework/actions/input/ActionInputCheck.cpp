/*
 * Tests a button, an axis or a recent click against what the player input reports. Run makes the
 * step take two visits, with a pause between them. CheckCondition reads the input at the moment it
 * is called and remembers nothing.
 */
#include "actions/input/ActionInputCheck.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInputCheck)

namespace Vel
{

std::shared_ptr<ActionInputCheck> ActionInputCheck::CreateNew_Button(const std::string& buttonName)
{
    const auto step = Action::CreateNew<ActionInputCheck>();
    step->inputName = buttonName;
    return step;
}

std::shared_ptr<ActionInputCheck> ActionInputCheck::CreateNew_Axis(const std::string& axisName, float axisValue,
                                                                   IntCondition condition)
{
    const auto step = Action::CreateNew<ActionInputCheck>();
    step->checkType = InputCheckType::Axis;
    step->inputName = axisName;
    step->axisValue = axisValue;
    step->axisCondition = condition;
    return step;
}

std::shared_ptr<ActionInputCheck> ActionInputCheck::CreateNew_TapOrClick(bool requireDoubleClick)
{
    const auto step = Action::CreateNew<ActionInputCheck>();
    step->checkType = requireDoubleClick ? InputCheckType::DoubleTapOrClick : InputCheckType::SingleTapOrClick;
    return step;
}

void ActionInputCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(inputName, parameterID);
}

float ActionInputCheck::Run()
{
    // The first call turns isRunning on and asks for a pause; the second turns it off and returns
    // 0, which ends the wait and leaves the step ready for another run.
    isRunning = !isRunning;
    return isRunning ? defaultPauseTime : 0;
}

bool ActionInputCheck::CheckCondition()
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input) return false;

    switch (checkType)
    {
    // An empty name gives false, so the input isn't asked for a nameless button or axis.
    case InputCheckType::Button: return !inputName.empty() && input->InputGetButton(inputName);
    case InputCheckType::Axis:
        return !inputName.empty() && Holds(axisCondition, input->InputGetAxis(inputName), axisValue);
    case InputCheckType::SingleTapOrClick: return input->ClickedRecently(false);
    case InputCheckType::DoubleTapOrClick: return input->ClickedRecently(true);
    }
    // Reached when checkType holds none of the four values above.
    return false;
}

} // namespace Vel
