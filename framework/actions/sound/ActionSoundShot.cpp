/*
 * Plays a clip once, without a Sound object of its own. Run chooses the place: the scene's default
 * sound if asked for, else the given audio source, else a point in space. When it waits, it
 * returns the whole length of the clip and ends on the second call. Skip looks for a source that
 * plays the clip and stops it.
 */
#include "actions/sound/ActionSoundShot.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "persistence/Options.h"
#include "scripting/FieldBinder.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::ActionSoundShot)

namespace Vel
{

std::shared_ptr<ActionSoundShot> ActionSoundShot::CreateNew(engine::AudioClip* clip, engine::Transform* origin,
                                                            bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionSoundShot>();
    step->audioClip = clip;
    step->origin = origin;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionSoundShot::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeOrigin, origin, constantID, parameterID);
    bind(runtimeAudioSource, audioSource, audioSourceConstantID, audioSourceParameterID);
    // Bound straight into the field, unlike the origin and the source, which have runtime twins.
    bind(audioClip, audioClipParameterID);
}

float ActionSoundShot::Run()
{
    // The second call after a wait ends here, before the clip could be played again.
    if (!audioClip || isRunning)
    {
        isRunning = false;
        return 0;
    }
    if (playFromDefaultSound)
    {
        // Without a default sound nothing is heard, so there is nothing to wait for either.
        if (!PlayFromDefaultSound()) return 0;
    }
    else if (runtimeAudioSource) runtimeAudioSource->PlayOneShot(audioClip, Options::GetSFXVolume());
    else
    {
        // The origin comes before the main camera; if there is neither, a default-constructed
        // position is used.
        const engine::Transform* place = runtimeOrigin ? runtimeOrigin.Get() : KickStarter::CameraMainTransform();
        engine::AudioSource::PlayAtPoint(audioClip, place ? place->GetPosition() : engine::Vector3(),
                                         Options::GetSFXVolume());
    }
    isRunning = willWait;
    return willWait ? audioClip->GetLength() : 0;
}

bool ActionSoundShot::PlayFromDefaultSound() const
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    engine::AudioSource* source = scene && scene->defaultSound ? scene->defaultSound->audioSource() : nullptr;
    if (!source)
    {
        LogWarning("Cannot play Audio from Default Sound because no Default Sound is assigned in the Scene Manager");
        return false;
    }
    // Volume is set on the Sound here, so PlayOneShot gets none, while the other two ways pass the
    // SFX volume themselves.
    scene->defaultSound->SetMaxVolume();
    source->PlayOneShot(audioClip);
    return true;
}

/// Silences what has begun already.
void ActionSoundShot::Skip()
{
    // With an audio source given, nothing is stopped.
    if (!audioClip || runtimeAudioSource) return;

    for (engine::AudioSource* source : engine::scenes.FindAll<engine::AudioSource>())
    {
        // Sources that belong to a Sound are passed over, so a Sound playing the same clip goes
        // on.
        if (source->GetClip() != audioClip || !source->IsPlaying() || source->GetComponent<Sound>()) continue;
        // Ends the search too: if several sources play the clip, only the first one found is
        // stopped.
        return source->Stop();
    }
}

float ActionSoundShot::SkippedTime() const
{
    return willWait && audioClip ? audioClip->GetLength() : 0;
}

} // namespace Vel
