/*
 * Changes a single player option: the language, the subtitles or one of three volumes. The method
 * field decides which of the two value fields counts, index for language and subtitles or volume
 * for the rest, and both AssignValues and Run branch on it. AssignValues brings the value into
 * range where it can, and Run passes it on to Options; only the language is checked as late as
 * Run, against the languages that SpeechManager holds.
 */
#include "actions/save/ActionOptionSet.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "scripting/FieldBinder.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::ActionOptionSet)

namespace Vel
{

// --- Making steps ---

static std::shared_ptr<ActionOptionSet> CreateStep(OptionSetMethod method, int index, float volume)
{
    const auto step = Action::CreateNew<ActionOptionSet>();
    step->method = method;
    step->index = index;
    step->volume = volume;
    return step;
}

std::shared_ptr<ActionOptionSet> ActionOptionSet::CreateNew_Language(int languageIndex,
                                                                     Vel::SplitLanguageType splitLanguageType)
{
    // The volume of 0 is only a filler, since the Language method never reads it.
    const auto step = CreateStep(OptionSetMethod::Language, languageIndex, 0);
    step->splitLanguageType = splitLanguageType;
    return step;
}

std::shared_ptr<ActionOptionSet> ActionOptionSet::CreateNew_Subtitles(bool newState)
{
    return CreateStep(OptionSetMethod::Subtitles, newState ? 1 : 0, 0);
}

std::shared_ptr<ActionOptionSet> ActionOptionSet::CreateNew_SFXVolume(float newVolume)
{
    return CreateStep(OptionSetMethod::SFXVolume, 0, newVolume);
}

std::shared_ptr<ActionOptionSet> ActionOptionSet::CreateNew_SpeechVolume(float newVolume)
{
    return CreateStep(OptionSetMethod::SpeechVolume, 0, newVolume);
}

std::shared_ptr<ActionOptionSet> ActionOptionSet::CreateNew_MusicVolume(float newVolume)
{
    return CreateStep(OptionSetMethod::MusicVolume, 0, newVolume);
}

// --- Running ---

void ActionOptionSet::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    switch (method)
    {
    case OptionSetMethod::Language: bind(index, indexParameterID); break;
    // The present index serves as the default, and the result is stored as 1 or 0 because Run
    // compares it with 1.
    case OptionSetMethod::Subtitles: index = AssignBoolean(parameters, indexParameterID, index == 1) ? 1 : 0; break;
    default:
        bind(volume, volumeParameterID);
        // The limit comes after the binding so that it also covers a parameter's value: 1.7
        // becomes 1 and -0.2 becomes 0.
        volume = std::clamp(volume, 0.0f, 1.0f);
        break;
    }
}

float ActionOptionSet::Run()
{
    switch (method)
    {
    case OptionSetMethod::Language: SetLanguage(); break;
    case OptionSetMethod::Subtitles: Options::SetSubtitles(index == 1); break;
    case OptionSetMethod::SFXVolume: Options::SetSFXVolume(volume); break;
    case OptionSetMethod::SpeechVolume: Options::SetSpeechVolume(volume); break;
    case OptionSetMethod::MusicVolume: Options::SetMusicVolume(volume); break;
    }
    return 0;
}

void ActionOptionSet::SetLanguage() const
{
    const SpeechManager* speech = KickStarter::speechManager();
    // With three languages 0 to 2 are accepted, and 3 or -1 only gives a warning. std::ssize is
    // signed, so the comparison with an int holds for negative values too.
    if (index < 0 || index >= std::ssize(speech->Languages))
        return LogWarning("Could not set language to index: " + std::to_string(index) + " - does this language exist?");

    const bool areApart = speech->separateVoiceAndTextLanguages;
    // Where the languages are not kept apart, the one language is set even for VoiceOnly. Where
    // they are, TextOnly skips the voices, VoiceOnly skips the texts, and TextAndVoice sets both.
    if (!areApart || splitLanguageType != SplitLanguageType::VoiceOnly) Options::SetLanguage(index);
    if (areApart && splitLanguageType != SplitLanguageType::TextOnly) Options::SetVoiceLanguage(index);
}

} // namespace Vel
