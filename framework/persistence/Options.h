#pragma once
#include "engine/scene/Component.h"
#include "persistence/OptionsData.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

class GVar;
class SaveFile;
class iOptionsFileHandler;
enum class SoundType;

/// What each player of the device prefers: languages, volumes, subtitles. With profiles, several players have options
/// and saves of their own. Every change is stored at once.
class Options : public engine::Component
{
    REFLECT(Options, engine::Component)

public:
    static constexpr int maxProfiles = 50; ///< their IDs begin with 0

    OptionsData optionsData; ///< of the active profile

    void OnInitPersistentEngine();
    void OnInitialiseScene();

    /// Where options are stored: with the preferences, unless a project has set another handler. None sets it back.
    static iOptionsFileHandler& OptionsFileHandler();
    static void SetOptionsFileHandler(std::shared_ptr<iOptionsFileHandler> handler);

    // --- The options, and their defaults while there is no game ---

    /// 0 for the language that the game was written in.
    static int GetLanguage();
    static std::string GetLanguageName();
    /// That of the texts, unless the game keeps them apart.
    static int GetVoiceLanguage();
    static std::string GetVoiceLanguageName();
    static bool AreSubtitlesOn();
    // From 0 to 1
    static float GetSFXVolume();
    static float GetMusicVolume();
    static float GetSpeechVolume();

    /// A disabled language gives way to the one that stands in for it.
    static void SetLanguage(int language);
    static void SetVoiceLanguage(int language);
    static void SetSubtitles(bool showSubtitles);
    void SetVolume(SoundType soundType, float volume);
    // Also in the mixer, at once
    static void SetSFXVolume(float volume);
    static void SetMusicVolume(float volume);
    static void SetSpeechVolume(float volume);
    static void UpdateSaveLabels(const std::vector<SaveFile>& saveFiles);

    // --- OptionsProfiles.cpp: storing ---

    static void LoadPrefs();
    /// With the values of the variables that belong to the options, if so asked.
    static void SavePrefs(bool updateVariables);
    static void SavePrefsToID(int ID, const OptionsData& data, bool showLog);
    /// Built anew when there are none, or when they can't be read. None without settings.
    static std::optional<OptionsData> LoadPrefsFromID(int profileID, bool showLog, bool doSave);
    static std::optional<OptionsData> LoadDefaultPrefs() { return LoadPrefsFromID(0, true, true); }
    static void SaveDefaultPrefs(const OptionsData& data) { SavePrefsToID(0, data, true); }
    static OptionsData GenerateDefaultOptionsData(int profileID);

    // --- Profiles. An index counts the existing ones, perhaps without the active one. ---

    static int GetActiveProfileID();
    static void SetActiveProfileID(int ID);
    static bool DoesProfileIDExist(int ID);
    /// -1 when there are not as many.
    int ProfileIndexToID(int index, bool includeActive = true) const;
    bool DoesProfileExist(int index, bool includeActive = true) const;
    bool DoesProfileExist(const std::string& label) const;
    int GetNumProfiles() const;
    /// -1 is the active one.
    std::string GetProfileName(int index = -1, bool includeActive = true) const;
    static std::string GetProfileIDName(int ID);

    bool SwitchProfile(int index, bool includeActive = true);
    static bool SwitchProfileID(int ID);
    /// With the options of the active one, which it takes over from. Answers its ID, or -1 when there is no room.
    int CreateProfile(const std::string& label = {});
    /// -2 is the active one.
    void RenameProfile(const std::string& newLabel, int index = -2, bool includeActive = true);
    static void RenameProfileID(const std::string& newLabel, int ID);
    /// Another one takes over from the active one.
    static void DeleteProfilePrefs(int ID);
    static void DeleteDefaultProfile() { DeleteProfilePrefs(0); }
    /// 0 when all are used.
    int FindFirstEmptyProfileID() const;

    /// A variable as another profile has it; none when there is no such variable.
    static std::shared_ptr<GVar> GetProfileVariable(int profileID, int variableID);

    /// Its lines in the status window.
    static void DrawStatus();

private:
    static Options* Find(); ///< none, after a warning, when there is no game
    engine::Routine UpdateMixerVolumes();
    void ApplyVolumeToMixer(SoundType soundType) const;
    static void SetVolumeAndMixer(SoundType soundType, float volume);
    void MendLanguages();
    void Announce() const;
    static void MakeActive(int ID);
    static std::string GetActiveLabel();
};

} // namespace Vel
