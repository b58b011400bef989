// With the pointer held down
#include "characters/Player.h"
#include "characters/PlayerMovement.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/PlayerMenus.h"

namespace Vel
{

// --- Straight to the cursor ---

void PlayerMovement::StraightToCursorControl(Player& player)
{
    // The lock is tested ahead of the input, so a player locked in the middle of a walk slows down
    // instead of going on.
    if (player.AllDirectionsLocked())
    {
        if (player.charState == CharState::Move) player.StartDecelerating();
        return;
    }
    PlayerInput& input = *KickStarter::playerInput();
    if (input.GetDragState() == DragState::None)
    {
        input.ResetDragMovement();
        // A walk under a held pointer has no path of its own when no way is looked for, and it
        // ends here with the drag. A path from a tap is left to finish.
        if (player.charState == CharState::Move && !player.GetPath()) player.StartDecelerating();
    }

    const SettingsManager& settings = *KickStarter::settingsManager();
    const MouseState mouseState = input.GetMouseState(true);
    // A double tap matters only where taps find a way, since it is the point and click control
    // that makes something of it.
    const bool isDoubleTap = mouseState == MouseState::DoubleClick && settings.singleTapStraightPathfind &&
                             settings.doubleClickMovement != DoubleClickMovement::Disabled;
    if (settings.singleTapStraight && (isDoubleTap || mouseState == MouseState::SingleClick))
    {
        // This walk belongs to a tap. With the mark left set, the release further down would break
        // it off.
        movingFromHold = false;
        return settings.singleTapStraightPathfind ? PointClickControl(player) : WalkStraightToTap(player);
    }

    // The timer keeps a short press from starting a held walk before it can turn out to be a tap.
    // Where taps aren't told apart it is 0, and the walk follows at once.
    const bool isDragged = input.GetDragState() == DragState::Player && moveStraightToCursorHoldTime <= 0;
    if (isDragged && (!settings.singleTapStraight || input.CanClick())) return FollowCursor(player);

    const bool isMoving = player.charState == CharState::Move || player.IsPathfinding();
    if (!isMoving) movingFromHold = false;
    else if (movingFromHold && moveStraightToCursorHoldTime > 0)
    {
        // Just let go
        if (player.charState == CharState::Move) player.StartDecelerating();
        if (player.GetPath()) player.EndPath();
    }
}

void PlayerMovement::WalkStraightToTap(Player& player)
{
    const engine::Vector3 point = StraightToCursorPoint();
    // Zero stands for no place found, so the tap is ignored and whatever the player is doing goes
    // on.
    if (point == engine::Vector3()) return;

    const float distance = Distance(player.GetTransform().GetPosition(), player.GetSmartPosition(point));
    if (distance <= DestinationThreshold())
    {
        if (player.charState == CharState::Move) player.StartDecelerating();
        return;
    }
    const bool run = distance > KickStarter::settingsManager()->dragRunThreshold;
    // The way is the point alone, a straight line without a search. A player whose pace isn't
    // locked runs if the tap is farther off than the threshold.
    MoveAlongPoints(player, {point}, ApplyRunLock(player, run));
}

void PlayerMovement::FollowCursor(Player& player)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const engine::Vector3 point = StraightToCursorPoint();
    // With no place under the cursor the walk ends along with its path, even while the pointer is
    // held.
    if (point == engine::Vector3()) return EndHeldWalk(player, true);

    const bool isHeld = KickStarter::playerInput()->GetMouseState(true) == MouseState::HeldDown;
    const bool looksForWay = player.PathfindUpdateFrequency() > 0;
    // While the pointer stays down, a path that is searched for anew outlives the moments at which
    // the cursor is close to the player.
    const bool keepsPath = looksForWay && isHeld;

    const engine::Vector3 way = Char::GetFacing(point - player.GetTransform().GetPosition());
    if (way.Length() <= DestinationThreshold()) return EndHeldWalk(player, !keepsPath);

    // A run begun by a double tap lasts even when the cursor comes nearer than the distance for
    // running, as long as the player hasn't stopped running.
    const bool goesOnRunning = settings.singleTapStraight && doubleClickRan && settings.singleTapStraightPathfind &&
                               settings.doubleClickMovement == DoubleClickMovement::MakesPlayerRun && player.isRunning;
    const bool run = ApplyRunLock(player, goesOnRunning || way.Length() > settings.dragRunThreshold);
    // Without a search the player is steered at the cursor and has to be claimed in each frame.
    // The branches below rely on a path, which needs no claim.
    if (!looksForWay)
    {
        Walk(player, run);
        player.SetLookDirection(way, false);
        player.SetMoveDirectionAsForward();
        movingFromHold = true;
    }
    else if (moveStraightToCursorUpdateTime > 0) player.isRunning = run;
    else
    {
        const engine::Vector3 target = player.GetTargetPosition(true);
        // The search is spared while the present path still ends near enough to the cursor. A path
        // from a tap doesn't count, as it isn't marked as a held walk.
        const bool isOnItsWay = movingFromHold && player.IsPathfinding() &&
                                Distance(target, player.GetSmartPosition(point)) < DestinationThreshold();
        if (!isOnItsWay)
        {
            const std::vector<engine::Vector3> points = FindWay(player, point);
            MoveAlongPoints(player, points, run);
            moveStraightToCursorUpdateTime = player.PathfindUpdateFrequency();
            if (settings.showClickTemplateWithStraightToCursorHeld) ShowClick(point, points);
            movingFromHold = true;
            // Leaves before the lines below, which would end the new path at once if the button
            // isn't reported as held.
            return;
        }
    }
    if (!player.GetPath() || keepsPath) return;
    player.EndPath();
    movingFromHold = false;
}

