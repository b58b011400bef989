/*
 * Plays animator states for action steps and tells when they are over. A step comes to RunState
 * again and again: the first call starts the state through PlayState, later ones ask IsOver, and
 * the step's own isRunning flag tells the two apart. RunState is static, so the progress of a step
 * lives in the step alone.
 */
#include "characters/animation/AnimatorEngine.h"
#include "actions/character/ActionCharRender.h"
#include "actions/object/ActionAnim.h"
#include "characters/Char.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "kernel/VelDebug.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::AnimatorEngine)

namespace Vel
{

engine::Animator* AnimatorEngine::GetAnimator() const
{
    return character ? character->GetAnimator() : nullptr;
}

const engine::Component* AnimatorEngine::AnimatedBy() const
{
    return GetAnimator();
}

bool AnimatorEngine::PlayState(engine::Animator& animator, const std::string& state, int layer, float fade,
                               const engine::Component& user)
{
    if (!animator.HasState(state, layer))
    {
        VelDebug::LogWarning("Cannot play clip " + state + " on " + user.GetName(), &user);
        return false;
    }
    if (fade > 0) animator.CrossFade(state, fade, layer);
    else animator.Play(state, layer, 0);
    // From now on the animator tells of this state.
    animator.Advance(0);
    return true;
}

// During a cross-fade the state is still the next one and not yet the current one, so the next is
// asked first. Otherwise a state that has just begun to fade in would count as left.
bool AnimatorEngine::IsOver(engine::Animator& animator, int stateHash, int layer)
{
    if (animator.GetNextState(layer).nameHash == stateHash) return false;

    const engine::AnimatorStateInfo current = animator.GetCurrentState(layer);
    return current.nameHash != stateHash || current.normalizedTime >= 1;
}

float AnimatorEngine::RunState(Action& action, engine::Animator* animator, const std::string& state, int layer,
                               float fade, const engine::Component* user)
{
    // A missing state makes PlayState return false, so the step ends at once instead of waiting
    // for something that never began. A step that doesn't wait also returns 0 right after the
    // start.
    if (!animator || !user || state.empty()) action.isRunning = false;
    else if (!action.isRunning) action.isRunning = PlayState(*animator, state, layer, fade, *user) && action.willWait;
    else action.isRunning = !IsOver(*animator, engine::Animator::HashName(state), layer);
    return action.isRunning ? Action::defaultPauseTime : 0;
}

void AnimatorEngine::ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(action.runtimeAnimator, action.animator, action.constantID, action.parameterID);
}

float AnimatorEngine::ActionCharRenderRun(ActionCharRender& action)
{
    if (!character) return 0;

    action.ChangeScale(*character);
    if (isSpriteBased) action.ChangeSprite(*character);
    return 0;
}

} // namespace Vel
