/*
 * Presses a walking character down while it is on a slope, so that it follows the ground. Each
 * frame checks the character's state first and casts a ray only if it is walking and not jumping.
 */
#include "templates/FPSlopeMovement.h"
#include "characters/Char.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Templates::FirstPersonPlayer::FPSlopeMovement)

namespace Vel::Templates::FirstPersonPlayer
{

void FPSlopeMovement::OnFrame()
{
    if (!character || !characterController) return;

    const bool isWalking = character->charState == CharState::Move || character->charState == CharState::Decelerate;
    if (!isWalking || character->IsJumping() || !IsOnSlope()) return;

    // With a height of 2, a force of 5 and a frame of 0.02 seconds, this is 0.1 downwards.
    const float push = characterController->height / 2 * correctionForce * engine::clock.GetFrameTime();
    characterController->Move({0, -push, 0});
}

bool FPSlopeMovement::IsOnSlope() const
{
    const engine::Vector3 centre = characterController->GetTransform().ToWorld(characterController->center);
    // Half the height takes the ray from the centre to the feet, and rayLength goes on from there.
    const auto hit = engine::bodies.RayCast({centre, {0, -1, 0}}, characterController->height / 2 + rayLength);
    // Level ground, with a normal straight up, is no slope; neither is finding no ground at all.
    return hit && !(hit->normal == engine::Vector3::Up);
}

} // namespace Vel::Templates::FirstPersonPlayer
