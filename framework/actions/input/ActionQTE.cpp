/*
 * Runs a quick-time event as a step of an action list and keeps whether the player won. Create
 * fills in what the types have in common, and the CreateNew methods add the rest. AssignValues
 * clears the last result, then the first Run shows the menu and starts the event in PlayerQTE.
 * Later calls wait until the event is over, record the outcome in isWon and hide the menu. Reset
 * and Skip can end an event early, and then turn the menu off as well.
 */
#include "actions/input/ActionQTE.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerQTE.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionQTE)

namespace Vel
{

ActionQTE::Pointer ActionQTE::Create(QTEType type, const std::string& inputName, float duration, bool wrongKeyFails,
                                     const std::string& menuName, bool animateUI)
{
    const auto step = Action::CreateNew<ActionQTE>();
    step->qteType = type;
    step->inputName = inputName;
    step->duration = duration;
    step->wrongKeyFails = wrongKeyFails;
    step->menuName = menuName;
    step->animateUI = animateUI;
    return step;
}

ActionQTE::Pointer ActionQTE::CreateNew_SingleKeypress(const std::string& inputButtonName, float duration,
                                                       bool wrongButtonFails, const std::string& menuToDisplay,
                                                       bool animateUI)
{
    return Create(QTEType::SingleKeypress, inputButtonName, duration, wrongButtonFails, menuToDisplay, animateUI);
}

ActionQTE::Pointer ActionQTE::CreateNew_SingleAxis(const std::string& inputAxisName, float duration,
                                                   float axisThreshold, bool wrongDirectionFails,
                                                   const std::string& menuToDisplay, bool animateUI)
{
    const auto step =
        Create(QTEType::SingleAxis, inputAxisName, duration, wrongDirectionFails, menuToDisplay, animateUI);
    step->axisThreshold = axisThreshold;
    return step;
}

ActionQTE::Pointer ActionQTE::CreateNew_HoldKey(const std::string& inputButtonName, float duration,
                                                float requiredDuration, bool wrongButtonFails,
                                                const std::string& menuToDisplay, bool animateUI)
{
    const auto step = Create(QTEType::HoldKey, inputButtonName, duration, wrongButtonFails, menuToDisplay, animateUI);
    step->holdDuration = requiredDuration;
    return step;
}

ActionQTE::Pointer ActionQTE::CreateNew_ButtonMash(const std::string& inputButtonName, float duration,
                                                   int requiredPresses, float cooldownTime, bool wrongButtonFails,
                                                   const std::string& menuToDisplay, bool animateUI)
{
    const auto step =
        Create(QTEType::ButtonMash, inputButtonName, duration, wrongButtonFails, menuToDisplay, animateUI);
    step->targetPresses = requiredPresses;
    // A negative time means no cooldown: -1 turns it off, while 0 still turns it on.
    step->doCooldown = cooldownTime >= 0;
    step->cooldownTime = cooldownTime;
    return step;
}

void ActionQTE::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuName, menuNameParameterID);
    bind(inputName, inputNameParameterID);
    bind(verticalInputName, verticalInputNameParameterID);
    bind(duration, durationParameterID);
    bind(targetPresses, targetPressesParameterID);
    bind(targetRotations, targetRotationsParameterID);
    // Run can return without starting an event, and a win from an earlier run must not count then.
    isWon = false;
}

bool ActionQTE::CanBeDone() const
{
    const bool isTouch = KickStarter::settingsManager()->inputMethod == InputMethod::TouchScreen;
    // A touch screen can do without an input name, but not for a single axis. An event with a
    // limit needs a duration above 0, so 0 is refused unless it runs indefinitely.
    const bool isTouchEnough = isTouch && qteType != QTEType::SingleAxis;
    return KickStarter::playerQTE() && (!inputName.empty() || isTouchEnough) && (runIndefinitely || duration > 0);
}

float ActionQTE::Run()
{
    if (isRunning)
    {
        PlayerQTE* qte = KickStarter::playerQTE();
        // PlayerQTE can be gone by now, or the event over. Both end the wait, and without
        // PlayerQTE the event isn't won.
        if (qte && qte->QTEIsActive())
        {
            if (IsDriven(qte)) return defaultPauseTime;
            qte->Lose(); // nobody can answer it any more
        }
        isRunning = false;
        // Read after a possible Lose above, so that the outcome of an abandoned event is taken
        // into account.
        isWon = qte && qte->GetState() == QTEState::Win;
        TurnOffMenu();
        return 0;
    }
    // When the event can't be done, the menu isn't turned on and isWon stays false.
    if (!CanBeDone()) return 0;

    Menu* menu = menuName.empty() ? nullptr : PlayerMenus::GetMenuWithName(menuName);
    if (menu) menu->TurnOn();
    // A start that is refused must not leave the end of an earlier event.
    KickStarter::playerQTE()->KillQTE();
    // The menu is already on here. Without animateUI the event gets no animator, even if the menu
    // has one.
    StartEvent(animateUI ? FindAnimator(menu) : nullptr);
    isRunning = true;
    return defaultPauseTime;
}

engine::Animator* ActionQTE::FindAnimator(const Menu* menu) const
{
    const engine::Canvas* canvas = menu ? menu->RuntimeCanvas() : nullptr;
    return canvas ? canvas->Owner().GetComponentInChildren<engine::Animator>() : nullptr;
}

void ActionQTE::StartEvent(engine::Animator* animator) const
{
    PlayerQTE& qte = *KickStarter::playerQTE();
    // -1 stands for no time limit: a duration of 3 is passed as 3 or, when the event runs
    // indefinitely, as -1.
    const float length = runIndefinitely ? -1 : duration;
    switch (qteType)
    {
    case QTEType::SingleKeypress: return qte.StartSinglePressQTE(inputName, length, animator, wrongKeyFails);
    case QTEType::HoldKey:
        return qte.StartHoldKeyQTE(inputName, length, holdDuration, qteHoldReleaseBehaviour, animator, wrongKeyFails);
    case QTEType::ButtonMash:
        return qte.StartButtonMashQTE(inputName, length, targetPresses, doCooldown, cooldownTime, animator,
                                      wrongKeyFails);
    case QTEType::SingleAxis: return qte.StartSingleAxisQTE(inputName, length, axisThreshold, animator, wrongKeyFails);
    case QTEType::ThumbstickRotation:
        return qte.StartThumbstickRotationQTE(inputName, verticalInputName, length, targetRotations,
                                              rotationIsClockwise, animator, wrongKeyFails);
    }
}

void ActionQTE::Reset(ActionList* actionList)
{
    PlayerQTE* qte = KickStarter::playerQTE();
    // Done while this step waits for its event; otherwise an event that another step started is
    // left alone.
    if (isRunning && qte) qte->KillQTE();
    if (isRunning) TurnOffMenu();
    // Comes last, so that isRunning still shows above whether an event was under way.
    Action::Reset(actionList);
}

void ActionQTE::Skip()
{
    if (PlayerQTE* qte = KickStarter::playerQTE()) qte->SkipQTE();
    TurnOffMenu();
    // A skipped event counts as won, whatever its state was.
    isWon = true;
}

void ActionQTE::TurnOffMenu() const
{
    // An empty name means no menu, and a name that isn't found is passed over.
    if (Menu* menu = menuName.empty() ? nullptr : PlayerMenus::GetMenuWithName(menuName)) menu->TurnOff();
}

} // namespace Vel
