#pragma once
#include "engine/scene/Component.h"
#include "persistence/OptionsData.h"

namespace Vel
{

/// What each player of the device prefers: languages, volumes, subtitles.
class Options : public engine::Component
{
    REFLECT(Options, engine::Component)

public:
    OptionsData optionsData; ///< of the active profile

    void OnInitPersistentEngine() {}
    void OnInitialiseScene() {}

    /// Its lines in the status window.
    static void DrawStatus() {}
    /// 0 for the language that the game was written in.
    static int GetLanguage();
    static std::string GetLanguageName();
    /// That of the texts, unless the game keeps them apart.
    static int GetVoiceLanguage();
    static std::string GetVoiceLanguageName();
    static float GetSFXVolume();
    static float GetSpeechVolume();
    /// With the values of the variables that belong to the options.
    static void SavePrefs(bool updateVariables);
};

} // namespace Vel
