/*
 * Stores the options of each profile as one text in the application's preferences, under a key
 * made from the save prefix and the profile's ID. The ID of the active profile has a fixed key
 * that doesn't depend on the prefix.
 */
#include "persistence/OptionsFileHandler_Preferences.h"
#include "engine/app/Application.h"
#include "engine/core/Text.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"

namespace Vel
{

namespace
{

constexpr std::string_view activeProfileKey = "Vel_ActiveProfile";

engine::Preferences& GetPreferences()
{
    return engine::Application::GetCurrent()->GetPreferences();
}

std::string KeyOf(int profileID)
{
    const std::string prefix = KickStarter::settingsManager()->SavePrefix();
    // Prefix "My Game" and profile 2 give "Vel_My_Game_2", no prefix gives "Vel_Profile_2". After
    // a change of prefix, options stored earlier are no longer found.
    return "Vel_" + (prefix.empty() ? "Profile" : engine::ReplaceAll(prefix, " ", "_")) + "_" +
           std::to_string(profileID);
}

} // namespace

void OptionsFileHandler_Preferences::SaveOptions(int profileID, const std::string& dataString, bool showLog)
{
    const std::string key = KeyOf(profileID);
    if (GetPreferences().SetTextSoon(key, dataString) && showLog) VelDebug::Log("Options key '" + key + "' saved");
}

std::string OptionsFileHandler_Preferences::LoadOptions(int profileID, bool showLog)
{
    const std::string key = KeyOf(profileID);
    const std::string dataString = GetPreferences().GetText(key);
    if (showLog && !dataString.empty()) VelDebug::Log("Options key '" + key + "' loaded");
    return dataString;
}

void OptionsFileHandler_Preferences::DeleteOptions(int profileID)
{
    const std::string key = KeyOf(profileID);
    // Leaves early so that a deletion is only logged for a key that was there.
    if (!GetPreferences().Has(key)) return;

    GetPreferences().Delete(key);
    VelDebug::Log("Options key '" + key + "' deleted");
}

int OptionsFileHandler_Preferences::GetActiveProfile()
{
    return GetPreferences().GetInt(activeProfileKey);
}

void OptionsFileHandler_Preferences::SetActiveProfile(int profileID)
{
    GetPreferences().SetInt(activeProfileKey, profileID);
}

bool OptionsFileHandler_Preferences::DoesProfileExist(int profileID)
{
    return GetPreferences().Has(KeyOf(profileID));
}

} // namespace Vel
