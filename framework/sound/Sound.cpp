/*
 * Plays an audio source and works out its volume in layers. SetMaxVolume combines relativeVolume
 * with the option for the sound's type and the ducking under speech, smoothVolume follows
 * maxVolume, and a fade scales the result. _Update applies this each frame and stops the source
 * when a fade-out ends. Play and FadeIn begin a sound, and both end or replace an earlier fade.
 * After a scene change RemoveDuplicates settles which of two copies stays. LoadData starts or
 * stops the source first and puts the saved fade back afterwards.
 */
#include "sound/Sound.h"
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "persistence/SoundData.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "sound/Soundtrack.h"
#include "speech/Dialog.h"
#include "speech/SpeechManager.h"
#include <algorithm>

REGISTER_TYPE(Vel::Sound)

namespace Vel
{
namespace
{

bool IsMixedByGroups()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->volumeControl == VolumeControl::AudioMixerGroups;
}

} // namespace

engine::AudioSource* Sound::audioSource() const
{
    // The first successful call also sets the source up and takes away its playOnStart. While
    // there is no source, each call looks again.
    if (_audioSource) return _audioSource;

    _audioSource = GetComponent<engine::AudioSource>();
    if (_audioSource)
    {
        _audioSource->playOnStart = false;
        _audioSource->ignoreListenerPause = playWhilePaused;
        AdvGame::AssignMixerGroup(_audioSource, soundType);
    }
    return _audioSource;
}

// --- Its life ---

/// The source may begin by itself. `audioSource` would keep it from that.
void Sound::OnCreated()
{
    // The volume has to be right before the source can begin, or its first moments would sound at
    // the wrong level.
    SetMaxVolume();
    SnapSmoothVolume();
    if (auto* source = GetComponent<engine::AudioSource>()) source->volume = smoothVolume;
}

void Sound::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &Sound::OnInitialiseScene);
    Listen(EventManager::OnChangeVolume, &Sound::OnChangeVolume);
    Listen(EventManager::OnEnterGameState, &Sound::OnEnterGameState);
    if (StateHandler* state = KickStarter::stateHandler())
    {
        state->Register(this);
        // The event tells only of changes, so a sound that is enabled during a pause has to ask.
        gameIsPaused = state->IsPaused();
    }
}

void Sound::OnStarted()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Sound::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

void Sound::OnInitialiseScene()
{
    if (surviveSceneChange) engine::scenes.KeepAcrossLoads(Owner());
    if (engine::AudioSource* source = audioSource()) source->ignoreListenerPause = playWhilePaused;
    SetMaxVolume();
    RemoveDuplicates();
}

/// When a sound that has outlasted its scene comes back there, the scene has it twice.
void Sound::RemoveDuplicates()
{
    const auto* constantID = Owner().GetComponent<ConstantID>();
    StateHandler* state = KickStarter::stateHandler();
    // Without an ID of its own a sound can't be told to be the same as another. Sounds on a player
    // are left out, since deleting their object would take away part of the player.
    if (!constantID || constantID->constantID == 0 || !state || IsPartOfPlayer()) return;

    for (Sound* other : state->Sounds())
    {
        if (&other->Owner() == &Owner() || !ConstantID::HasNumber(other->Owner(), constantID->constantID) ||
            other->IsPartOfPlayer())
            continue;

        // Disabled, so that the two don't remove each other.
        Sound* surplus = other->IsPlaying() ? this : other;
        // A copy that plays is kept. When this one gives way, the other takes over its position,
        // provided that both have the same clip.
        if (surplus == this) other->GoOnFrom(*this);
        KickStarter::sceneChanger()->ScheduleForDeletion(&surplus->Owner());
        surplus->SetEnabled(false);
        if (surplus == this) return;
    }
}

/// Only where it was: all else is as the scene has it.
void Sound::GoOnFrom(const Sound& former)
{
    const bool isNewSession = KickStarter::stateHandler()->IsNewGame() || KickStarter::saveSystem()->IsLoadUnderWay();
    engine::AudioSource* source = audioSource();
    // A new or loaded game doesn't carry positions over, and a sound that was fading out was about
    // to end anyway.
    if (isNewSession || former.IsFadingOut() || !former.IsPlaying(source->GetClip())) return;

    source->SetSamplePosition(former.audioSource()->GetSamplePosition());
}

