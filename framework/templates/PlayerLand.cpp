/*
 * Slows the player and triggers a landing animation after a deep enough fall, then gives the old
 * speeds back. OnFrame tracks the highest point in the air and starts the routine on touching
 * ground. RestoreSpeed undoes the slowing, whether the routine runs out or EndStagger cuts it
 * short.
 */
#include "templates/PlayerLand.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include <limits>

REGISTER_TYPE(Vel::Templates::SamplePlayer3D::PlayerLand)

namespace Vel::Templates::SamplePlayer3D
{

void PlayerLand::OnEnabled()
{
    // A saved game must not have him slow for ever.
    Listen(EventManager::OnBeforeSaving, &PlayerLand::OnBeforeSaving);
    Listen(EventManager::OnBeforeLoading, &PlayerLand::OnBeforeLoading);
}

void PlayerLand::OnFrame()
{
    if (!player) return;

    const float height = player->GetTransform().GetPosition().y;
    if (!player->IsGrounded())
    {
        peakMidAirHeight = std::max(peakMidAirHeight, height);
        return;
    }
    // With the default threshold of 1.5, a fall from 4 to 2 counts and one from 3 to 2 doesn't.
    const bool isDeep = peakMidAirHeight - height >= fallThreshold;
    // A second routine would save the slowed speeds as the normal ones.
    if (isDeep && !isPlayingAnim) StartRoutine(PlayLandAnim());
    // Below any height, so the next fall sets its own peak and standing still is no fall.
    peakMidAirHeight = -std::numeric_limits<float>::infinity();
}

engine::Routine PlayerLand::PlayLandAnim()
{
    isPlayingAnim = true;
    normalWalkSpeed = player->walkSpeedScale;
    normalRunSpeed = player->runSpeedScale;
    player->walkSpeedScale = normalWalkSpeed * slowMovementFactor;
    player->runSpeedScale = slowMovementFactor; // whoever runs all but stops
    if (engine::Animator* animator = player->GetAnimator()) animator->SetTrigger(landTrigger);

    co_await engine::Seconds(slowMovementTime);
    RestoreSpeed();
}

void PlayerLand::RestoreSpeed()
{
    if (player)
    {
        player->walkSpeedScale = normalWalkSpeed;
        player->runSpeedScale = normalRunSpeed;
    }
    isPlayingAnim = false;
}

void PlayerLand::EndStagger()
{
    StopAllRoutines();
    // A stopped routine no longer gets to its own RestoreSpeed.
    if (isPlayingAnim) RestoreSpeed();
}

void PlayerLand::OnDisabled()
{
    EndStagger();
}

} // namespace Vel::Templates::SamplePlayer3D
