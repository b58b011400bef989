#include "persistence/Options.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::Options)

namespace Vel
{

int Options::GetLanguage()
{
    const Options* options = KickStarter::options();
    return options ? options->optionsData.language : 0;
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