void Sound::TryDestroy()
{
    // A soundtrack stays even when silent. IsPlaying also counts a sound that a pause holds, so
    // that one isn't deleted either.
    if (!surviveSceneChange || engine::Cast<Soundtrack>(this) || IsPlaying() || IsPartOfPlayer()) return;

    VelDebug::Log("Deleting Sound object '" + GetName() + "' as it is not currently playing any sound.", this);
    engine::DestroyNow(&Owner());
}

bool Sound::IsPartOfPlayer() const
{
    return Owner().GetComponentInParents<Player>() || Owner().GetComponentInChildren<Player>(true);
}

void Sound::OnEnterGameState(GameState state)
{
    gameIsPaused = state == GameState::Paused;
}

// --- Its volume ---

void Sound::SetMaxVolume()
{
    // Begins from relativeVolume and not from the last result, so repeated calls don't lower it
    // further. For music, 0.8 with an option of 0.5 gives 0.4, and a ducking of 0.25 makes that
    // 0.3.
    maxVolume = relativeVolume;
    if (!IsMixedByGroups())
    {
        switch (soundType)
        {
        case SoundType::SFX: maxVolume *= Options::GetSFXVolume(); break;
        case SoundType::Music: maxVolume *= Options::GetMusicVolume(); break;
        case SoundType::Speech: maxVolume *= Options::GetSpeechVolume(); break;
        case SoundType::Other: maxVolume *= otherVolume; break;
        }
    }
    MakeWayForSpeech();
}

void Sound::SetVolume(float volume)
{
    otherVolume = IsMixedByGroups() ? 1 : volume;
    // SetMaxVolume reads otherVolume only for SoundType::Other. With the other types, this volume
    // lasts until SetMaxVolume is next called.
    maxVolume = relativeVolume * otherVolume;
    MakeWayForSpeech();
}

void Sound::MakeWayForSpeech()
{
    const Dialog* dialog = KickStarter::dialog();
    const SpeechManager* speech = KickStarter::speechManager();
    if (!dialog || !dialog->AudioIsPlaying()) return;

    // A ducking of 0 changes nothing and 1 silences the sound. Speech and Other are not lowered.
    if (soundType == SoundType::Music) maxVolume *= 1 - speech->musicDucking;
    if (soundType == SoundType::SFX) maxVolume *= 1 - speech->sfxDucking;
}

void Sound::OnChangeVolume(SoundType type, float /*volume*/)
{
    if (type != soundType) return;

    engine::AudioSource* source = audioSource();
    if (!source) return VelDebug::LogWarning("Sound object " + GetName() + " has no AudioSource component.", this);

    source->ignoreListenerPause = playWhilePaused;
    if (source->playOnStart && source->GetClip()) FadeIn(0.5f, source->loop);
    else SetMaxVolume();
    // A changed option doesn't creep in: the next _Update applies it in full.
    SnapSmoothVolume();
}

void Sound::ChangeRelativeVolume(float newRelativeVolume, float changeTime)
{
    if (changeTime <= 0)
    {
        relativeVolume = newRelativeVolume;
        // Also ends a gradual change that is under way, which would otherwise overwrite the new
        // volume in the next frame.
        relativeChangeTime = 0;
        SetMaxVolume();
        return;
    }
    // Starts from the present volume, so a change that interrupts another one doesn't jump.
    originalRelativeVolume = relativeVolume;
    targetRelativeVolume = newRelativeVolume;
    relativeChangeTime = originalRelativeChangeTime = changeTime;
}

void Sound::SetSmoothVolume()
{
    if (engine::Approximately(smoothVolume, maxVolume)) return;
    // A speed of 0 or less means no smoothing.
    if (smoothUpdateSpeed <= 0) return SnapSmoothVolume();

    // During a pause a fixed step replaces the scaled frame time, so a sound that plays on still
    // reaches its volume. Each step covers a part of what remains: from 0 towards 1, a part of 0.1
    // gives 0.1 and then 0.19. The clamp keeps a long frame from overshooting.
    const float part = gameIsPaused ? engine::clock.physicsStep : engine::clock.GetFrameTime() * smoothUpdateSpeed;
    smoothVolume += (maxVolume - smoothVolume) * engine::Clamp01(part);
}

