#include "persistence/Options.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::Options)

namespace Vel
{

namespace
{

std::string NameOfLanguage(int language)
{
    const RuntimeLanguages* runtime = KickStarter::runtimeLanguages();
    return runtime && language >= 0 && language < std::ssize(runtime->Languages()) ? runtime->Languages()[language].name
                                                                                   : std::string();
}

} // namespace

int Options::GetLanguage()
{
    const Options* options = KickStarter::options();
    return options ? options->optionsData.language : 0;
}

int Options::GetVoiceLanguage()
{
    const Options* options = KickStarter::options();
    if (!options) return 0;

    const SpeechManager* speech = KickStarter::speechManager();
    if (speech && !speech->translateAudio) return 0;
    return speech && speech->separateVoiceAndTextLanguages ? options->optionsData.voiceLanguage
                                                           : options->optionsData.language;
}

std::string Options::GetLanguageName()
{
    return NameOfLanguage(GetLanguage());
}

std::string Options::GetVoiceLanguageName()
{
    return NameOfLanguage(GetVoiceLanguage());
}

float Options::GetSpeechVolume()
{
    const Options* options = KickStarter::options();
    return options ? options->optionsData.speechVolume : 1;
}

float Options::GetSFXVolume()
{
    const Options* options = KickStarter::options();
    return options ? options->optionsData.sfxVolume : 1;
}

void Options::SavePrefs(bool updateVariables)
{
    Options* options = KickStarter::options();
    if (!options || !updateVariables) return;

    GlobalVariables::DownloadAll();
    options->optionsData.linkedVariables =
        SaveSystem::CreateVariablesData(GlobalVariables::GetAllVars(), true, VariableLocation::Global);
}

} // namespace Vel
