/*
 * Applies a set of locks to the active player: movement, jumping, aiming, cursor, pace, gravity,
 * head turning and path. Run first evens out the four directions where the movement method knows
 * just one lock, then writes the player's flags through ApplyLock. LockCursor and LimitToPath deal
 * with the input and with the path the player is on. Some locks are skipped if the movement method
 * or the camera has no use for them.
 */
#include "actions/player/ActionPlayerLock.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/Paths.h"

REGISTER_TYPE(Vel::ActionPlayerLock)

namespace Vel
{
namespace
{

// The setting speaks of the control and the flag of its lock, so they are opposites: Enabled
// clears isLocked and Disabled sets it. Toggle depends on the current flag, so running the same
// step twice restores it.
void ApplyLock(LockType lock, bool& isLocked)
{
    switch (lock)
    {
    case LockType::Enabled: isLocked = false; break;
    case LockType::Disabled: isLocked = true; break;
    case LockType::Toggle: isLocked = !isLocked; break;
    case LockType::NoChange: break;
    }
}

/// The player says where to go, and not in which direction.
bool HasSingleMovementLock(MovementMethod method)
{
    // These methods are the ones for which Run copies doUpLock over the other three directions.
    return method == MovementMethod::PointAndClick || method == MovementMethod::Drag ||
           method == MovementMethod::StraightToCursor;
}

} // namespace

// --- Making steps ---

ActionPlayerLock::Pointer ActionPlayerLock::CreateNew(LockType movementLock, LockType jumpLock, LockType freeAimLock,
                                                      LockType cursorLock, PlayerMoveLock movementSpeedLock,
                                                      LockType gravityLock, LockType hotspotHeadTurnLock,
                                                      Paths* limitToPath)
{
    // The one movement lock is passed for up, down, left and right alike.
    return CreateNew(movementLock, movementLock, movementLock, movementLock, jumpLock, freeAimLock, cursorLock,
                     movementSpeedLock, gravityLock, hotspotHeadTurnLock, limitToPath);
}

ActionPlayerLock::Pointer ActionPlayerLock::CreateNew(LockType upMovementLock, LockType downMovementLock,
                                                      LockType leftMovementLock, LockType rightMovementLock,
                                                      LockType jumpLock, LockType freeAimLock, LockType cursorLock,
                                                      PlayerMoveLock movementSpeedLock, LockType gravityLock,
                                                      LockType hotspotHeadTurnLock, Paths* limitToPath)
{
    const auto step = Action::CreateNew<ActionPlayerLock>();
    step->doUpLock = upMovementLock;
    step->doDownLock = downMovementLock;
    step->doLeftLock = leftMovementLock;
    step->doRightLock = rightMovementLock;
    step->doJumpLock = jumpLock;
    step->freeAimLock = freeAimLock;
    step->cursorState = cursorLock;
    step->doRunLock = movementSpeedLock;
    step->doGravityLock = gravityLock;
    step->doHotspotHeadTurnLock = hotspotHeadTurnLock;
    step->movePath = limitToPath;
    return step;
}

// --- Its run ---

float ActionPlayerLock::Run()
{
    Player* player = KickStarter::player();
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!player)
    {
        LogWarning("No Player found!");
        return 0;
    }
    // Has to come before the locks and before LimitToPath, which asks ChangesMovement about the
    // same fields. With doUpLock at NoChange and doLeftLock at Disabled, all four become NoChange
    // here, so nothing is locked and a found path isn't ended. The fields themselves are
    // overwritten, so the step keeps the copied values.
    if (HasSingleMovementLock(settings->movementMethod)) doDownLock = doLeftLock = doRightLock = doUpLock;
    ApplyLock(doUpLock, player->upMovementLocked);
    ApplyLock(doDownLock, player->downMovementLocked);
    ApplyLock(doLeftLock, player->leftMovementLocked);
    ApplyLock(doRightLock, player->rightMovementLocked);
    // With point-and-click the jump lock is left as it was.
    if (settings->movementMethod != MovementMethod::PointAndClick) ApplyLock(doJumpLock, player->jumpingLocked);
    if (settings->IsInFirstPerson()) ApplyLock(freeAimLock, player->freeAimLocked);
    LockCursor();
    if (doRunLock != PlayerMoveLock::NoChange) player->runningLocked = doRunLock;

    LimitToPath(*player);
    // The flag means no gravity, so Disabled turns gravity off for the player and Enabled brings
    // it back.
    ApplyLock(doGravityLock, player->ignoreGravity);
    if (SceneSettings::CameraPerspective() != CameraPerspective::TwoD && settings->playerFacesHotspots)
        ApplyLock(doHotspotHeadTurnLock, player->LockHotspotHeadTurning);
    return 0;
}

void ActionPlayerLock::LockCursor() const
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input || cursorState == LockType::NoChange) return;

    // Toggle needs its own call, as the other one takes the wanted state and can't flip the
    // current one.
    if (cursorState == LockType::Toggle) input->ToggleCursor();
    else input->SetInGameCursorState(cursorState == LockType::Enabled);
}

void ActionPlayerLock::LimitToPath(Player& player) const
{
    // A given path takes precedence: the player is put at its start, and the pace handling below
    // is skipped.
    if (movePath)
    {
        player.SetLockedPath(movePath, lockedPathCanReverse, PathSnapping::SnapToStart, 0);
        player.SetMoveDirectionAsForward();
        return;
    }
    if (!player.GetPath()) return;
    // Without a new path, a path that doesn't come from pathfinding ends on each run, even if all
    // locks are NoChange. One that does come from pathfinding goes on unless a direction lock is
    // set.
    if (!player.IsPathfinding() || ChangesMovement()) return player.EndPath();

    // Only its pace changes on the way.
    if (doRunLock != PlayerMoveLock::AlwaysWalk && doRunLock != PlayerMoveLock::AlwaysRun) return;
    // The player's flag and the path's speed are changed together so that they agree: AlwaysRun
    // gives true and Run, AlwaysWalk gives false and Walk.
    player.isRunning = doRunLock == PlayerMoveLock::AlwaysRun;
    player.GetPath()->pathSpeed = player.isRunning ? PathSpeed::Run : PathSpeed::Walk;
}

bool ActionPlayerLock::ChangesMovement() const
{
    return doUpLock != LockType::NoChange || doDownLock != LockType::NoChange || doLeftLock != LockType::NoChange ||
           doRightLock != LockType::NoChange;
}

} // namespace Vel