// --- Each frame ---

void Sound::_Update()
{
    // Fades and volume changes stand still along with a sound that the pause holds.
    if (gameIsPaused && !playWhilePaused) return;
    const float frameTime = gameIsPaused ? engine::clock.GetRealFrameTime() : engine::clock.GetFrameTime();

    if (relativeChangeTime > 0)
    {
        relativeChangeTime -= frameTime;
        // With 0.5 of 2 seconds left, the part is 0.75. The last frame usually goes past the end,
        // so the target is then taken as it is.
        const float part = 1 - relativeChangeTime / originalRelativeChangeTime;
        relativeVolume = relativeChangeTime > 0 ? AdvGame::Lerp(originalRelativeVolume, targetRelativeVolume, part)
                                                : targetRelativeVolume;
        SetMaxVolume();
    }

    engine::AudioSource* source = audioSource();
    // A fade sets the source's volume itself, so the smoothing below is skipped. If the source
    // isn't playing, the fade waits.
    if (source && fadeTime > 0 && source->IsPlaying()) return UpdateFade(*source, frameTime);

    SetSmoothVolume();
    if (source) source->volume = smoothVolume;
}

void Sound::UpdateFade(engine::AudioSource& source, float frameTime)
{
    fadeTime = std::max(fadeTime - frameTime, 0.0f);
    SnapSmoothVolume();
    // A fade-in that has just ended still passes here and gets its full volume; only a finished
    // fade-out goes on to Stop.
    if (fadeTime > 0 || fadeType == FadeType::fadeIn)
    {
        source.volume = GetFadedVolume();
        return;
    }
    source.volume = 0;
    Stop();
}

float Sound::GetFadedVolume() const
{
    return smoothVolume * GetFadedPart();
}

float Sound::GetFadedPart() const
{
    // No time left means no fade, and so the full volume. This also avoids dividing by an
    // originalFadeTime that was never set.
    if (fadeTime <= 0) return 1;

    const float left = fadeTime / originalFadeTime;
    // With 1 of 4 seconds left, a fade-out gives 0.25 and a fade-in 0.75.
    return fadeType == FadeType::fadeOut ? left : 1 - left;
}

// --- Playing ---

void Sound::Play()
{
    engine::AudioSource* source = audioSource();
    if (!source) return;

    // Drops a fade that is under way, so a caller who wants one must set it after this call.
    fadeTime = 0;
    SetMaxVolume();
    SnapSmoothVolume();
    source->volume = smoothVolume;
    source->Play();
    ++start;
    EventManager::Call_OnPlaySound(this, source, source->GetClip(), 0);
}

void Sound::Play(bool loop)
{
    PlayAtPoint(loop, 0);
}

void Sound::Play(engine::AudioClip* clip, bool loop, int timeSamples)
{
    engine::AudioSource* source = audioSource();
    if (!source) return;

    source->SetClip(clip);
    PlayAtPoint(loop, timeSamples);
}

void Sound::PlayAtPoint(bool loop, int samplePoint)
{
    engine::AudioSource* source = audioSource();
    if (!source) return;

    source->loop = loop;
    source->SetSamplePosition(samplePoint);
    Play();
}

void Sound::Interact()
{
    if (const engine::AudioSource* source = audioSource()) Play(source->loop);
}

void Sound::TurnOn()
{
    if (const engine::AudioSource* source = audioSource()) PlayAtPoint(source->loop, 0);
}

void Sound::Stop()
{
    fadeTime = 0;
    engine::AudioSource* source = audioSource();
    if (!source) return;

    source->Stop();
    // Sent even if nothing was playing.
    EventManager::Call_OnStopSound(this, source, source->GetClip(), 0);
}

void Sound::FadeIn(float newFadeTime, bool loop, int timeSamples)
{
    engine::AudioSource* source = audioSource();
    if (!source || !source->GetClip()) return;

    source->loop = loop;
    fadeTime = originalFadeTime = newFadeTime;
    fadeType = FadeType::fadeIn;
    SetMaxVolume();
    // Begins silent, and _Update raises it. With a fade time of 0 the next _Update goes straight
    // to the full volume.
    source->volume = 0;
    source->SetSamplePosition(timeSamples);
    source->Play();
    ++start;
    EventManager::Call_OnPlaySound(this, source, source->GetClip(), newFadeTime);
}

