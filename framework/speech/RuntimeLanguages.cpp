/*
 * Finds the text of a line in the chosen language, using its own copy of the manager's lines.
 * TransferFromManager copies the languages but only discards the lines; the next lookup copies
 * them, for the voice language of that moment. Language 0 is the original, so the translation for
 * language n is stored at n - 1, and an empty one gives way to a fallback. The lines that may be
 * said only once are remembered here too, and go into the saved game.
 */
#include "speech/RuntimeLanguages.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/graphics/TextLayout.h"
#include "engine/reflect/Register.h"
#include "engine/resources/AssetBundle.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "speech/ITranslatable.h"
#include "speech/SpeechManager.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::RuntimeLanguages)

namespace Vel
{

void RuntimeLanguages::TransferFromManager()
{
    SpeechManager* manager = KickStarter::speechManager();

    // Comes before the copy, or the languages held here would miss whatever the upgrade changes.
    manager->Upgrade();
    languages = manager->Languages;
    speechLinesDictionary.clear();
    // The dictionary is refilled at the next lookup. Because it has been cleared as well, that
    // refill has no earlier translations to carry over and takes the manager's.
    hasLines = false;
    if (GetNumEnabledLanguages() > 0) return;

    VelDebug::LogWarning("At least one language must be enabled - enabling the original");
    // Changes this copy only, not the manager's list. It needs at least one language in the list,
    // enabled or not.
    languages.front().isDisabled = false;
}

// --- The lines ---

RuntimeLanguages::Lines& RuntimeLanguages::SpeechLines() const
{
    // Filling is put off until a line is wanted, even in const methods.
    if (!hasLines) FillLines(Options::GetVoiceLanguage());
    return speechLinesDictionary;
}

// The pointer leads into the dictionary, so it must not be kept beyond the next refill.
SpeechLine* RuntimeLanguages::FindLine(int lineID) const
{
    Lines& lines = SpeechLines();
    const auto found = lines.find(lineID);
    return found == lines.end() ? nullptr : &found->second;
}

void RuntimeLanguages::FillLines(int voiceLanguage) const
{
    const SpeechManager* manager = KickStarter::speechManager();

    // Translations may have been imported meanwhile.
    Lines previous = std::exchange(speechLinesDictionary, {});
    hasLines = true;

    // References to the files of other voices are left out.
    const auto keepOnly = [&](auto& files)
    {
        // The original voice has its files in customAudioClip and customLipsyncFile, so for voice
        // 0 the lists of translated files can go altogether.
        if (voiceLanguage == 0) return files.clear();
        for (int index = 0; index < std::ssize(files); ++index)
        {
            // Set to null and not erased, so that the remaining file keeps its index: for voice 2
            // that is index 1.
            if (index != voiceLanguage - 1) files[index] = nullptr;
        }
    };
    for (const SpeechLine& line : manager->lines)
    {
        if (!manager->IsTextTypeTranslatable(line.textType)) continue;

        SpeechLine& copy = speechLinesDictionary.emplace(line.lineID, line).first->second;
        // Translations that were held before the refill win over the manager's. They can be moved,
        // as the previous dictionary is thrown away at the end.
        if (const auto known = previous.find(line.lineID); known != previous.end())
            copy.translationText = std::move(known->second.translationText);
        keepOnly(copy.customTranslationAudioClips);
        keepOnly(copy.customTranslationLipsyncFiles);
        // The original's files stay if they are the chosen voice, or if they may stand in for a
        // translated one that is absent.
        if (voiceLanguage == 0 || manager->fallbackAudio) continue;
        copy.customAudioClip = nullptr;
        copy.customLipsyncFile = nullptr;
    }
}

// --- Texts ---

std::string RuntimeLanguages::GetTranslation(const std::string& originalText, int lineID, int language) const
{
    // Without an ID, or for the original language, the text is its own translation, and the
    // dictionary isn't even filled for it.
    if (originalText.empty() || language < 0 || lineID == -1 || language == 0) return originalText;

    const SpeechLine* line = FindLine(lineID);
    if (!line)
    {
        const SpeechManager* manager = KickStarter::speechManager();
        const std::string id = std::to_string(lineID);
        // Two cases are told apart: the manager knows the line but the dictionary doesn't hold it,
        // as with a text type that isn't translatable, or the manager doesn't know the ID either.
        VelDebug::LogWarning("Cannot find translation for '" + originalText +
                             (manager->GetLine(lineID)
                                  ? "' (line ID = " + id + ")"
                                  : "' because it's Line ID (" + id + ") was not found in the Speech Manager."));
        return originalText;
    }
    // Language 3 needs three translations, as its own is at index 2. With fewer the result is
    // empty, not the original.
    if (std::ssize(line->translationText) < language)
    {
        VelDebug::LogWarning("A translation is being requested that does not exist!");
        return {};
    }
    const std::string& translation = line->translationText[language - 1];
    return translation.empty() ? GetFallback(*line, originalText, language) : translation;
}

// Takes one step only. If language 2 falls back to 1, translationText[0] is returned, even when
// that is empty. A fallback of 0, or one outside the list, means the original text.
std::string RuntimeLanguages::GetFallback(const SpeechLine& line, const std::string& originalText, int language) const
{
    const int fallback = language < std::ssize(languages) ? languages[language].fallbackLanguageIndex : 0;
    if (fallback < 1 || fallback >= std::ssize(languages)) return originalText;
    return fallback <= std::ssize(line.translationText) ? line.translationText[fallback - 1] : std::string();
}

std::string RuntimeLanguages::GetTranslation(const std::string& originalText, int lineID, int language,
                                             Vel_TextType textType) const
{
    const SpeechManager* manager = KickStarter::speechManager();
    // Checked before the lookup, so a type that is left out of translation returns its text
    // without a warning about a line that can't be found.
    if (!manager->IsTextTypeTranslatable(textType)) return originalText;
    return GetTranslation(originalText, lineID, language);
}

std::string RuntimeLanguages::Translate(const std::string& originalText, int lineID, int language,
                                        Vel_TextType textType)
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages->GetTranslation(originalText, lineID, language, textType);
}