void PlayerMovement::EndHeldWalk(Player& player, bool endPath)
{
    if (player.charState == CharState::Move)
    {
        player.StartDecelerating();
        movingFromHold = false;
    }
    // Slowing down and ending the path are separate: a caller that keeps the path still gets the
    // slowdown.
    if (!endPath || !player.GetPath()) return;
    player.EndPath();
    movingFromHold = false;
}

// --- By the way that the pointer is dragged ---

bool PlayerMovement::IsDragged(Player& player) const
{
    PlayerInput& input = *KickStarter::playerInput();
    if (input.GetDragState() == DragState::None)
    {
        input.ResetDragMovement();
        // The query itself lets the player slow down once the drag is over, so callers can simply
        // return on false. A player on a way of its own isn't touched.
        if (player.charState == CharState::Move && !player.IsOnItsWay()) player.charState = CharState::Decelerate;
        return false;
    }
    return input.GetDragState() == DragState::Player && input.IsDragMoveSpeedOverWalkThreshold();
}

/// The input leaves out what is locked.
static bool IsOverWalkThreshold(engine::Vector2 moveKeys)
{
    // With a threshold of 5 the keys must be longer than 50; exactly 50 isn't enough.
    return moveKeys.Length() > KickStarter::settingsManager()->dragWalkThreshold * 10;
}

engine::Vector2 PlayerMovement::GetDragDirection(Player& player, engine::Vector2 moveKeys) const
{
    // The length of 1 matters to the path control, which compares the direction with fixed limits.
    return IsDragged(player) && IsOverWalkThreshold(moveKeys) ? moveKeys.Normalized() : engine::Vector2();
}

void PlayerMovement::DragPlayer(Player& player, bool doRotation, engine::Vector2 moveKeys)
{
    if (!IsDragged(player)) return;

    const PlayerInput& input = *KickStarter::playerInput();
    // The drag vector points down the screen, below zero in y, for forwards.
    const bool isForward = input.GetDragVector().y < 0;
    const bool isWayLocked = isForward ? player.upMovementLocked : player.downMovementLocked;
    // With rotation, the locks are already in the keys, and their length decides. Without it the
    // keys aren't used for the direction, so the lock for forwards or backwards has to be tested
    // by itself.
    if (doRotation ? !IsOverWalkThreshold(moveKeys) : isWayLocked) return;

    Walk(player, input.IsPlayerControlledRunning());
    if (doRotation)
    {
        // Passed as first person to get the camera's own directions: the line from camera to
        // player would shift while the player moves.
        player.SetLookDirection(GetWorldInput(player, true, moveKeys), false);
        player.SetMoveDirectionAsForward();
    }
    else if (isForward) player.SetMoveDirectionAsForward();
    else player.SetMoveDirectionAsBackward();
}

void PlayerMovement::TwoTouchDrag(Player& player, engine::Vector2 moveKeys)
{
    if (!IsDragged(player) || !IsOverWalkThreshold(moveKeys)) return;

    Walk(player, KickStarter::playerInput()->IsPlayerControlledRunning());
    // Gives a direction to move but none to look, so the player can step sideways while it keeps
    // facing the same way.
    player.SetMoveDirection(GetWorldInput(player, true, moveKeys));
}

void PlayerMovement::DragPlayerLook(Player& player)
{
    const MouseState mouseState = KickStarter::playerInput()->GetMouseState(true);
    const PlayerMenus* menus = KickStarter::playerMenus();
    // The view has been turned before this is called; what is left is the effect of the press on
    // the selected hotspot.
    if (player.AllDirectionsLocked() || mouseState == MouseState::Normal) return;
    if ((menus->isMouseOverMenu || menus->isMouseOverInteractionMenu)) return;

    PlayerInteraction* interaction = KickStarter::playerInteraction();
    // A right click gets past a hotspot under the pointer, but only a single click deselects.
    if (!interaction || (mouseState != MouseState::RightClick && interaction->IsMouseOverHotspot())) return;
    if (mouseState == MouseState::SingleClick) interaction->DeselectHotspot();
}

} // namespace Vel
