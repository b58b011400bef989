/*
 * Plays one main clip and any number of overlapping one-shots, each through its own voice. The
 * source owns the voices and the mixer only refers to them, so letting go of a voice silences it.
 * Volume, balance and pitch are worked out in Apply, once before a voice is added and then every
 * late frame while something sounds. While no voice plays, startSample holds the place where the
 * next Play begins.
 */
#include "engine/audio/AudioSource.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioListener.h"
#include "engine/audio/MixerGroup.h"
#include "engine/audio/Voice.h"
#include "engine/core/Log.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include <algorithm>

REGISTER_TYPE(engine::AudioSource)

namespace engine
{

void AudioSource::PlayAtPoint(AudioClip* clip, const Vector3& point, float volume)
{
    if (!clip) return;

    SceneObject& object = scenes.CreateObject(clip->GetName());
    object.transform.SetPosition(point);
    auto& source = object.AddComponent<AudioSource>();
    source.clip = clip;
    source.volume = volume;
    source.spatialBlend = 1;
    // OnLateFrame destroys the object once nothing sounds, which also covers a clip that couldn't
    // be played.
    source.isTemporary = true;
    source.Play();
}

void AudioSource::SetClip(AudioClip* newClip)
{
    if (clip == newClip) return;

    clip = newClip;
    voice.reset();
    startSample = 0;
}

void AudioSource::Play()
{
    // CanPlay stands last because it logs a warning, which would be misleading if there were
    // nothing to start anyway.
    if (clip && clip->CanBePlayed() && !IsClipPlaying() && CanPlay()) StartClip(startSample);
}

void AudioSource::PlayOneShot(AudioClip* shotClip, float volumeScale)
{
    if (!shotClip || !shotClip->CanBePlayed() || !CanPlay()) return;

    oneShots.push_back({std::make_shared<Voice>(shotClip->GetFile(), 0), volumeScale});
    // Comes before Add, so that the audio thread never mixes the voice with settings not yet made.
    Apply();
    audio.Add(oneShots.back().voice);
}

void AudioSource::Stop()
{
    voice.reset();
    oneShots.clear();
    startSample = 0;
}

void AudioSource::Pause()
{
    // The position must be taken before the voice is dropped. One-shots are not paused and play
    // on.
    startSample = GetSamplePosition();
    voice.reset();
}

bool AudioSource::IsPlaying() const
{
    return IsClipPlaying() ||
           std::ranges::any_of(oneShots, [](const OneShot& shot) { return !shot.voice->HasEnded(); });
}

int AudioSource::GetSamplePosition() const
{
    return IsClipPlaying() ? voice->GetSamplePosition() : startSample;
}

void AudioSource::SetSamplePosition(int sample)
{
    const int last = clip ? clip->GetSampleCount() - 1 : 0;
    // Without a playable clip the last sample would be -1 or 0; the inner max keeps the range
    // valid and the position becomes 0.
    sample = std::clamp(sample, 0, std::max(last, 0));
    // A voice gets its position when it is created, so a jump replaces the playing voice with a
    // new one.
    if (IsClipPlaying()) StartClip(sample);
    else startSample = sample;
}

void AudioSource::GetOutput(std::span<float> samples) const
{
    std::ranges::fill(samples, 0.0f);
    // Keeps the mixer from moving on in between, so that all voices add samples of the same
    // moment.
    const auto hold = audio.Hold();
    if (voice) voice->AddRecent(samples);
    for (const OneShot& shot : oneShots)
        shot.voice->AddRecent(samples);
}

void AudioSource::OnEnabled()
{
    if (playOnStart) Play();
}

void AudioSource::OnLateFrame()
{
    // Ended voices are dropped first, so that the checks below see only what still sounds.
    if (voice && voice->HasEnded()) voice.reset();
    std::erase_if(oneShots, [](const OneShot& shot) { return shot.voice->HasEnded(); });
    if (voice || !oneShots.empty()) Apply();
    else if (isTemporary) Destroy(&Owner());
}

void AudioSource::OnDisabled()
{
    Stop();
}

bool AudioSource::IsClipPlaying() const
{
    return voice && !voice->HasEnded();
}

bool AudioSource::CanPlay() const
{
    if (IsEnabled() && Owner().IsActive()) return true;

    LogWarning("The audio source of '" + GetName() + "' can't play, because it is not active");
    return false;
}

void AudioSource::StartClip(int sample)
{
    voice = std::make_shared<Voice>(clip->GetFile(), sample);
    // The saved position is used up, so that a Play after the end starts from the beginning.
    startSample = 0;
    Apply();
    audio.Add(voice);
}

/// Tells the voices how they sound now.
void AudioSource::Apply()
{
    float loudness = mute ? 0 : volume;
    if (mixerGroup) loudness *= mixerGroup->GetVolume();

    float balance = 0;
    const AudioListener* listener = AudioListener::GetCurrent();
    if (listener && spatialBlend > 0)
    {
        const Vector3 offset = GetTransform().GetPosition() - listener->GetTransform().GetPosition();
        // The lower limit of 0.01 avoids dividing by zero when source and listener are in the same
        // place. Within nearDistance the sound gets no louder.
        const float distance = std::max({offset.Length(), nearDistance, 0.01f});
        // With a near distance of 2, a source 8 away keeps 2 / 8 = 0.25 of its loudness at full
        // blend, and 0.625 at a blend of 0.5.
        loudness *= Lerp(1, std::max(nearDistance, 0.0f) / distance, spatialBlend);
        // The dot product of the two directions runs from -1 on the left to 1 on the right, and is
        // 0 straight ahead or behind.
        balance = Dot(offset.Normalized(), listener->GetTransform().GetRight()) * std::min(spatialBlend, 1.0f);
    }

    const auto tell = [&](Voice& one, float volumeScale)
    {
        one.volume = std::max(loudness * volumeScale, 0.0f);
        one.balance = balance;
        one.pitch = std::clamp(pitch, 0.0f, 100.0f);
        one.ignorePause = ignoreListenerPause;
    };
    if (voice)
    {
        tell(*voice, 1);
        // Only the main voice can loop; one-shots are left out.
        voice->loop = loop;
    }
    for (const OneShot& shot : oneShots)
        tell(*shot.voice, shot.volumeScale);
}

} // namespace engine