std::string RuntimeLanguages::GetTranslation(int lineID) const
{
    if (lineID < 0) return {};

    if (const SpeechLine* line = FindLine(lineID)) return GetTranslation(line->text, lineID, Options::GetLanguage());

    VelDebug::LogWarning("No translation for line ID " + std::to_string(lineID) + " could be found");
    return {};
}

std::string RuntimeLanguages::GetTranslatableText(const ITranslatable& translatable, int index) const
{
    return GetTranslation(translatable.GetTranslatableString(index), translatable.GetTranslationID(index),
                          Options::GetLanguage());
}

// Gives what is stored for the language and nothing in its place: an untranslated line comes back
// empty here, whereas GetTranslation would use the fallback.
std::string RuntimeLanguages::GetCurrentLanguageText(int lineID) const
{
    const int language = Options::GetLanguage();
    if (lineID < 0 || language < 0) return {};

    const SpeechLine* line = FindLine(lineID);
    if (!line)
    {
        VelDebug::LogWarning("Cannot find translation for line ID " + std::to_string(lineID) +
                             " because it was not found in the Speech Manager.");
        return {};
    }
    if (language == 0) return line->text;
    if (language <= std::ssize(line->translationText)) return line->translationText[language - 1];

    VelDebug::LogWarning("A translation is being requested that does not exist!");
    return {};
}

std::vector<std::string> RuntimeLanguages::GetTranslations(int lineID) const
{
    const SpeechLine* line = lineID == -1 ? nullptr : FindLine(lineID);
    if (!line) return {};

    std::vector<std::string> translations = line->translationText;
    for (int language = 1; language <= std::ssize(translations); ++language)
    {
        std::string& translation = translations[language - 1];
        // The original passed on is empty, so an entry that would fall back to the original stays
        // empty. The fallback is read from the stored line and not from this copy, so entries
        // filled earlier in the loop have no influence.
        if (translation.empty()) translation = GetFallback(*line, {}, language);
    }
    return translations;
}

const SpeechLine* RuntimeLanguages::GetSpeechLine(const std::string& originalText, int lineID, int language,
                                                  Vel_TextType textType) const
{
    const SpeechManager* manager = KickStarter::speechManager();
    const bool isTranslated = manager->IsTextTypeTranslatable(textType);
    // These cases need no translation, so they return null without a message; a missing ID or a
    // negative language is logged below.
    if (language == 0 || !isTranslated || originalText.empty()) return nullptr;

    if (lineID != -1 && language > 0) return FindLine(lineID);

    VelDebug::Log("Cannot find translation for '" + originalText +
                  "' because the text has not been added to the Speech Manager.");
    return nullptr;
}

// --- Languages ---

