/*
 * Switches the game's systems on or off, and may change the movement method first. IsOnAfter turns
 * a lock and the present state into the new state. Run applies it to StateHandler through a table,
 * then to saving and to keyboard control of menus, which are kept in PlayerMenus and PlayerInput.
 * It is all done in one call, so the step does not wait.
 */
#include "actions/engine/ActionSystemLock.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::ActionSystemLock)

namespace Vel
{

// The parameters share one type, so a swapped pair compiles unnoticed; draggableLock comes last
// here, unlike in the order of the fields.
std::shared_ptr<ActionSystemLock>
ActionSystemLock::CreateNew(LockType cursorLock, LockType inputLock, LockType interactionLock, LockType menuLock,
                            LockType movementLock, LockType cameraLock, LockType triggerLock, LockType playerLock,
                            LockType saveLock, LockType directControlInGameMenusLock, LockType draggableLock)
{
    const auto step = Action::CreateNew<ActionSystemLock>();
    step->cursorLock = cursorLock;
    step->inputLock = inputLock;
    step->interactionLock = interactionLock;
    step->menuLock = menuLock;
    step->movementLock = movementLock;
    step->cameraLock = cameraLock;
    step->triggerLock = triggerLock;
    step->playerLock = playerLock;
    step->saveLock = saveLock;
    step->keyboardGameplayMenusLock = directControlInGameMenusLock;
    step->draggableLock = draggableLock;
    return step;
}

// With Toggle, a system that is on gives false. Enabled gives true and a value besides these three
// gives false, whatever the state was.
static bool IsOnAfter(LockType lock, bool isOn)
{
    return lock == LockType::NoChange ? isOn : lock == LockType::Toggle ? !isOn : lock == LockType::Enabled;
}

float ActionSystemLock::Run()
{
    SettingsManager& settings = *KickStarter::settingsManager();
    PlayerInput* input = KickStarter::playerInput();
    if (changeMovementMethod)
    {
        if (input) input->InitialiseCursorLock(newMovementMethod);
        settings.ChangeMovement(newMovementMethod);
    }

    // Pairs a lock with the getter and setter of its system, so a further system takes one more
    // row.
    struct Row
    {
        LockType lock;
        bool (StateHandler::*isOn)() const;
        void (StateHandler::*set)(bool state);
    };
    StateHandler& systems = *KickStarter::stateHandler();
    for (const auto& [lock, isOn, set] : std::initializer_list<Row>{
             {cursorLock, &StateHandler::CursorSystemIsEnabled, &StateHandler::SetCursorSystem},
             {inputLock, &StateHandler::InputSystemIsEnabled, &StateHandler::SetInputSystem},
             {interactionLock, &StateHandler::InteractionSystemIsEnabled, &StateHandler::SetInteractionSystem},
             {draggableLock, &StateHandler::DraggableSystemIsEnabled, &StateHandler::SetDraggableSystem},
             {menuLock, &StateHandler::MenuSystemIsEnabled, &StateHandler::SetMenuSystem},
             {movementLock, &StateHandler::MovementSystemIsEnabled, &StateHandler::SetMovementSystem},
             {cameraLock, &StateHandler::CameraSystemIsEnabled, &StateHandler::SetCameraSystem},
             {triggerLock, &StateHandler::TriggerSystemIsEnabled, &StateHandler::SetTriggerSystem},
             {playerLock, &StateHandler::PlayerSystemIsEnabled, &StateHandler::SetPlayerSystem}})
    {
        // The getter is asked only now, so a toggle sees what earlier rows have changed. With
        // NoChange the setter is not called at all.
        if (lock != LockType::NoChange) (systems.*set)(IsOnAfter(lock, (systems.*isOn)()));
    }

    PlayerMenus& menus = *KickStarter::playerMenus();
    // PlayerMenus keeps the opposite, whether saving is prevented, hence both negations. If saving
    // is prevented, Toggle turns a state of false into true, and SetPreventSaving gets false.
    menus.SetPreventSaving(!IsOnAfter(saveLock, !menus.PreventSaving()));
    if (input && settings.inputMethod != InputMethod::TouchScreen)
    {
        input->SetCanKeyboardControlMenusDuringGameplay(
            IsOnAfter(keyboardGameplayMenusLock, input->CanKeyboardControlMenusDuringGameplay()));
    }
    return 0;
}

} // namespace Vel
