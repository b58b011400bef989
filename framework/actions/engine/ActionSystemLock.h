/*
 * Holds a lock for each system and an optional new movement method, which Run applies together. A
 * lock left at NoChange keeps its system as it is, so only the locks that are set have an effect.
 */
#pragma once
#include "actions/LockType.h"
#include "kernel/MovementMethod.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionSystemLock : public Action
{
    REFLECT(ActionSystemLock, Action, changeMovementMethod, newMovementMethod, cursorLock, inputLock, interactionLock,
            draggableLock, menuLock, movementLock, cameraLock, triggerLock, playerLock, saveLock,
            keyboardGameplayMenusLock)
    STEP(Engine, "Manage systems",
         "Enables and disables individual systems within Velmora, such as Interactions. Can also be used to change the "
         "'Movement method', as set in the Settings Manager, but note that this change will not be recorded in save "
         "games.")

public:
    // newMovementMethod is ignored unless this is set, so its default does not force
    // point-and-click on a game.
    bool changeMovementMethod = false;
    MovementMethod newMovementMethod = MovementMethod::PointAndClick;
    LockType cursorLock = LockType::NoChange;
    LockType inputLock = LockType::NoChange;
    LockType interactionLock = LockType::NoChange;
    LockType draggableLock = LockType::NoChange;
    LockType menuLock = LockType::NoChange;
    LockType movementLock = LockType::NoChange;
    LockType cameraLock = LockType::NoChange;
    LockType triggerLock = LockType::NoChange;
    LockType playerLock = LockType::NoChange;
    // Enabled here means that PlayerMenus no longer prevents saving.
    LockType saveLock = LockType::NoChange;                  ///< whether the player can save
    // Has no effect with touch screen input or when there is no PlayerInput.
    LockType keyboardGameplayMenusLock = LockType::NoChange; ///< whether keys move through menus during gameplay

    static std::shared_ptr<ActionSystemLock>
    CreateNew(LockType cursorLock = LockType::NoChange, LockType inputLock = LockType::NoChange,
              LockType interactionLock = LockType::NoChange, LockType menuLock = LockType::NoChange,
              LockType movementLock = LockType::NoChange, LockType cameraLock = LockType::NoChange,
              LockType triggerLock = LockType::NoChange, LockType playerLock = LockType::NoChange,
              LockType saveLock = LockType::NoChange, LockType directControlInGameMenusLock = LockType::NoChange,
              LockType draggableLock = LockType::NoChange);
    // A MovementMethod as first argument selects this form. The locks after it are passed on in
    // the order of the function above, and those left out stay NoChange: the arguments
    // PointAndClick, NoChange, Enabled set the movement method and inputLock, the second lock, and
    // leave the rest.
    template <class... Locks>
    static std::shared_ptr<ActionSystemLock> CreateNew(MovementMethod newMovementMethod, Locks... locks)
    {
        const auto step = CreateNew(locks...);
        step->changeMovementMethod = true;
        step->newMovementMethod = newMovementMethod;
        return step;
    }

    float Run() override;
};

} // namespace Vel
