#pragma once
#include "characters/animation/AnimEngine.h"
#include <string>

namespace engine
{
class Animator;
class Component;
} // namespace engine

namespace Vel
{

class Action;

/// What the engines have in common that animate by an animator.
class AnimatorEngine : public AnimEngine
{
    REFLECT(AnimatorEngine, AnimEngine)

public:
    const engine::Component* AnimatedBy() const override;
    void ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters) override;
    float ActionCharRenderRun(ActionCharRender& action) override;

protected:
    static constexpr float skippedTime = 0.8f; ///< where a skipped state goes on

    /// The character's; none when it has none.
    engine::Animator* GetAnimator() const;

    /// False when there is no such state, which is reported with the name of its user.
    static bool PlayState(engine::Animator& animator, const std::string& state, int layer, float fade,
                          const engine::Component& user);
    /// Whether the state has been played once, or left.
    static bool IsOver(engine::Animator& animator, int stateHash, int layer);
    /// All of a step's work: plays the state, and waits until it is over when the step waits.
    static float RunState(Action& action, engine::Animator* animator, const std::string& state, int layer, float fade,
                          const engine::Component* user);
};

} // namespace Vel
