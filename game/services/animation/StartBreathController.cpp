/*
 * On entering the state, withdraws the request to breathe, restarts the idle timer shared with
 * PlayerAnimatorController and sets the direction to index 0.
 */
#include "game/services/animation/StartBreathController.h"
#include "engine/reflect/Register.h"
#include "game/services/animation/PlayerAnimatorController.h"

REGISTER_TYPE(StartBreathController)

void StartBreathController::OnStateEntered(engine::Animator&, const engine::AnimatorStateInfo&, int)
{
    PlayerAnimatorController::timer = 0;
    _isStartBreathGVar.Set(false);
    _playerAnimationDirectionGVar.SetIndex(0);
}
