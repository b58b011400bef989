/*
 * Reads and changes the player's options and passes changes on. The setters for languages,
 * subtitles and volumes store the value in optionsData, save the preferences at once and only then
 * raise an event, so that listeners find the new value in place. The static setters reach the
 * shared instance through Find, which warns when there is none, and then change nothing. At
 * start-up the preferences must be loaded first, since the voice assets and the language event
 * depend on them.
 */
#include "persistence/Options.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveFile.h"
#include "scripting/AdvGame.h"
#include "sound/SoundType.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::Options)

namespace Vel
{

void Options::OnInitPersistentEngine()
{
    LoadPrefs();
    RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    languages->LoadAssetBundle(GetVoiceLanguage());
    languages->CallOnSetLanguageEvent(optionsData.language);
}

Options* Options::Find()
{
    Options* options = KickStarter::options();
    if (!options) VelDebug::LogWarning("Could not find Options data!");
    return options;
}

// --- Languages ---

namespace
{

std::string NameOfLanguage(int language)
{
    const RuntimeLanguages* runtime = KickStarter::runtimeLanguages();
    // An index outside the list gives an empty name: with three languages, 0 to 2 are valid, while
    // -1 and 3 are not.
    return language >= 0 && language < std::ssize(runtime->Languages()) ? runtime->Languages()[language].name
                                                                        : std::string();
}

int EnabledLanguage(int language)
{
    const RuntimeLanguages* runtime = KickStarter::runtimeLanguages();
    return runtime->GetEnabledLanguageIndex(language);
}

void LoadVoices()
{
    KickStarter::runtimeLanguages()->LoadAssetBundle(Options::GetVoiceLanguage());
}

} // namespace

int Options::GetLanguage()
{
    const Options* options = KickStarter::options();
    return options->optionsData.language;
}

int Options::GetVoiceLanguage()
{
    const Options* options = KickStarter::options();

    const SpeechManager* speech = KickStarter::speechManager();
    // Without translated audio the voice is language 0, whatever is stored. Otherwise, with text
    // language 2 and voice language 1 stored, the result is 1 when the two are separate and 2 when
    // they aren't.
    if (!speech->translateAudio) return 0;
    return speech->separateVoiceAndTextLanguages ? options->optionsData.voiceLanguage : options->optionsData.language;
}

std::string Options::GetLanguageName()
{
    return NameOfLanguage(GetLanguage());
}

std::string Options::GetVoiceLanguageName()
{
    return NameOfLanguage(GetVoiceLanguage());
}

void Options::SetLanguage(int language)
{
    Options* options = Find();
    if (!options) return;

    // The index that is stored and announced is the one returned here, which may differ from the
    // one asked for.
    language = EnabledLanguage(language);
    options->optionsData.language = language;
    SavePrefs(true);
    KickStarter::runtimeLanguages()->CallOnSetLanguageEvent(language);
    // Must follow the assignment, because the voice language is read back from the stored options.
    LoadVoices();
}

void Options::SetVoiceLanguage(int language)
{
    const SpeechManager* speech = KickStarter::speechManager();
    // When text and voice share one language, a change of voice changes both, and listeners get
    // the event of SetLanguage instead of the one for voices.
    if (!speech->separateVoiceAndTextLanguages) return SetLanguage(language);

    Options* options = Find();
    if (!options) return;

    language = EnabledLanguage(language);
    options->optionsData.voiceLanguage = language;
    SavePrefs(true);
    EventManager::Call_OnChangeVoiceLanguage(language);
    LoadVoices();
}

// --- Subtitles ---

bool Options::AreSubtitlesOn()
{
    const Options* options = KickStarter::options();
    return options->optionsData.showSubtitles;
}

void Options::SetSubtitles(bool showSubtitles)
{
    Options* options = Find();
    if (!options) return;

    options->optionsData.showSubtitles = showSubtitles;
    SavePrefs(true);
    EventManager::Call_OnChangeSubtitles(showSubtitles);
}

// --- Volumes ---

namespace
{

/// Where the options, and where the settings, have what belongs to a type of sound.
struct Channel
{
    SoundType soundType;
    // Pointers to members let one loop reach the right field for any row, in the options as well
    // as in the settings.
    float OptionsData::*volume;
    engine::Ref<engine::MixerGroup> SettingsManager::*group;
    std::string SettingsManager::*parameter;
};

constexpr Channel channels[] = {
    {SoundType::Music, &OptionsData::musicVolume, &SettingsManager::musicMixerGroup,
     &SettingsManager::musicAttentuationParameter},
    {SoundType::SFX, &OptionsData::sfxVolume, &SettingsManager::sfxMixerGroup,
     &SettingsManager::sfxAttentuationParameter},
    {SoundType::Speech, &OptionsData::speechVolume, &SettingsManager::speechMixerGroup,
     &SettingsManager::speechAttentuationParameter},
};

float VolumeOf(float OptionsData::*volume)
{
    const Options* options = KickStarter::options();
    // Without options the volume counts as 1, so that a sound that asks too early isn't silenced.
    return options ? options->optionsData.*volume : 1;
}

} // namespace

float Options::GetSFXVolume()
{
    return VolumeOf(&OptionsData::sfxVolume);
}

float Options::GetMusicVolume()
{
    return VolumeOf(&OptionsData::musicVolume);
}

float Options::GetSpeechVolume()
{
    return VolumeOf(&OptionsData::speechVolume);
}

void Options::SetVolume(SoundType soundType, float volume)
{
    // A negative volume is dropped whole: nothing is stored, saved or announced. A sound type
    // without a row in the table stores nothing either, but is still announced.
    if (volume < 0) return;

    for (const Channel& channel : channels)
    {
        if (channel.soundType == soundType) optionsData.*channel.volume = volume;
    }
    SavePrefs(true);
    EventManager::Call_OnChangeVolume(soundType, volume);
}

void Options::ApplyVolumeToMixer(SoundType soundType) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    for (const Channel& channel : channels)
    {
        if (channel.soundType == soundType)
        {
            AdvGame::SetMixerVolume(settings->*channel.group, settings->*channel.parameter,
                                    optionsData.*channel.volume);
        }
    }
}

