/*
 * Drives a character through Animator parameters for speed, turning, jumping and head angles,
 * while turning itself is left to root motion. Speech is the exception, as it plays named states
 * on the head and mouth layers. For object steps, blend shapes are handled by the action itself
 * and everything else goes to ParameterEngine, whose time values are then kept from being
 * negative.
 */
#include "characters/animation/AnimEngine_StateMachine.h"
#include "actions/character/ActionCharAnim.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/object/ActionAnim.h"
#include "characters/Char.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AnimEngine_StateMachine)

namespace Vel
{

void AnimEngine_StateMachine::Declare(Char* newCharacter)
{
    character = newCharacter;
    turningStyle = TurningStyle::RootMotion;
    isSpriteBased = false;
    // The null test comes first, so declaring no character simply gives false.
    updateHeadAlways = character && character->ikHeadTurning;
}

void AnimEngine_StateMachine::PlayIdle()
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    animator->SetFloat(character->moveSpeedParameter, character->GetMoveSpeed(true));
    AnimTalk(*animator);
    animator->SetFloat(character->turnParameter, character->GetTurnFloat());
    // Also lowers the flag that PlayJump raised, once the character no longer jumps.
    if (character->IsPlayer()) animator->SetBool(character->jumpParameter, character->IsJumping());
}

void AnimEngine_StateMachine::PlayVertical()
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    animator->SetFloat(character->verticalMovementParameter, character->GetHeightChange());
    // An empty name means that the Animator has no such parameter, so nothing is written.
    if (!character->isGroundedParameter.empty())
        animator->SetBool(character->isGroundedParameter, character->IsGrounded(true));
}

void AnimEngine_StateMachine::PlayJump()
{
    engine::Animator* animator = GetAnimator();
    if (!animator || !character->IsPlayer()) return;

    animator->SetBool(character->jumpParameter, true);
    AnimTalk(*animator);
}

void AnimEngine_StateMachine::TurnHead(engine::Vector2 angles)
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    // Both angles are passed on as they come, in radians, whereas the sprite engines convert the
    // horizontal one to degrees and add the body's angle.
    animator->SetFloat(character->headYawParameter, angles.x);
    animator->SetFloat(character->headPitchParameter, angles.y);
}

// --- Steps ---

void AnimEngine_StateMachine::ActionSpeechRun(ActionSpeech& action)
{
    constexpr float fade = 0.1f;
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    // The layers come from the character, not from the action as in the sprite engine, and each
    // clip is optional.
    if (!action.headClip2D.empty()) PlayState(*animator, action.headClip2D, character->headLayer, fade, *character);
    if (!action.mouthClip2D.empty()) PlayState(*animator, action.mouthClip2D, character->mouthLayer, fade, *character);
}

void AnimEngine_StateMachine::ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters)
{
    ParameterEngine::ActionCharAnimAssignValues(action, parameters);
    // Has to follow the base call, which may assign the value: a fade of -0.5 ends up as 0.
    action.fadeTime = std::max(action.fadeTime, 0.0f);
}

std::string AnimEngine_StateMachine::ActionAnimLabel(const ActionAnim& action) const
{
    const std::string label = ParameterEngine::ActionAnimLabel(action);
    // An empty label stays empty instead of turning into a bare suffix.
    const bool isShape = action.methodStateMachine == AnimMethodStateMachine::BlendShape && !label.empty();
    return isShape ? label + " - Shapekey" : label;
}

void AnimEngine_StateMachine::ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters)
{
    if (action.methodStateMachine == AnimMethodStateMachine::BlendShape) action.AssignShapeObject(parameters);
    else ParameterEngine::ActionAnimAssignValues(action, parameters);
    // Applies to both branches, so blend shapes get the same lower limit.
    action.fadeTime = std::max(action.fadeTime, 0.0f);
}

float AnimEngine_StateMachine::ActionAnimRun(ActionAnim& action)
{
    // Assigning, running and skipping all split on this method, so a change to the split has to be
    // made in all three.
    if (action.methodStateMachine == AnimMethodStateMachine::BlendShape) return action.RunBlendShape();
    return ParameterEngine::ActionAnimRun(action);
}

void AnimEngine_StateMachine::ActionAnimSkip(ActionAnim& action)
{
    if (action.methodStateMachine == AnimMethodStateMachine::BlendShape) action.ChangeShape(0);
    else ParameterEngine::ActionAnimSkip(action);
}

void AnimEngine_StateMachine::SetStandard(const ActionCharAnim& action)
{
    // An empty name is stored as well, which clears the parameter. The complex sprite engine keeps
    // the old name in that case.
    ParameterOf(action) = action.parameterName;
    // Speeds and sounds belong to movement, so a step for another parameter ends here.
    if (action.stateMachineCharParameter != StateMachineCharParameter::MoveSpeedFloat) return;

    if (action.changeSpeed)
    {
        // One step sets both speeds, with parameterValue serving as the running one: newSpeed 2
        // and parameterValue 6 give 2 for walking and 6 for running.
        character->walkSpeedScale = action.newSpeed;
        character->runSpeedScale = action.parameterValue;
    }
    if (!action.changeSound) return;
    // Only walking and running have a sound here, so the other standards leave both unchanged.
    if (action.standard == AnimStandard::Walk) character->walkSound = action.newSound;
    if (action.standard == AnimStandard::Run) character->runSound = action.newSound;
}

} // namespace Vel
