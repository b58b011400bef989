#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include "speech/Language.h"
#include "speech/SpeechChoices.h"
#include "speech/SpeechLine.h"
#include <deque>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

namespace Vel
{

class Char;

/// The game's texts with their translations, and how speech is shown, voiced and skipped.
class SpeechManager : public engine::Asset
{
    REFLECT(SpeechManager, engine::Asset, scrollSubtitles, scrollNarration, textScrollSpeed, textScrollCLip,
            narrationTextScrollCLip, playScrollAudioEveryCharacter, speechScrollAudioSource, waitTimeOffset,
            displayForever, displayNarrationForever, playAnimationForever, canSkipWithMouseClicks, minimumDisplayTime,
            screenTimeFactor, allowSpeechSkipping, allowGameplaySpeechSkipping, skipThresholdTime, endScrollBeforeSkip,
            ifSkipWhileScrolling, scrollingTextFactorsLength, syncSubtitlesToAudio, useAssetBundles, searchAudioFiles,
            autoNameSpeechFiles, referenceSpeechFiles, autoSpeechFolder, autoLipsyncFolder, speechAddressablesPrefix,
            lipSyncAddressablesPrefix, forceSubtitles, translateAudio, separateVoiceAndTextLanguages, fallbackAudio,
            keepTextInBuffer, relegateBackgroundSpeechAudio, usePlayerRealName, separateSharedPlayerAudio,
            placeAudioInSubfolders, separateLines, separateLinePause, resetExpressionsEachLine, lines, languages,
            languageIsRightToLeft, languageAudioAssetBundles, languageLipsyncAssetBundles, Languages,
            ignoreOriginalText, sfxDucking, musicDucking, lipSyncMode, lipSyncOutput, phonemes, lipSyncSpeed,
            translatableTextTypes)

public:
    // Text that appears letter by letter
    bool scrollSubtitles = true;
    bool scrollNarration = false;
    float textScrollSpeed = 50; ///< half as many characters in a second
    engine::Ref<engine::AudioClip> textScrollCLip;
    engine::Ref<engine::AudioClip> narrationTextScrollCLip;
    bool playScrollAudioEveryCharacter = true; ///< also over one that still plays
    SpeechScrollAudioSource speechScrollAudioSource = SpeechScrollAudioSource::SFX;

    // How long a line stays, in seconds
    float waitTimeOffset = 0;    ///< what scripts wait after each line
    bool displayForever = false; ///< until the player skips it
    bool displayNarrationForever = false;
    bool playAnimationForever = true; ///< as long as such a line shows
    float minimumDisplayTime = 1;
    float screenTimeFactor = 0.1f;           ///< for each character
    bool scrollingTextFactorsLength = false; ///< also for text that scrolls
    bool syncSubtitlesToAudio = false;       ///< as long as its voice

    // Skipping
    bool canSkipWithMouseClicks = true;
    bool allowSpeechSkipping = false;
    bool allowGameplaySpeechSkipping = false; ///< of lines in the background
    float skipThresholdTime = 0;              ///< seconds before a line can be skipped
    bool endScrollBeforeSkip = false;
    IfSkipWhileScrolling ifSkipWhileScrolling = IfSkipWhileScrolling::DisplayFullText;

    // Voices
    bool useAssetBundles = false;
    bool searchAudioFiles = true;
    bool autoNameSpeechFiles = true;
    ReferenceSpeechFiles referenceSpeechFiles = ReferenceSpeechFiles::ByDirectReference;
    std::string autoSpeechFolder = "Speech";
    std::string autoLipsyncFolder = "Lipsync";
    std::string speechAddressablesPrefix;
    std::string lipSyncAddressablesPrefix;
    bool forceSubtitles = true; ///< for lines without a voice
    bool translateAudio = true; ///< each language has voices of its own
    bool separateVoiceAndTextLanguages = false;
    bool fallbackAudio = false; ///< the first language's voice where another one is missing
    bool keepTextInBuffer = false;
    bool relegateBackgroundSpeechAudio = false; ///< a new voice silences those in the background
    bool usePlayerRealName = false;             ///< rather than "Player"
    bool separateSharedPlayerAudio = false;
    bool placeAudioInSubfolders = false; ///< one for each speaker

    // Texts of several lines
    bool separateLines = false; ///< one after the other
    float separateLinePause = 1;
    bool resetExpressionsEachLine = true;

    std::vector<SpeechLine> lines;

    // Older form of the languages; see `Upgrade`
    std::vector<std::string> languages;
    std::deque<bool> languageIsRightToLeft;
    std::vector<std::string> languageAudioAssetBundles;
    std::vector<std::string> languageLipsyncAssetBundles;
    bool ignoreOriginalText = false;

    std::vector<Language> Languages; ///< the first is that of the untranslated texts

    // By how much others are quieter while somebody speaks, from 0 to 1
    float sfxDucking = 0;
    float musicDucking = 0;

    LipSyncMode lipSyncMode = LipSyncMode::Off;
    LipSyncOutput lipSyncOutput = LipSyncOutput::Portrait;
    std::vector<std::string> phonemes; ///< those of each shape of the mouth, as "B/M/P"; the first one is at rest
    float lipSyncSpeed = 1;

    int translatableTextTypes = -1; ///< one bit for each `Vel_TextType`

    /// Finds the file of a line's voice in place of the usual rule; may be none.
    std::function<std::string(const SpeechLine& line, Char* speaker, const std::string& language, bool forLipsync)>
        GetAutoAssetPathAndNameOverride;

    /// None when there is no such line.
    SpeechLine* GetLine(int lineID);
    const SpeechLine* GetLine(int lineID) const { return const_cast<SpeechManager*>(this)->GetLine(lineID); }
    bool IsTextTypeTranslatable(Vel_TextType t) const { return translatableTextTypes >> static_cast<int>(t) & 1; }

    bool UseFileBasedLipSyncing() const;
    bool LipSyncingIsAudioBased() const { return lipSyncMode > LipSyncMode::FromSpeechText; }

    // With a "/" at the end, unless they are empty
    std::string AutoSpeechFolder() const;
    std::string AutoLipsyncFolder() const;
    std::string GetLineFilename(int lineID, const std::string& speakerName = {}) const;
    /// Where a line's voice is found by name; empty for an unknown line. No language means the first.
    std::string GetAutoAssetPathAndName(int lineID, Char* speaker, const std::string& language, bool forLipsync) const;

    /// Turns older data into today's; may be called again and again.
    void Upgrade() { SyncLanguageData(); }

private:
    std::unordered_map<int, std::size_t> places; ///< of the lines, by their IDs
    std::size_t placedLines = 0;

    void SyncLanguageData();
};

} // namespace Vel