void Options::SetVolumeAndMixer(SoundType soundType, float volume)
{
    Options* options = Find();
    if (!options) return;

    options->SetVolume(soundType, volume);
    // Reads the stored value, not the argument, so after a rejected negative volume the mixer
    // simply gets the old one again.
    options->ApplyVolumeToMixer(soundType);
}

void Options::SetSFXVolume(float volume)
{
    SetVolumeAndMixer(SoundType::SFX, volume);
}

void Options::SetMusicVolume(float volume)
{
    SetVolumeAndMixer(SoundType::Music, volume);
}

void Options::SetSpeechVolume(float volume)
{
    SetVolumeAndMixer(SoundType::Speech, volume);
}

void Options::OnInitialiseScene()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Mixer levels are set from the options when a scene is initialised, but only where mixer
    // groups control the volume.
    if (settings->volumeControl == VolumeControl::AudioMixerGroups) StartRoutine(UpdateMixerVolumes());
}

engine::Routine Options::UpdateMixerVolumes()
{
    co_await engine::NextFrame();
    for (const Channel& channel : channels)
        ApplyVolumeToMixer(channel.soundType);
}

// --- Labels of saves ---

void Options::UpdateSaveLabels(const std::vector<SaveFile>& saveFiles)
{
    Options* options = KickStarter::options();

    std::vector<std::string> entries;
    for (const SaveFile& saveFile : saveFiles)
    {
        // Colons part the fields and bars the entries, which is why the label is taken in its safe
        // form. Save 1 called Inn, written at 500 with checksum 42, and save 2 called Port without
        // a time give 1:Inn:500:42|2:Port.
        entries.push_back(std::to_string(saveFile.saveID) + ":" + saveFile.GetSafeLabel());
        if (saveFile.writtenAt != 0)
            entries.back() += ":" + std::to_string(saveFile.writtenAt) + ":" + std::to_string(saveFile.checksum);
    }
    // Replaces the whole list, so a save that isn't among saveFiles loses its entry, and an empty
    // vector leaves an empty string.
    options->optionsData.saveFileNames = engine::Join(entries, "|");
    SavePrefs(true);
}

} // namespace Vel
