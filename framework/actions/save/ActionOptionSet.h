/*
 * Declares the step that sets one of the player's options, along with the enums that say which
 * option and which part of the language it changes. A step carries fields for every kind of
 * option, but reads only those that its method calls for.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

enum class OptionSetMethod
{
    Language,
    Subtitles,
    SFXVolume,
    SpeechVolume,
    MusicVolume
};
// The names are listed by hand, so a new enumerator has to be added here as well.
ENUM_NAMES(OptionSetMethod, Language, Subtitles, SFXVolume, SpeechVolume, MusicVolume)

/// Which languages change, where a game keeps those of voices and texts apart.
enum class SplitLanguageType
{
    TextAndVoice,
    TextOnly,
    // This matters only where voices and texts have separate languages; otherwise the one language
    // changes all the same.
    VoiceOnly
};
ENUM_NAMES(SplitLanguageType, TextAndVoice, TextOnly, VoiceOnly)

/// Changes one of the player's options.
class ActionOptionSet : public Action
{
    REFLECT(ActionOptionSet, Action, method, index, indexParameterID, volume, volumeParameterID, splitLanguageType)
    STEP(Save, "Set Option", "Set an Options variable to a specific value")

public:
    OptionSetMethod method = OptionSetMethod::Language;
    int index = 0; ///< of the language; for subtitles 1 is on
    int indexParameterID = -1;
    // AssignValues enforces this range, not the factory functions.
    float volume = 0; ///< 0 to 1
    int volumeParameterID = -1;
    Vel::SplitLanguageType splitLanguageType = Vel::SplitLanguageType::TextAndVoice;

    static std::shared_ptr<ActionOptionSet>
    CreateNew_Language(int languageIndex,
                       Vel::SplitLanguageType splitLanguageType = Vel::SplitLanguageType::TextAndVoice);
    static std::shared_ptr<ActionOptionSet> CreateNew_Subtitles(bool newState);
    static std::shared_ptr<ActionOptionSet> CreateNew_SFXVolume(float newVolume);
    static std::shared_ptr<ActionOptionSet> CreateNew_SpeechVolume(float newVolume);
    static std::shared_ptr<ActionOptionSet> CreateNew_MusicVolume(float newVolume);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    void SetLanguage() const;
};

} // namespace Vel
