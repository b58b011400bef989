/*
 * Starts the player's jumps and tells when one has landed. A character controller takes precedence
 * and is moved at once. Otherwise a non-kinematic body is either given its upward velocity
 * directly or marked for an impulse that the next physics step gives it. Both ways set the same
 * jump flag and announce the jump, and the landing test relies on what the start of the jump has
 * reset.
 */
#include "characters/Player.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

namespace Vel
{

bool Player::IsCapableOfJumping() const
{
    return _characterController || (_rigidbody && !_rigidbody->isKinematic);
}

void Player::HandleJumpInput()
{
    const StateHandler* state = KickStarter::stateHandler();
    PlayerInput* input = KickStarter::playerInput();
    if (!input || !state->IsInGameplay() || !state->MovementSystemIsEnabled()) return;
    if (motionControl != MotionControl::Automatic || jumpingLocked) return;
    if (input->InputGetButtonDown("Jump")) Jump();
}

bool Player::Jump(bool mustBeGrounded, bool mustNotBeMidJump)
{
    if (isJumping && mustNotBeMidJump) return false;
    // A path rules out a jump before the kind of body matters, so even the controller refuses
    // here.
    if (activePath)
    {
        if (!_collider) VelDebug::Log(GetName() + " has no Collider component", this);
        return false;
    }
    if (_characterController) return JumpByController(mustBeGrounded);

    const bool canJumpFromHere = !mustBeGrounded || IsGrounded();
    if (!canJumpFromHere) return false;
    if (_rigidbody && !_rigidbody->isKinematic) return JumpByBody();
    if (motionControl != MotionControl::Automatic) return false;

    VelDebug::Log(_rigidbody ? "Player cannot jump without a non-kinematic Rigidbody component."
                             : "Player cannot jump without a Rigidbody or Character Controller.",
                  this);
    AnnounceJump(); // somebody else may do it
    return false;
}

bool Player::JumpByController(bool mustBeGrounded)
{
    if (mustBeGrounded && !IsGrounded())
    {
        // Between two steps it stands nearly on the ground.
        const float reach = _characterController->stepOffset;
        // The ray starts one step height above the position and is twice as long: with a step of
        // 0.3 it covers from 0.3 above to 0.3 below.
        const engine::Ray down{GetTransform().GetPosition() + upDirection * reach, -upDirection};
        const auto hits =
            engine::bodies.RayCastAll(down, 2 * reach, static_cast<engine::LayerMask>(groundCheckLayerMask));
        if (std::ranges::none_of(hits, [this](const engine::BodyHit& hit) { return IsGround(hit.collider); }))
            return false;
    }
    isJumping = true;
    // A tenth of the jump speed begins the rise: 5 gives 0.5, which is 0.01 units in a frame of
    // 0.02 seconds.
    simulatedVerticalSpeed = jumpSpeed * 0.1f;
    _characterController->Move(upDirection * simulatedVerticalSpeed * engine::clock.GetFrameTime());
    AnnounceJump();
    return true;
}

bool Player::JumpByBody()
{
    // The impulse has to wait for the physics step. The direct way replaces the whole velocity,
    // sideways motion included.
    if (useRigidbodyForMovement) prepareToJump = true;
    else _rigidbody->velocity = upDirection * jumpSpeed;
    isJumping = true;
    hasLeftGround = false;
    if (ignoreGravity)
    {
        VelDebug::LogWarning(GetName() + " is jumping - but 'Ignore gravity?' is enabled in the Player Inspector. Is "
                                         "this correct?",
                             this);
    }
    AnnounceJump();
    return true;
}

/// In its first moments a body is still near the ground that it leaves, and on a slope it may also rise afterwards.
bool Player::HasLanded()
{
    if (_characterController || !_rigidbody) return IsGrounded();
    // The impulse is still to come, so standing on the ground proves nothing yet.
    if (prepareToJump) return false;

    const bool isOnGround = IsGrounded() || LiesOnSomething();
    if (!isOnGround) hasLeftGround = true;
    // Touching the ground while rising at 3 is no landing if the body has never left it. Once it
    // has been off the ground, the next contact counts at whatever speed.
    return isOnGround && (hasLeftGround || GetUpAmount(_rigidbody->velocity) <= 0.1f);
}

void Player::AnnounceJump()
{
    EventManager::Call_OnPlayerJump(this);
}

void Player::_FixedUpdate()
{
    // The mark is cleared even without a body, so that one request can't give a second impulse
    // later.
    if (std::exchange(prepareToJump, false) && _rigidbody) _rigidbody->AddImpulse(upDirection * jumpSpeed);
    NPC::_FixedUpdate();
}

} // namespace Vel
