// Volumes by mixer groups
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerGroup.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include "sound/SoundType.h"
#include <cmath>

namespace Vel
{
namespace
{

/// None when sounds follow the options by themselves.
const SettingsManager* GetMixerSettings()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->volumeControl == VolumeControl::AudioMixerGroups ? settings : nullptr;
}

} // namespace

void AdvGame::AssignMixerGroup(engine::AudioSource* audioSource, SoundType soundType)
{
    const SettingsManager* settings = GetMixerSettings();
    // A group that was set before is kept, and sounds of the type Other never get one.
    if (!audioSource || !settings || audioSource->mixerGroup || soundType == SoundType::Other) return;

    const auto assign = [&](const engine::Ref<engine::MixerGroup>& group, const std::string& kind)
    {
        // This is done even when the settings have no group. The source then stays without one, so
        // a later call tries again and warns again.
        audioSource->mixerGroup = group;
        if (!group)
        {
            // The owner goes along with the message as the object that it is about.
            VelDebug::LogWarning("The sound on '" + audioSource->GetName() + "' has no mixer group, as the Settings " +
                                     "Manager has none for " + kind + ".",
                                 &audioSource->Owner());
        }
    };
    // Each return ends the method after one assignment, so whatever is neither music nor speech
    // nor Other falls through to the sfx group.
    if (soundType == SoundType::Music) return assign(settings->musicMixerGroup, "music");
    if (soundType == SoundType::Speech) return assign(settings->speechMixerGroup, "speech");
    assign(settings->sfxMixerGroup, "sfx");
}

void AdvGame::SetMixerVolume(const engine::MixerGroup* group, const std::string& parameter, float volume)
{
    constexpr float silence = -80;

    if (!group || !group->mixer || parameter.empty() || !GetMixerSettings()) return;
    // Mixers count in decibels: a volume of 1 becomes 0, 0.5 about -6 and 0.1 becomes -20. Zero
    // has no finite logarithm, so zero and below take the fixed value for silence.
    group->mixer->SetDecibels(parameter, volume > 0 ? 20 * std::log10(volume) : silence);
}

} // namespace Vel
