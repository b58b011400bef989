/*
 * Saves and restores the playback of one sound through its own save data, with Apply standing back
 * where the sound carries its state by other means.
 */
#include "persistence/remember/RememberSound.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"
#include "scripting/AssetLoader.h"
#include "sound/Sound.h"
#include "sound/Soundtrack.h"

REGISTER_TYPE(Vel::RememberSound)

namespace Vel
{

bool RememberSound::Fill(SoundData& data)
{
    const Sound* sound = Find(soundToSave);
    if (sound) sound->GetSaveData(data);
    return sound;
}

void RememberSound::Apply(const SoundData& data)
{
    Sound* sound = Find(soundToSave);
    if (!sound || engine::Cast<Soundtrack>(sound)) return; // which saves its own queue

    // It has played on from scene to scene.
    if (sound->surviveSceneChange && !KickStarter::saveSystem()->IsLoadUnderWay()) return;

    engine::AudioSource* source = sound->audioSource();
    // The clip goes in before LoadData, so that the recorded one is on the source by then. A sound
    // that was recorded as not playing keeps the clip it has.
    if (saveClip && data.isPlaying && source)
        source->SetClip(AssetLoader::RetrieveAsset(source->GetClip(), data.clipID));
    sound->LoadData(data);
}

} // namespace Vel
