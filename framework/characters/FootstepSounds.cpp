/*
 * Plays a character's footstep clips, chosen by the surface under its feet. Steps come from a
 * timer in OnFrame or from calls to PlayFootstep, and both go the same way: state checks, then
 * RequestSurface, which may change currentSurface, then PlaySound. A surface stays current until
 * another is found or set, so a search that finds nothing still gives a sound. OnCreated has to
 * run first, because it finds the audio source without which PlayFootstep returns early.
 */
#include "characters/FootstepSounds.h"
#include "characters/Char.h"
#include "characters/Surface.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/Bodies.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/Shapes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::FootstepSounds)

namespace Vel
{

void FootstepSounds::OnCreated()
{
    if (soundToPlayFrom) audioSource = soundToPlayFrom->audioSource();
    if (!audioSource) audioSource = GetComponent<engine::AudioSource>();
    if (!character) character = GetComponent<Char>();
    delayTime = walkSeparationTime / 2;

    const SettingsManager* settings = KickStarter::settingsManager();
    if (!currentSurface && !settings->surfaces.empty()) currentSurface = settings->surfaces.front().get();
}

void FootstepSounds::OnFrame()
{
    if (!character || footstepPlayMethod == FootstepPlayMethod::ViaAnimationEvents) return;
    if (character->charState != CharState::Move || character->IsJumping())
    {
        // Half a walking step, so the first sound comes soon after the character sets off: 0.25
        // seconds with the default of 0.5.
        delayTime = walkSeparationTime / 2;
        return;
    }
    delayTime -= engine::clock.GetFrameTime();
    if (delayTime > 0) return;

    delayTime = character->isRunning ? runSeparationTime : walkSeparationTime;
    PlayFootstep();
}

void FootstepSounds::PlayFootstep()
{
    if (!IsActiveAndEnabled() || !audioSource) return;
    if (character && doMovementCheck && character->charState != CharState::Move) return;
    if (character && doGroundedCheck && !character->IsGrounded(true)) return;

    RequestSurface();
    if (!currentSurface) return;

    // A runner on a surface without run sounds gets the walk sounds, and the event then reports a
    // walking sound too.
    const bool isRunSound = character && character->isRunning && !currentSurface->runSounds.empty();
    PlaySound(isRunSound ? currentSurface->runSounds : currentSurface->walkSounds, !isRunSound);
}

/// From a little above the feet to below them.
engine::Collider* FootstepSounds::FindGround(engine::LayerMask mask) const
{
    const engine::Vector3 feet = (character ? character->GetTransform() : GetTransform()).GetPosition();
    const engine::Vector3 up =
        character && !SceneSettings::IsEngine2D() ? character->UpDirection() : engine::Vector3::Up;
    // With a raycastLength of 0.5 the ray starts 0.25 above the feet and is 0.75 long, so it ends
    // 0.5 below them. The raised start still meets ground that lies slightly above the feet.
    const engine::Vector3 start = feet + up * (raycastLength / 2);
    const float length = raycastLength * 1.5f;
    if (SceneSettings::IsEngine2D())
    {
        engine::RayHit hit;
        engine::shapes.RayCast(engine::Vector2(start), {0, -1}, length, {&hit, 1}, mask);
        return hit.collider;
    }
    const auto hit = engine::bodies.RayCast({start, -up}, length, mask);
    return hit ? hit->collider : nullptr;
}

void FootstepSounds::RequestSurface()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (autoDetectSurface)
    {
        engine::LayerMask mask = 0;
        for (const std::string& layer : layerMask)
            mask |= engine::layers.GetMask(layer);

        const engine::Collider* ground = FindGround(mask);
        if (ground && !ground->material.empty())
        {
            const std::string& material = ground->material;
            // "Floor_Wood" gives "Wood". Without an underscore rfind returns npos, and adding 1
            // wraps it to 0, so the whole name is the label. An unknown label leaves the surface
            // as it was.
            Surface* surface = settings->GetSurface(material.substr(material.rfind('_') + 1));
            if (surface) currentSurface = surface;
        }
    }
    // Sent even when detection is off. PlayFootstep reads the surface after this, so a listener
    // may still set it with SetCurrentSurface.
    EventManager::Call_OnRequestFootstepSounds(this);
}

void FootstepSounds::PlaySound(const std::vector<engine::Ref<engine::AudioClip>>& clips, bool isWalkingSound)
{
    if (clips.empty()) return;

    int index = 0;
    const int count = static_cast<int>(clips.size());
    if (count > 1)
    {
        // Never the same one twice in a row
        index = engine::random.Range(0, count);
        // Moves on to the next clip and wraps at the end: of 3 clips, drawing 2 again gives 0.
        if (index == lastIndex) index = (index + 1) % count;
        lastIndex = index;
    }
    engine::AudioClip* clip = clips[index];
    if (!clip) return;

    // A variance of 0.1 gives a pitch from 0.9 to 1.1. At 0 the source keeps the pitch it has.
    if (pitchVariance > 0) audioSource->pitch = 1 + engine::random.Range(-pitchVariance, pitchVariance);
    const float volume = volumeVariance > 0 ? 1 - engine::random.Range(0.0f, volumeVariance) : 1;
    audioSource->PlayOneShot(clip, volume);
    EventManager::Call_OnPlayFootstepSound(character, this, isWalkingSound, audioSource, clip);
}

} // namespace Vel
