#pragma once
#include "engine/animation/StateBehaviour.h"

/// The yard keeper's broom is heard as he sweeps.
class yardkeeper_swipe_idle1_soundcontroller : public engine::StateBehaviour
{
    REFLECT(yardkeeper_swipe_idle1_soundcontroller, engine::StateBehaviour)

public:
    void OnStateEntered(engine::Animator& animator, const engine::AnimatorStateInfo& state, int layer) override;
};
