/*
 * Builds the folder and file names for a line's voice and lip-sync files, and carries the
 * designers' additions over when lines are gathered again. Both kinds of name rest on
 * `GetSubfolderPath`, which turns the owner into a usable name: `GetFilename` puts the line ID
 * after it, and `GetRelativePath` can use it as a folder. `SeparatePlayerAudio` decides whether an
 * override name counts. The naming code needs the speech manager to exist.
 */
#include "speech/SpeechLine.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/Options.h"
#include "speech/SpeechManager.h"
#include <algorithm>

REGISTER_TYPE(Vel::SpeechLine)

namespace Vel
{

// --- Files of voices ---

std::string SpeechLine::GetRelativePath(const std::string& language, bool forLipsync,
                                        const std::string& overrideName) const
{
    const SpeechManager* manager = KickStarter::speechManager();

    std::string path = forLipsync ? manager->AutoLipsyncFolder() : manager->AutoSpeechFolder();
    // With `translateAudio` and subfolders on, a base folder "Speech/", the language "French" and
    // the owner "Anna" give "Speech/French/Anna/". The base must bring its own "/".
    if (!language.empty() && manager->translateAudio) path += language + "/";
    if (manager->placeAudioInSubfolders) path += GetSubfolderPath(overrideName) + "/";
    return path;
}

std::string SpeechLine::GetFilename(const std::string& overrideName) const
{
    const std::string generated = GetSubfolderPath(overrideName) + std::to_string(lineID);
    const SpeechManager* manager = KickStarter::speechManager();
    if (manager->referenceSpeechFiles == ReferenceSpeechFiles::ByDirectReference) return generated;

    // A custom name is a single one, so it can't serve when each player has a separate recording.
    const std::string name = customFilename.empty() || SeparatePlayerAudio() ? generated : customFilename;
    // Owner "Anna" with ID 12 gives "Anna12", or "Anna12_French" here. The first language, 0, gets
    // no suffix.
    const bool isTranslated = manager->referenceSpeechFiles == ReferenceSpeechFiles::ByAddressable &&
                              manager->translateAudio && Options::GetLanguage() > 0;
    return isTranslated ? name + "_" + Options::GetLanguageName() : name;
}

// The override comes first, then "Narrator" for an empty owner, even on a player's line, and then
// "Player". Replacing turns "Dr. O'Neil" into "Dr_ O_Neil"; spaces stay.
std::string SpeechLine::GetSubfolderPath(const std::string& overrideName) const
{
    const SpeechManager* manager = KickStarter::speechManager();
    const bool isAnyPlayer = isPlayer && textType == Vel_TextType::Speech && (!manager->usePlayerRealName);

    std::string path = owner;
    if (SeparatePlayerAudio() && !overrideName.empty()) path = overrideName;
    else if (owner.empty()) path = "Narrator";
    else if (isAnyPlayer) path = "Player";

    for (const std::string_view bad : badChars)
        path = engine::ReplaceAll(path, bad, "_");
    return engine::ReplaceAll(path, SpeechMarkAsString, "_");
}

bool SpeechLine::SeparatePlayerAudio() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    const SettingsManager* settings = KickStarter::settingsManager();
    return isPlayer && textType == Vel_TextType::Speech && owner == "Player" && manager->usePlayerRealName &&
           manager->separateSharedPlayerAudio && settings->playerSwitching == PlayerSwitching::Allow;
}

std::string SpeechLine::GetSpeakerName() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    return isPlayer && !manager->usePlayerRealName ? "Player" : owner;
}

// --- Gathering lines ---

void SpeechLine::CopyValues(const SpeechLine& line)
{
    // The assignment overwrites every member, so this line's own flag is kept aside and put back.
    const bool gotComment = gotCommentFromDescription;
    *this = line;
    gotCommentFromDescription = gotComment;
}

bool SpeechLine::IsMatch(const SpeechLine& newLine, bool ignoreID) const
{
    return text == newLine.text && textType == newLine.textType && owner == newLine.owner &&
           (ignoreID || lineID == newLine.lineID);
}

// A comment replaces any description, while an object name only fills an empty one. The flag tells
// `RestoreBackup` which of them it may overwrite.
void SpeechLine::TransferActionComment(const std::string& comment, const std::string& objectName)
{
    if (!comment.empty())
    {
        description = comment;
        gotCommentFromDescription = true;
    }
    else if (!objectName.empty() && description.empty())
    {
        description = "From: " + objectName;
        gotCommentFromDescription = false;
    }
}

// The text, owner, scene and ID stay as newly gathered. Other than the description, the fields are
// taken over even when the backup's are empty.
void SpeechLine::RestoreBackup(const SpeechLine& backupLine)
{
    translationText = backupLine.translationText;
    customAudioClip = backupLine.customAudioClip;
    customLipsyncFile = backupLine.customLipsyncFile;
    customTranslationAudioClips = backupLine.customTranslationAudioClips;
    customTranslationLipsyncFiles = backupLine.customTranslationLipsyncFiles;
    customFilename = backupLine.customFilename;
    onlyPlaySpeechOnce = backupLine.onlyPlaySpeechOnce;
    alwaysRetainInSpeechManager = backupLine.alwaysRetainInSpeechManager;
    ignoreDuringExport = backupLine.ignoreDuringExport;
    if (!backupLine.description.empty() && !gotCommentFromDescription) description = backupLine.description;
}

void SpeechLine::SetCustomArraySizes(int newCount)
{
    // A negative count becomes 0, as it would otherwise turn into a huge unsigned size. A smaller
    // count drops the entries at the end.
    const std::size_t count = std::max(newCount, 0);
    customTranslationAudioClips.resize(count);
    customTranslationLipsyncFiles.resize(count);
}

} // namespace Vel
