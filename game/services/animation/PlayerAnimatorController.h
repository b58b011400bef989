#pragma once
#include "engine/animation/StateBehaviour.h"
#include "game/services/NamedVariable.h"
#include "game/services/animation/PlayerAnimatorControllerInfo.h"

/// Lets the player breathe and do little things while nothing happens. It only sets variables; what they lead to is up
/// to the animations.
class PlayerAnimatorController : public engine::StateBehaviour
{
    REFLECT(PlayerAnimatorController, engine::StateBehaviour, direction, bound, breathBound, idleCount)

public:
    int direction = 0;        ///< where the player looks in this state
    int bound = 7;            ///< seconds until something else is done
    float breathBound = 0.5f; ///< seconds until the player begins to breathe
    int idleCount = 4;        ///< how many things there are to do

    // How long the player has been idle, in whatever state
    inline static float timer = 0;
    inline static float breathTimer = 0;

    void OnStateEntered(engine::Animator& animator, const engine::AnimatorStateInfo& state, int layer) override;
    void OnStateUpdated(engine::Animator& animator, const engine::AnimatorStateInfo& state, int layer) override;

private:
    using Info = PlayerAnimatorControllerInfo;

    NamedVariable _stopPlayerAnimationGVar{Info::StopPlayerAnimationGVarName};
    NamedVariable _isBreathWasStartedGVar{Info::IsBreathWasStartedGVarName};
    NamedVariable _isStartBreathGVar{Info::IsStartBreathGVarName};
    NamedVariable _isBreathBlockedGVar{Info::IsBreathBlockedGVarName};
    NamedVariable _playerAnimationDirectionGVar{Info::PlayerAnimationDirectionGVarName};
    NamedVariable _playerAnimationTypeGVar{Info::PlayerAnimationTypeGVarName};
};
