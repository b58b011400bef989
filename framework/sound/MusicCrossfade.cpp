/*
 * Keeps a track sounding while the next one begins. FadeOut copies the playing source onto a child
 * object of the soundtrack, and _Update lowers the copy's volume until Stop destroys that object
 * together with this component. A caller must not use the returned pointer after that.
 */
#include "sound/MusicCrossfade.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerGroup.h"
#include "engine/core/Clock.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "sound/Soundtrack.h"

REGISTER_TYPE(Vel::MusicCrossfade)

namespace Vel
{

MusicCrossfade* MusicCrossfade::FadeOut(Soundtrack& soundtrack, const engine::AudioSource* audioSourceToCopy,
                                        float fadeTime)
{
    // Refusing a fade time of 0 also keeps _Update from dividing by zero.
    if (!audioSourceToCopy || !audioSourceToCopy->GetClip() || !audioSourceToCopy->IsPlaying() || fadeTime <= 0)
        return nullptr;

    engine::SceneObject& object =
        engine::scenes.CreateObject(std::string(engine::NameOf(soundtrack.soundType)) + " crossfade");
    object.SetParent(&soundtrack.Owner(), false);

    auto& source = object.AddComponent<engine::AudioSource>();
    source.ignoreListenerPause = soundtrack.playWhilePaused;
    source.SetClip(audioSourceToCopy->GetClip());
    source.mixerGroup = audioSourceToCopy->mixerGroup;
    source.volume = audioSourceToCopy->volume;
    source.loop = audioSourceToCopy->loop;
    // The copy goes on from the sample that the original has reached, so the track doesn't jump.
    source.SetSamplePosition(audioSourceToCopy->GetSamplePosition());
    source.Play();

    auto& crossfade = object.AddComponent<MusicCrossfade>();
    crossfade._audioSource = &source;
    crossfade.fadeTime = crossfade.originalFadeTime = fadeTime;
    crossfade.originalVolume = source.volume;
    return &crossfade;
}

void MusicCrossfade::_Update()
{
    // A volume of 0.8 over 2 seconds is 0.4 when 1 second is left.
    if (_audioSource) _audioSource->volume = originalVolume * fadeTime / originalFadeTime;
    fadeTime -= engine::clock.GetRealFrameTime();
    if (fadeTime <= 0) Stop();
}

void MusicCrossfade::Stop()
{
    engine::DestroyNow(&Owner());
}

} // namespace Vel
