#pragma once
#include "engine/reflect/Type.h"
#include "engine/scene/Component.h"
#include "speech/Language.h"
#include "speech/SpeechLine.h"
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine
{
class AssetBundle;
class TextAsset;
} // namespace engine

namespace Vel
{

class Char;
class ITranslatable;
struct MainData;

/// The languages of the running game: what each text is in them, and who says it. Language 0 is the one that the game
/// was written in.
class RuntimeLanguages : public engine::Component
{
    REFLECT(RuntimeLanguages, engine::Component)

public:
    void OnInitPersistentEngine()
    {
        TransferFromManager();
        spokenOnceSpeechLineIDs.clear();
    }
    /// Takes over the languages of the project, as they are designed.
    void TransferFromManager();

    // --- Texts. What isn't translated stays as it is; a line ID of -1 stands for none. ---

    std::string GetTranslation(const std::string& originalText, int lineID, int language) const;
    std::string GetTranslation(const std::string& originalText, int lineID, int language, Vel_TextType textType) const;
    /// The same, also while there is no game.
    static std::string Translate(const std::string& originalText, int lineID, int language, Vel_TextType textType);
    /// In the player's language; empty when there is no such line.
    std::string GetTranslation(int lineID) const;
    std::string GetTranslatableText(const ITranslatable& translatable, int index = 0) const;
    /// Empty where the line isn't translated.
    std::string GetCurrentLanguageText(int lineID) const;
    /// One text for each language after the first, blank where it isn't translated; empty for -1 and for an unknown
    /// line.
    std::vector<std::string> GetTranslations(int lineID) const;
    /// The line itself; none in the first language, and for a text of a type that isn't translated.
    const SpeechLine* GetSpeechLine(const std::string& originalText, int lineID, int language,
                                    Vel_TextType textType) const;

    // --- Languages. Menus count only those that are enabled; everything else counts all. ---

    const std::vector<Language>& Languages() const { return languages; }
    bool LanguageReadsRightToLeft(int index) const;
    bool LanguageReadsRightToLeft(const std::string& name) const;
    /// -1 when there is none.
    int LanguageNameToIndex(const std::string& name) const;
    int TrueLanguageIndexToEnabledIndex(int trueIndex) const;
    int EnabledLanguageToTrueIndex(int enabledIndex) const;
    /// The language to use when this one is asked for.
    int GetEnabledLanguageIndex(int trueIndex) const;
    int GetNumEnabledLanguages() const;
    void CallOnSetLanguageEvent(int language) const;

    // --- Lines that are said only once in a game ---

    /// False when the line may not be said again.
    bool MarkLineAsSpoken(int lineID);
    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);

    // --- RuntimeLanguagesFiles.cpp: voices and lip-sync files, none when there is no such file ---

    /// Makes the voices of this language ready.
    virtual void LoadAssetBundle(int language);
    bool IsLoadingBundle() const { return isLoadingBundle; }
    const std::shared_ptr<engine::AssetBundle>& CurrentAudioAssetBundle() const { return currentAudioAssetBundle; }
    const std::shared_ptr<engine::AssetBundle>& CurrentLipsyncAssetBundle() const { return currentLipsyncAssetBundle; }
    void SetCurrentAudioAssetBundle(std::shared_ptr<engine::AssetBundle> bundle);
    void SetCurrentLipsyncAssetBundle(std::shared_ptr<engine::AssetBundle> bundle);

    virtual engine::AudioClip* GetSpeechAudioClip(int lineID, Char* speaker);
    template <class T>
    T* GetSpeechLipsyncFile(int lineID, Char* speaker)
    {
        return static_cast<T*>(GetSpeechLipsyncFile(lineID, speaker, T::StaticType()));
    }
    virtual engine::Asset* GetSpeechLipsyncFile(int lineID, Char* speaker, const engine::Type& type);
    engine::AudioClip* GetLineCustomAudioClip(int lineID, int language) const;
    engine::Asset* GetLineCustomLipsyncFile(int lineID, int language) const;

    // --- RuntimeLanguagesImport.cpp: languages that come while the game runs, and stay until it ends ---

    /// Adds or updates a language from a table whose first column holds line IDs, and whose first row is a header.
    void ImportRuntimeTranslation(const engine::TextAsset* textAsset, const std::string& languageName,
                                  int newTextColumn, bool ignoreEmptyCells = false, bool isRTL = false);

private:
    using Lines = std::unordered_map<int, SpeechLine>;

    std::vector<Language> languages;
    mutable Lines speechLinesDictionary; ///< those that are translated, with the files of one voice language
    mutable bool hasLines = false;
    std::vector<int> spokenOnceSpeechLineIDs;

    // Both kinds of files may share a bundle.
    std::shared_ptr<engine::AssetBundle> currentAudioAssetBundle;
    std::string currentAudioAssetBundleName;
    std::shared_ptr<engine::AssetBundle> currentLipsyncAssetBundle;
    std::string currentLipsyncAssetBundleName;
    bool isLoadingBundle = false;
    engine::RoutineRun bundleLoading;

    Lines& SpeechLines() const;
    SpeechLine* FindLine(int lineID) const;
    void FillLines(int voiceLanguage) const;
    std::string GetFallback(const SpeechLine& line, const std::string& originalText, int language) const;

    engine::Asset* FindFile(int lineID, Char* speaker, const engine::Type& type, bool isLipsync);
    engine::Asset* FindInBundle(const std::string& path, const engine::Type& type, bool isLipsync) const;
    engine::Routine LoadBundles(int language);

    int CreateLanguage(const std::string& name, bool isRTL);
    void ProcessTranslationFile(int languageIndex, const std::string& csvText, int column, bool ignoreEmptyCells);
    void UpdateRuntimeTranslation(int lineID, int languageIndex, const std::string& translation);
    static std::string AddLineBreaks(const std::string& text);
};

} // namespace Vel
