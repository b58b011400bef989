#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "speech/Vel_TextType.h"
#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class AudioClip;
class TextAsset;
} // namespace engine

namespace Vel
{

/// A text that the player sees, with its translations and its voice.
struct SpeechLine
{
    REFLECT_VALUE(SpeechLine, isPlayer, lineID, scene, owner, text, description, textType, translationText,
                  customAudioClip, customLipsyncFile, customTranslationAudioClips, customTranslationLipsyncFiles, tagID,
                  onlyPlaySpeechOnce, alwaysRetainInSpeechManager, ignoreDuringExport, customFilename,
                  gotCommentFromDescription)

    bool isPlayer = false; ///< a player says it
    int lineID = 0;        ///< unique among all lines
    std::string scene;     ///< where it was gathered; empty for assets
    std::string owner;     ///< the speaker, or the object that the text belongs to
    std::string text;
    std::string description; ///< the designer's note
    Vel_TextType textType = Vel_TextType::Speech;
    std::vector<std::string> translationText; ///< one for each language after the first
    engine::Ref<engine::AudioClip> customAudioClip;
    engine::Ref<engine::TextAsset> customLipsyncFile;
    // One for each language after the first
    std::vector<engine::Ref<engine::AudioClip>> customTranslationAudioClips;
    std::vector<engine::Ref<engine::TextAsset>> customTranslationLipsyncFiles;
    int tagID = 0;
    bool onlyPlaySpeechOnce = false; ///< in a game
    bool alwaysRetainInSpeechManager = false;
    bool ignoreDuringExport = false;
    std::string customFilename; ///< in place of the generated one
    bool gotCommentFromDescription = false;

    // --- Files of voices ---

    /// What is replaced by "_" in generated names.
    static constexpr std::array<std::string_view, 28> badChars = {"/", "`", "'", "!", "@", "£", "$", "%", "^", "&",
                                                                  "*", "(", ")", "{", "}", ":", ";", ".", "|", "<",
                                                                  ",", ">", "?", "#", "-", "=", "+", "-"};
    static constexpr std::string_view SpeechMarkAsString = "\"";

    /// The folder, with a "/" at its end. No language means the first.
    std::string GetRelativePath(const std::string& language, bool forLipsync, const std::string& overrideName) const;
    std::string GetFilename(const std::string& overrideName) const;
    std::string GetSubfolderPath(const std::string& overrideName) const;
    std::string DefaultFilename() const { return GetSubfolderPath({}) + std::to_string(lineID); }
    /// Each player has said a shared line in a voice of its own.
    bool SeparatePlayerAudio() const;
    std::string GetSpeakerName() const;

    // --- Gathering lines ---

    void CopyValues(const SpeechLine& line);
    bool IsMatch(const SpeechLine& newLine, bool ignoreID) const;
    void TransferActionComment(const std::string& comment, const std::string& objectName);
    /// What the designers have added to the line when it was gathered before.
    void RestoreBackup(const SpeechLine& backupLine);
    void SetCustomArraySizes(int newCount);
};

} // namespace Vel
