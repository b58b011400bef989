#include "speech/RuntimeLanguages.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::RuntimeLanguages)

namespace Vel
{

std::string RuntimeLanguages::GetTranslation(const std::string& originalText, int lineID, int language,
                                             Vel_TextType /*textType*/) const
{
    const std::vector<std::string> translations = language > 0 ? GetTranslations(lineID) : std::vector<std::string>();
    return language >= 1 && language <= std::ssize(translations) ? translations[language - 1] : originalText;
}

std::string RuntimeLanguages::Translate(const std::string& originalText, int lineID, int language,
                                        Vel_TextType textType)
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages ? languages->GetTranslation(originalText, lineID, language, textType) : originalText;
}

std::vector<std::string> RuntimeLanguages::GetTranslations(int lineID) const
{
    const SpeechManager* manager = lineID == -1 ? nullptr : KickStarter::speechManager();
    const SpeechLine* line = manager ? manager->GetLine(lineID) : nullptr;
    return line ? line->translationText : std::vector<std::string>();
}

std::string RuntimeLanguages::GetCurrentLanguageText(int lineID) const
{
    const SpeechManager* manager = KickStarter::speechManager();
    const int language = Options::GetLanguage();
    if (!manager || lineID < 0 || language < 0) return {};

    const SpeechLine* line = manager->GetLine(lineID);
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

bool RuntimeLanguages::LanguageReadsRightToLeft(int index) const
{
    const SpeechManager* manager = KickStarter::speechManager();
    return manager && index >= 0 && index < std::ssize(manager->languages) && manager->languages[index].isRightToLeft;
}

} // namespace Vel
