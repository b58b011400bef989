/*
 * Plays a sound when the player jumps and another when it lands. The jump event starts a routine
 * that waits frame by frame until the player is grounded, then judges by the time in the air
 * whether the landing is heard.
 */
#include "templates/FPAudio.h"
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"

REGISTER_TYPE(Vel::Templates::FirstPersonPlayer::FPAudio)

namespace Vel::Templates::FirstPersonPlayer
{

void FPAudio::OnEnabled()
{
    Listen(EventManager::OnPlayerJump, &FPAudio::OnPlayerJump);
}

void FPAudio::OnPlayerJump(Player* player)
{
    if (!audioSource) return;

    if (jumpSound) audioSource->PlayOneShot(jumpSound);
    // A new jump ends the wait for the last landing, so two routines can't both play the landing
    // sound.
    StopAllRoutines();
    if (landSound) StartRoutine(AwaitLanding(player));
}

engine::Routine FPAudio::AwaitLanding(engine::Ref<Player> player)
{
    const double start = engine::clock.GetTime();
    // Waits a frame before the first test, as the player may still count as grounded when the jump
    // is announced.
    do
        co_await engine::NextFrame();
    while (player && !player->IsGrounded());

    const bool wasLong = engine::clock.GetTime() - start > minLandTime;
    // The player or the source may have gone during the wait. With minLandTime at 0.5, a jump of
    // 0.3 seconds stays silent.
    if (player && audioSource && wasLong) audioSource->PlayOneShot(landSound);
}

} // namespace Vel::Templates::FirstPersonPlayer
