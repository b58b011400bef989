/*
 * Drives a sprite by writing Animator parameters and leaves the choice of state to the Animator.
 * Idling, walking, running and talking share PlayIdle, because the speed and talking values tell
 * them apart. Each standard update also passes on the facing angle, and the direction number where
 * the sprite has directions.
 */
#include "characters/animation/AnimEngine_SpritesEngineComplex.h"
#include "actions/character/ActionCharAnim.h"
#include "characters/Char.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AnimEngine_SpritesEngineComplex)

namespace Vel
{

void AnimEngine_SpritesEngineComplex::Declare(Char* newCharacter)
{
    character = newCharacter;
    turningStyle = TurningStyle::Linear;
    isSpriteBased = true;
    updateHeadAlways = true;
    // Unlike the assignments above, this writes into the character, so null has to be excluded.
    if (character) character->frameFlipping = Vel_2DFrameFlipping::None;
}

void AnimEngine_SpritesEngineComplex::PlayIdle()
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    animator->SetFloat(character->moveSpeedParameter, character->GetMoveSpeed());
    // Clears the -1 or 1 that PlayTurn left behind. Without this the character would still be
    // marked as turning.
    animator->SetFloat(character->turnParameter, 0);
    if (character->IsCapableOfJumping()) animator->SetBool(character->jumpParameter, character->IsJumping());
    AnimTalk(*animator);
    SetDirection(*animator);
}

void AnimEngine_SpritesEngineComplex::PlayTurn(float side)
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    animator->SetFloat(character->turnParameter, side);
    AnimTalk(*animator);
    // A turn happens on the spot, so a speed left from walking must not remain.
    animator->SetFloat(character->moveSpeedParameter, 0);
    SetDirection(*animator);
}

void AnimEngine_SpritesEngineComplex::PlayVertical()
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    animator->SetFloat(character->verticalMovementParameter, character->GetHeightChange());
    if (character->IsCapableOfJumping()) animator->SetBool(character->isGroundedParameter, character->IsGrounded(true));
}

void AnimEngine_SpritesEngineComplex::PlayJump()
{
    engine::Animator* animator = GetAnimator();
    if (!animator || !character->IsPlayer()) return;

    // Raises the flag right away. The next PlayIdle overwrites it with the actual jumping state.
    if (character->IsCapableOfJumping()) animator->SetBool(character->jumpParameter, true);
    AnimTalk(*animator);
}

void AnimEngine_SpritesEngineComplex::SetDirection(engine::Animator& animator) const
{
    animator.SetFloat(character->angleParameter, character->GetSpriteAngle());
    if (character->spriteDirectionData().HasDirections())
        animator.SetInteger(character->directionParameter, character->GetSpriteDirectionInt());
}

void AnimEngine_SpritesEngineComplex::TurnHead(engine::Vector2 angles)
{
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    float yaw = angles.x * engine::radiansToDegrees + character->GetSpriteAngle();
    // Brings the angle back into one circle: 350 + 30 = 380 becomes 20, and -10 becomes 350. A
    // single correction is enough for sums from -360 to 720.
    if (yaw > 360) yaw -= 360;
    if (yaw < 0) yaw += 360;
    animator->SetFloat(character->headYawParameter, Char::FlattenSpriteAngle(yaw, character->angleSnapping));
}

void AnimEngine_SpritesEngineComplex::SetStandard(const ActionCharAnim& action)
{
    // An empty name keeps the present parameter, so a step can change only the pace.
    if (!action.parameterName.empty()) ParameterOf(action) = action.parameterName;
    if (action.stateMachineCharParameter == StateMachineCharParameter::MoveSpeedFloat) action.ChangePace(*character);
}

} // namespace Vel
