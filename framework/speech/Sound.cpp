/*
 * Passes playback on to the AudioSource component of the same object, looked up anew on each call.
 * Without one, calls do nothing and IsPlaying is false.
 */
#include "speech/Sound.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/SceneObject.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Sound)

namespace Vel
{

engine::AudioSource* Sound::audioSource() const
{
    return GetComponent<engine::AudioSource>();
}

void Sound::Play(bool loop)
{
    engine::AudioSource* source = audioSource();
    if (!source) return;

    source->loop = loop;
    source->Play();
}

void Sound::Play(engine::AudioClip* clip, bool loop, int timeSamples)
{
    engine::AudioSource* source = audioSource();
    if (!source) return;

    // The position counts samples of a clip, so the clip is set first.
    source->SetClip(clip);
    source->SetSamplePosition(timeSamples);
    Play(loop);
}

void Sound::Stop()
{
    if (engine::AudioSource* source = audioSource()) source->Stop();
}

bool Sound::IsPlaying() const
{
    const engine::AudioSource* source = audioSource();
    return source && source->IsPlaying();
}

} // namespace Vel