bool RuntimeLanguages::LanguageReadsRightToLeft(int index) const
{
    // An index outside the list reads from left to right. That covers the -1 that
    // LanguageNameToIndex gives for an unknown name.
    return index >= 0 && index < std::ssize(languages) && languages[index].isRightToLeft;
}

bool RuntimeLanguages::LanguageReadsRightToLeft(const std::string& name) const
{
    return LanguageReadsRightToLeft(LanguageNameToIndex(name));
}

int RuntimeLanguages::LanguageNameToIndex(const std::string& name) const
{
    const auto found = std::ranges::find(languages, name, &Language::name);
    // An empty name never matches, not even a language that has no name yet.
    return name.empty() || found == languages.end() ? -1 : static_cast<int>(found - languages.begin());
}

// Counts the enabled languages up to and including this one. If only language 1 of three is
// disabled, true index 2 becomes 1. A disabled language gets the index of the enabled one before
// it, or -1 if there is none.
int RuntimeLanguages::TrueLanguageIndexToEnabledIndex(int trueIndex) const
{
    int enabledIndex = -1;
    for (int index = 0; index <= trueIndex && index < std::ssize(languages); ++index)
    {
        if (!languages[index].isDisabled) ++enabledIndex;
    }
    return enabledIndex;
}

int RuntimeLanguages::EnabledLanguageToTrueIndex(int enabledIndex) const
{
    int count = 0;
    for (int index = 0; index < std::ssize(languages); ++index)
    {
        if (!languages[index].isDisabled) ++count;
        // With language 1 of three disabled, enabled index 1 waits for a count of 2, which is
        // reached at true index 2.
        if (count == enabledIndex + 1) return index;
    }
    VelDebug::LogWarning("Could not convert enabled language index " + std::to_string(enabledIndex) + " to true index");
    return 0;
}

int RuntimeLanguages::GetEnabledLanguageIndex(int trueIndex) const
{
    const int count = static_cast<int>(languages.size());
    // A disabled original is replaced by language 1 first, which then goes through the checks
    // below like any other choice.
    if (trueIndex == 0 && count >= 2 && languages[0].isDisabled) trueIndex = 1;
    if (trueIndex < 1 || trueIndex >= count) return 0;
    // If language 3 is disabled and falls back to 2, the result is 2.
    return languages[trueIndex].isDisabled ? languages[trueIndex].fallbackLanguageIndex : trueIndex;
}

int RuntimeLanguages::GetNumEnabledLanguages() const
{
    return static_cast<int>(std::ranges::count(languages, false, &Language::isDisabled));
}

void RuntimeLanguages::CallOnSetLanguageEvent(int language) const
{
    // Set before the event, so that listeners who lay out their texts anew already do so in the
    // right direction.
    engine::TextLayout::languageReadsFromRight = LanguageReadsRightToLeft(language);
    EventManager::Call_OnChangeLanguage(language);
}

// --- Lines that are said only once ---

bool RuntimeLanguages::MarkLineAsSpoken(int lineID)
{
    if (lineID < 0) return true;
    // Only lines that were recorded below can be refused. Asking is not without effect: the first
    // call for a once-only line uses it up, so call this only when the line is about to be said.
    if (std::ranges::count(spokenOnceSpeechLineIDs, lineID)) return false;

    const SpeechLine* line = FindLine(lineID);
    if (line && line->onlyPlaySpeechOnce) spokenOnceSpeechLineIDs.push_back(lineID);
    return true;
}

void RuntimeLanguages::SaveMainData(MainData& mainData) const
{
    std::vector<std::string> ids;
    for (const int id : spokenOnceSpeechLineIDs)
        ids.push_back(std::to_string(id));
    // The IDs 4 and 17 are saved as "4:17", which LoadMainData splits at the same sign.
    mainData.spokenLinesData = engine::Join(ids, ":");
}

void RuntimeLanguages::LoadMainData(const MainData& mainData)
{
    // What was said since the save is forgotten, so those lines may be said again after loading.
    spokenOnceSpeechLineIDs.clear();
    for (const std::string& piece : engine::Split(mainData.spokenLinesData, ":"))
    {
        const auto id = engine::ParseInt(piece);
        // Pieces that are not a number, or are negative, are passed over without a message, in
        // keeping with MarkLineAsSpoken, which never records a negative ID.
        if (id && *id >= 0) spokenOnceSpeechLineIDs.push_back(*id);
    }
}

} // namespace Vel
