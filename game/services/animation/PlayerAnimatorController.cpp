/*
 * Counts idle time and sets global variables once a limit is reached. The two timers are static,
 * so they run on from one state to the next, and StartBreathController sets one of them back.
 */
#include "game/services/animation/PlayerAnimatorController.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListManager.h"

REGISTER_TYPE(PlayerAnimatorController)

namespace
{

// A manager that doesn't exist counts as not blocking.
bool IsPlayerBlocked()
{
    const Vel::StateHandler* stateHandler = Vel::KickStarter::stateHandler();
    const Vel::ActionListManager* lists = Vel::KickStarter::actionListManager();
    return (stateHandler && stateHandler->IsInCutscene()) || (lists && lists->IsGameplayBlocked());
}

} // namespace

void PlayerAnimatorController::OnStateEntered(engine::Animator&, const engine::AnimatorStateInfo&, int)
{
    _playerAnimationDirectionGVar.SetIndex(direction);
    _isBreathWasStartedGVar.Set(false);
}

void PlayerAnimatorController::OnStateUpdated(engine::Animator&, const engine::AnimatorStateInfo&, int)
{
    // A cutscene or blocked gameplay starts both counts afresh and withdraws a pending request to
    // breathe.
    if (IsPlayerBlocked())
    {
        timer = breathTimer = 0;
        _isBreathWasStartedGVar.Set(false);
        _isStartBreathGVar.Set(false);
        return;
    }
    timer += engine::clock.GetFrameTime();
    breathTimer += engine::clock.GetFrameTime();

    // The request is made only while none is pending. breathTimer isn't set back here, only when
    // the player is blocked.
    const bool isTimeToBreathe = breathTimer >= breathBound && !_isStartBreathGVar.IsOn();
    if (isTimeToBreathe && !_isBreathBlockedGVar.IsOn()) _isStartBreathGVar.Set(true);

    // While idles are stopped the timer keeps growing, so one may be picked in the first frame
    // after the stop is lifted.
    if (timer < static_cast<float>(bound) || _stopPlayerAnimationGVar.IsOn()) return;
    timer = 0;
    _playerAnimationTypeGVar.SetIndex(engine::random.Range(1, idleCount + 1));
}