void Sound::FadeOut(float newFadeTime)
{
    engine::AudioSource* source = audioSource();
    // From the volume that another fade has reached.
    const float part = GetFadedPart();
    // Must follow GetFadedPart, which reads the old type: a fade-in that has reached 0.25 would
    // otherwise count as 0.75.
    fadeType = FadeType::fadeOut;
    if (newFadeTime * part <= 0 || !source || !source->IsPlaying()) return Stop();

    originalFadeTime = newFadeTime;
    // Halfway through a fade-in the part is 0.5, so a fade-out of 2 seconds begins with 1 second
    // left, at half volume.
    fadeTime = newFadeTime * part;
    SetMaxVolume();
    // Sent as the fade begins; Stop sends the event again when it ends.
    EventManager::Call_OnStopSound(this, source, source->GetClip(), newFadeTime);
}

void Sound::EndOld(SoundType type, const Sound* ignoreSound)
{
    const engine::AudioSource* source = audioSource();
    // A sound that is fading out already is left alone, so its own fade isn't replaced by this
    // short one.
    if (type == soundType && this != ignoreSound && source && source->IsPlaying() && !IsFadingOut()) FadeOut(0.1f);
}

bool Sound::IsPlaying() const
{
    const engine::AudioSource* source = audioSource();
    if (!source) return false;

    // A held source may not report that it plays, so a position past 0 counts instead. Otherwise a
    // game saved during a pause would lose the sound.
    const bool isHeld = applicationIsPaused || (gameIsPaused && !playWhilePaused);
    return source->IsPlaying() || (isHeld && source->GetSamplePosition() > 0);
}

bool Sound::IsPlaying(const engine::AudioClip* clip) const
{
    const engine::AudioSource* source = audioSource();
    // Unlike the general check, this one doesn't count a sound that is held.
    return source && clip && source->GetClip() == clip && source->IsPlaying();
}

// --- Saving ---

void Sound::GetSaveData(SoundData& data) const
{
    data.isPlaying = IsPlaying();
    if (const engine::AudioSource* source = audioSource())
    {
        data.isLooping = source->loop;
        data.samplePoint = source->GetSamplePosition();
        data.clipID = AssetLoader::GetAssetInstanceID(source->GetClip());
    }
    data.relativeVolume = relativeVolume;
    data.maxVolume = maxVolume;
    data.smoothVolume = smoothVolume;
    data.fadeTime = fadeTime;
    data.originalFadeTime = originalFadeTime;
    data.fadeType = static_cast<int>(fadeType);
    data.otherVolume = otherVolume;
    data.targetRelativeVolume = targetRelativeVolume;
    data.originalRelativeVolume = originalRelativeVolume;
    data.relativeChangeTime = relativeChangeTime;
    data.originalRelativeChangeTime = originalRelativeChangeTime;
}

void Sound::LoadData(const SoundData& data)
{
    // Comes first, because both calls set fadeTime to 0 and would wipe out a restored fade. It
    // plays the clip that the source has at this point, so that must be in place before.
    if (data.isPlaying) PlayAtPoint(data.isLooping, data.samplePoint);
    else Stop();

    relativeVolume = data.relativeVolume;
    fadeTime = data.fadeTime;
    originalFadeTime = data.originalFadeTime;
    fadeType = static_cast<FadeType>(data.fadeType);
    otherVolume = data.otherVolume;
    targetRelativeVolume = data.targetRelativeVolume;
    originalRelativeVolume = data.originalRelativeVolume;
    relativeChangeTime = data.relativeChangeTime;
    originalRelativeChangeTime = data.originalRelativeChangeTime;

    // The options may have changed since.
    SetMaxVolume();
    // Both volumes are worked out anew, so the saved maxVolume and smoothVolume are not read.
    SnapSmoothVolume();
    // PlayAtPoint has set the full volume; this brings a sound saved halfway through a fade back
    // to half.
    if (engine::AudioSource* source = audioSource()) source->volume = GetFadedVolume();
}

} // namespace Vel
