/*
 * Sets a sound's volume by the distance between a centre and the player's collider, or one given
 * in its place. Two volumes work side by side: the relative one comes from the options, the other
 * from the distance. Trigger events set the second while the player is inside, and OnFrame
 * silences the source when neither the player nor a custom collider counts. A lock makes the
 * trigger handlers leave the volume alone and puts off the player's exit until release.
 */
#include "game/services/sound/SoundVolumeController.h"
#include "characters/Player.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider2D.h"
#include "game/services/EventAggregator.h"
#include "persistence/Options.h"
#include "sound/Sound.h"
#include <algorithm>

REGISTER_TYPE(Tinmoor2::Utility::CustomSound::SoundVolumeController)

namespace Tinmoor2::Utility::CustomSound
{

namespace
{

std::vector<engine::Ref<SoundVolumeController>> sceneSoundVolumeControllers;

// Looks through the parents too, so a collider on a child of the player counts as well.
bool BelongsToPlayer(const engine::Collider& collider)
{
    return collider.Owner().GetComponentInParents<Vel::Player>();
}

} // namespace

const std::vector<engine::Ref<SoundVolumeController>>& SoundVolumeController::SceneSoundVolumeControllers()
{
    return sceneSoundVolumeControllers;
}

// --- Its life ---

void SoundVolumeController::OnEnabled()
{
    EventAggregator::Subscribe(this, &SoundVolumeController::OnLockEvent);
    EventAggregator::Subscribe(this, &SoundVolumeController::OnRealeseEvent);
}

void SoundVolumeController::OnStarted()
{
    // It joins the list here and leaves it in OnDestroyed, so one that is merely disabled still
    // gets changes of the options.
    sceneSoundVolumeControllers.emplace_back(this);
    _audio = Owner().GetComponentInParents<Vel::Sound>();
    if (!_audio) engine::LogError("Audio in Sound Controller NOT FOUND.");
    if (!Center) engine::LogError("Center in Sound Controller NOT FOUND.");
    if (!_audio) return;

    SetRelativeVolume(GetOptionVolume());
    // It starts silent and muted until SetVolumeWithCollider lifts the mute.
    _audio->SetVolume(0);
    if (engine::AudioSource* source = _audio->audioSource()) source->mute = true;
}

void SoundVolumeController::OnFrame()
{
    engine::AudioSource* source = _audio ? _audio->audioSource() : nullptr;
    // A volume of 0 means there is nothing left to silence, so the work isn't repeated every
    // frame.
    if (!source || _isPlayerInColider || isCustomColliderSetted || source->volume == 0) return;

    _audio->SetVolume(0);
    source->mute = true;
}

void SoundVolumeController::OnDisabled()
{
    EventAggregator::Unsubscribe(this, &SoundVolumeController::OnLockEvent);
    EventAggregator::Unsubscribe(this, &SoundVolumeController::OnRealeseEvent);
}

void SoundVolumeController::OnDestroyed()
{
    std::erase(sceneSoundVolumeControllers, engine::Ref(this));
}

// --- Its volume ---

float SoundVolumeController::GetOptionVolume() const
{
    return SoundType == Vel::SoundType::SFX ? Vel::Options::GetSFXVolume() : Vel::Options::GetMusicVolume();
}

void SoundVolumeController::SetRelativeVolume(float newVolume)
{
    if (_audio && _audio->relativeVolume != newVolume) _audio->ChangeRelativeVolume(newVolume);
}

void SoundVolumeController::SetRelativeVolume()
{
    // The references are used unchecked, which relies on OnDestroyed taking each controller off
    // the list.
    for (const engine::Ref<SoundVolumeController>& controller : sceneSoundVolumeControllers)
        controller->SetRelativeVolume(controller->GetOptionVolume());
}

void SoundVolumeController::OnVolumeMessage(engine::Object& controller, const engine::Argument& argument)
{
    // A number changes this controller alone; without one, all in the list take their volume from
    // the options.
    const std::optional<double> value = engine::GetNumber(argument);
    if (value) static_cast<SoundVolumeController&>(controller).SetRelativeVolume(static_cast<float>(*value));
    else SetRelativeVolume();
}

void SoundVolumeController::SetVolumeWithCollider(const engine::Collider2D* collider)
{
    if (!_audio || !Center || !collider) return;

    // OnStarted and OnFrame mute the source, so it must be unmuted here to be heard.
    if (engine::AudioSource* source = _audio->audioSource()) source->mute = false;
    const float distance = std::max(Center->DistanceTo(*collider), 0.0f);
    // With a bound of 5, a distance of 2 gives 0.6 and one of 6 gives 0. Testing for 0 first also
    // avoids dividing by a bound of 0.
    _audio->SetVolume(distance == 0 ? 1 : distance > bound ? 0 : 1 - distance / bound);
}

// --- Who comes and goes ---

void SoundVolumeController::OnTriggerStayed(engine::Collider& other)
{
    if (!BelongsToPlayer(other)) return;

    // This is cleared even while locked: a player who left and came back before the release must
    // not be treated as gone.
    hasPlayerLeft = false;
    if (_lock) return;
    _isPlayerInColider = true;
    SetVolumeWithCollider(engine::Cast<engine::Collider2D>(&other));
}

void SoundVolumeController::OnTriggerLeft(engine::Collider& other)
{
    if (!BelongsToPlayer(other)) return;

    // While locked, the exit is only noted, and Realese carries it out later.
    hasPlayerLeft = _lock;
    if (!_lock) OnPlayerLeft();
}

void SoundVolumeController::OnPlayerLeft()
{
    _isPlayerInColider = false;
    if (_audio) _audio->SetVolume(0);
}

// Sets the volume once per call, so a moving collider has to be passed again to be followed.
void SoundVolumeController::SetCustomCollider(const engine::Collider2D* collider)
{
    isCustomColliderSetted = true;
    SetVolumeWithCollider(collider);
}

void SoundVolumeController::ReleaseCustomCollider()
{
    isCustomColliderSetted = false;
    // If the player is still inside, the next OnTriggerStayed sets this again, unless locked.
    _isPlayerInColider = false;
}

// --- Its lock ---

void SoundVolumeController::Lock()
{
    if (_lock) engine::LogError("Locker alredy lock");
    _lock = true;
}

void SoundVolumeController::Realese()
{
    _lock = false;
    // The exchange clears the note as it reads it, so one exit is carried out only once.
    if (std::exchange(hasPlayerLeft, false)) OnPlayerLeft();
}

void SoundVolumeController::OnLockEvent(engine::Object* /*sender*/, const LockEvent& /*event*/)
{
    Lock();
}

void SoundVolumeController::OnRealeseEvent(engine::Object* /*sender*/, const ReleaseEvent& /*event*/)
{
    Realese();
}

} // namespace Tinmoor2::Utility::CustomSound
