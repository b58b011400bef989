#include "speech/SpeechManager.h"
#include "characters/Char.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(Vel::SpeechManager)

namespace Vel
{

namespace
{

std::string AsFolder(const std::string& folder)
{
    return folder.empty() || folder.ends_with('/') ? folder : folder + "/";
}

} // namespace

SpeechLine* SpeechManager::GetLine(int lineID)
{
    if (placedLines != lines.size())
    {
        places.clear();
        for (std::size_t place = 0; place < lines.size(); ++place)
            places.emplace(lines[place].lineID, place);
        placedLines = lines.size();
    }
    const auto known = places.find(lineID);
    if (known != places.end() && lines[known->second].lineID == lineID) return &lines[known->second];

    // A line may have been given another ID since.
    const auto found = std::ranges::find(lines, lineID, &SpeechLine::lineID);
    return found == lines.end() ? nullptr : &*found;
}

bool SpeechManager::UseFileBasedLipSyncing() const
{
    return lipSyncMode == LipSyncMode::ReadPamelaFile || lipSyncMode == LipSyncMode::ReadSapiFile ||
           lipSyncMode == LipSyncMode::ReadPapagayoFile || lipSyncMode == LipSyncMode::Custom;
}

// --- Files of voices ---

std::string SpeechManager::AutoSpeechFolder() const
{
    return AsFolder(autoSpeechFolder);
}

std::string SpeechManager::AutoLipsyncFolder() const
{
    return AsFolder(autoLipsyncFolder);
}

std::string SpeechManager::GetLineFilename(int lineID, const std::string& speakerName) const
{
    const SpeechLine* line = GetLine(lineID);
    return line ? line->GetFilename(speakerName) : std::string();
}

std::string SpeechManager::GetAutoAssetPathAndName(int lineID, Char* speaker, const std::string& language,
                                                   bool forLipsync) const
{
    const SpeechLine* line = GetLine(lineID);
    if (!line) return {};
    if (GetAutoAssetPathAndNameOverride) return GetAutoAssetPathAndNameOverride(*line, speaker, language, forLipsync);

    const std::string speakerName = speaker ? speaker->GetName() : std::string();
    return line->GetRelativePath(language, forLipsync, speakerName) + line->GetFilename(speakerName);
}

// --- Older data ---

void SpeechManager::SyncLanguageData()
{
    if (Languages.empty())
    {
        languageIsRightToLeft.resize(languages.size());
        languageAudioAssetBundles.resize(languages.size());
        languageLipsyncAssetBundles.resize(languages.size());
        for (std::size_t index = 0; index < languages.size(); ++index)
        {
            Languages.push_back({languages[index], languageIsRightToLeft[index], languageAudioAssetBundles[index],
                                 languageLipsyncAssetBundles[index]});
        }
        if (Languages.empty()) Languages.push_back({.name = "Original"});

        languages.clear();
        languageIsRightToLeft.clear();
        languageAudioAssetBundles.clear();
        languageLipsyncAssetBundles.clear();
    }
    if (ignoreOriginalText && Languages.size() >= 2)
    {
        ignoreOriginalText = false;
        Languages.front().isDisabled = true;
    }
}

} // namespace Vel
