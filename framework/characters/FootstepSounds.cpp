#include "characters/FootstepSounds.h"
#include "characters/Char.h"
#include "characters/Surface.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"
#include "engine/shapes/Shapes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "speech/Sound.h"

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
    if (!currentSurface && settings && !settings->surfaces.empty()) currentSurface = settings->surfaces.front().get();
}

void FootstepSounds::OnFrame()
{
    if (!character || footstepPlayMethod == FootstepPlayMethod::ViaAnimationEvents) return;
    if (character->charState != CharState::Move || character->IsJumping())
    {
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

    const bool isRunSound = character && character->isRunning && !currentSurface->runSounds.empty();
    PlaySound(isRunSound ? currentSurface->runSounds : currentSurface->walkSounds, !isRunSound);
}

void FootstepSounds::RequestSurface()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (autoDetectSurface && settings)
    {
        engine::LayerMask mask = 0;
        for (const std::string& layer : layerMask)
            mask |= engine::layers.GetMask(layer);

        const engine::Transform& place = character ? character->GetTransform() : GetTransform();
        const engine::Vector2 start = engine::Vector2(place.GetPosition()) + engine::Vector2(0, raycastLength / 2);
        engine::RayHit hit;
        engine::shapes.RayCast(start, {0, -1}, raycastLength * 1.5f, {&hit, 1}, mask);
        if (hit.collider && !hit.collider->material.empty())
        {
            const std::string& material = hit.collider->material;
            Surface* surface = settings->GetSurface(material.substr(material.rfind('_') + 1));
            if (surface) currentSurface = surface;
        }
    }
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnRequestFootstepSounds(this);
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
        if (index == lastIndex) index = (index + 1) % count;
        lastIndex = index;
    }
    engine::AudioClip* clip = clips[index];
    if (!clip) return;

    if (pitchVariance > 0) audioSource->pitch = 1 + engine::random.Range(-pitchVariance, pitchVariance);
    const float volume = volumeVariance > 0 ? 1 - engine::random.Range(0.0f, volumeVariance) : 1;
    audioSource->PlayOneShot(clip, volume);
    if (EventManager* events = KickStarter::eventManager())
        events->Call_OnPlayFootstepSound(character, this, isWalkingSound, audioSource, clip);
}

} // namespace Vel
