/*
 * Declares a step that changes what the player may do, with a separate setting for each kind of
 * control. NoChange, the default, leaves the matching lock as it is, so a step can touch one
 * control without knowing the state of the others. Run applies the settings to the active player
 * and leaves cursor and path to its helpers.
 */
#pragma once
#include "actions/LockType.h"
#include "characters/PlayerMoveLock.h"
#include "scripting/Action.h"

namespace Vel
{

class Paths;

/// Takes parts of the control from the player, or gives them back.
class ActionPlayerLock : public Action
{
    REFLECT(ActionPlayerLock, Action, doUpLock, doDownLock, doLeftLock, doRightLock, doRunLock, doJumpLock, freeAimLock,
            cursorState, doGravityLock, doHotspotHeadTurnLock, movePath, lockedPathCanReverse)
    STEP(Player, "Constrain",
         "Locks and unlocks various aspects of Player control. When using Direct or First Person control, can also be "
         "used to specify a Path object to restrict movement to.")

public:
    // Directions; the first one stands for all where the player only says where to go
    LockType doUpLock = LockType::NoChange;
    // Overwritten by Run with doUpLock for the movement methods that know a single lock, as are
    // the next two.
    LockType doDownLock = LockType::NoChange;
    LockType doLeftLock = LockType::NoChange;
    LockType doRightLock = LockType::NoChange;

    PlayerMoveLock doRunLock = PlayerMoveLock::NoChange;
    LockType doJumpLock = LockType::NoChange;
    // Has an effect in first person; otherwise Run skips it.
    LockType freeAimLock = LockType::NoChange;
    LockType cursorState = LockType::NoChange;
    LockType doGravityLock = LockType::NoChange;
    // Skipped for a 2D camera perspective, and when the settings don't let the player face
    // hotspots.
    LockType doHotspotHeadTurnLock = LockType::NoChange;
    engine::Ref<Paths> movePath; ///< that the player can't leave
    // Read together with movePath; without one it does nothing.
    bool lockedPathCanReverse = false;

    using Pointer = std::shared_ptr<ActionPlayerLock>;
    static Pointer CreateNew(LockType movementLock, LockType jumpLock = LockType::NoChange,
                             LockType freeAimLock = LockType::NoChange, LockType cursorLock = LockType::NoChange,
                             PlayerMoveLock movementSpeedLock = PlayerMoveLock::NoChange,
                             LockType gravityLock = LockType::NoChange,
                             LockType hotspotHeadTurnLock = LockType::NoChange, Paths* limitToPath = nullptr);
    static Pointer CreateNew(LockType upMovementLock, LockType downMovementLock, LockType leftMovementLock,
                             LockType rightMovementLock, LockType jumpLock, LockType freeAimLock, LockType cursorLock,
                             PlayerMoveLock movementSpeedLock, LockType gravityLock, LockType hotspotHeadTurnLock,
                             Paths* limitToPath);

    float Run() override;

private:
    void LockCursor() const;
    void LimitToPath(Player& player) const;
    // True if at least one direction setting differs from NoChange, even if the player's flag
    // already has that value.
    bool ChangesMovement() const;
};

} // namespace Vel
