#pragma once
#include "engine/animation/StateBehaviour.h"
#include "game/services/NamedVariable.h"
#include "game/services/animation/PlayerAnimatorControllerInfo.h"

/// For the state in which the player breathes: it is no longer asked for, and nothing else is done for a while.
class StartBreathController : public engine::StateBehaviour
{
    REFLECT(StartBreathController, engine::StateBehaviour)

public:
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorStateInfo& state, int layer) override;

private:
    NamedVariable _isStartBreathGVar{PlayerAnimatorControllerInfo::IsStartBreathGVarName};
    NamedVariable _playerAnimationDirectionGVar{PlayerAnimatorControllerInfo::PlayerAnimationDirectionGVarName};
};
