/*
 * Starts, fades or stops a Sound object, and waits for it if asked to. AssignValues settles which
 * sound is meant, and the other methods work on that one. Run starts or ends the sound on its
 * first call; while isRunning is set, later calls only ask whether the wait is over. Skip and
 * SkippedTime stand in for Run when the step is passed over, and share its helpers so that both
 * ways follow the same conditions.
 */
#include "actions/sound/ActionSound.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "scripting/FieldBinder.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::ActionSound)

namespace Vel
{

std::shared_ptr<ActionSound> ActionSound::CreateNew_Play(Sound* sound, engine::AudioClip* newClip, float fadeDuration,
                                                         bool doLoop, bool ignoreIfAlreadyPlaying, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionSound>();
    step->soundObject = sound;
    step->audioClip = newClip;
    // A duration of 0 gives Play, and one of 1.5 gives FadeIn over 1.5 seconds.
    step->soundAction = fadeDuration > 0 ? SoundAction::FadeIn : SoundAction::Play;
    step->fadeTime = fadeDuration;
    step->loop = doLoop;
    step->ignoreIfPlaying = ignoreIfAlreadyPlaying;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionSound> ActionSound::CreateNew_Stop(Sound* sound, float fadeDuration, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionSound>();
    step->soundObject = sound;
    step->soundAction = fadeDuration > 0 ? SoundAction::FadeOut : SoundAction::Stop;
    step->fadeTime = fadeDuration;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionSound::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(audioClip, audioClipParameterID);
    bind(runtimeSound, soundObject, constantID, parameterID);

    const SceneSettings* scene = KickStarter::sceneSettings();
    // The fallback needs a clip, as the step would otherwise start or stop the default sound
    // without having named anything.
    if (!runtimeSound && audioClip && scene) runtimeSound = scene->defaultSound;
}

float ActionSound::Run()
{
    if (isRunning)
    {
        // A fade-out has been waited for in one piece, so its second call ends the step. A started
        // sound has no such fixed time and is asked again after each pause.
        isRunning = soundAction != SoundAction::FadeOut && runtimeSound->IsStillPlaying(start);
        return isRunning ? defaultPauseTime : 0;
    }
    if (!runtimeSound) return 0;

    if (StartsSound())
    {
        if (IsIgnored()) return 0;
        StartSound();
        const bool isAtOnce = soundAction == SoundAction::FadeIn && fadeTime <= 0;
        // A looped sound has no end to wait for, so willWait is ignored for it.
        isRunning = willWait && !loop && !isAtOnce;
        // Taken after the sound was started, so that the wait is for this start and not for a
        // later one of the same object.
        start = runtimeSound->GetStart();
        return isRunning ? defaultPauseTime : 0;
    }
    if (soundAction == SoundAction::FadeOut && fadeTime > 0)
    {
        runtimeSound->FadeOut(fadeTime);
        isRunning = willWait;
        return willWait ? fadeTime : 0;
    }
    StopSound();
    return 0;
}

bool ActionSound::CanFinish() const
{
    return IsDriven(runtimeSound);
}

bool ActionSound::IsIgnored() const
{
    // With a clip, only that clip counts as already playing; without one, anything on the sound
    // does.
    return ignoreIfPlaying && (audioClip ? runtimeSound->IsPlaying(audioClip) : runtimeSound->IsPlaying());
}

void ActionSound::StartSound()
{
    engine::AudioSource* source = runtimeSound->audioSource();
    // Set before playing, so that the new clip is the one heard.
    if (source && audioClip) source->SetClip(audioClip);
    if (runtimeSound->soundType == SoundType::Music && autoEndOtherMusicWhenPlayed)
    {
        // Goes through all the sounds found and passes runtimeSound along as the one that takes
        // over.
        for (Sound* sound : engine::scenes.FindAll<Sound>())
            sound->EndOld(SoundType::Music, runtimeSound);
    }
    if (soundAction == SoundAction::FadeIn && fadeTime > 0) runtimeSound->FadeIn(fadeTime, loop);
    else runtimeSound->Play(loop);
}

void ActionSound::StopSound()
{
    runtimeSound->Stop();
    // A fade-out with no fade time also ends up here, but leaves the children alone, since only
    // Stop reaches them.
    if (soundAction != SoundAction::Stop || !affectChildren) return;

    // Goes one level deep: children of children aren't visited.
    for (const auto& child : runtimeSound->Owner().GetChildren())
    {
        if (Sound* sound = child->GetComponent<Sound>()) sound->Stop();
    }
}

void ActionSound::Skip()
{
    // Stopping, fading out and starting a loop all have a lasting effect, so they are run as
    // usual.
    if (!StartsSound() || loop) Run();
    else if (runtimeSound && !isRunning && !IsIgnored())
    {
        // By now it would have ended, and have replaced what was heard there before.
        StartSound();
        runtimeSound->Stop();
    }
}

float ActionSound::SkippedTime() const
{
    if (!willWait || !runtimeSound) return 0;
    if (soundAction == SoundAction::FadeOut) return fadeTime;

    const engine::AudioSource* source = runtimeSound->audioSource();
    // The step's own clip comes first; the clip already on the source is used only when there is
    // none.
    const engine::AudioClip* clip = !audioClip && source ? source->GetClip() : audioClip.Get();
    // A clip of 3 seconds gives 3 when started once, and 0 when looped or when the action is Stop.
    return clip && StartsSound() && !loop ? clip->GetLength() : 0;
}

} // namespace Vel
