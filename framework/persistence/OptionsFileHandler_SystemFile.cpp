/*
 * Stores the options of each profile in a file of the data folder, and the ID of the active one as
 * plain text in another. Both kinds of path are put together by FileOf from the save prefix and
 * the extension of the options' format, so a change of either hides the files written before. A
 * failed write ends in a warning, a failed read in an empty text.
 */
#include "persistence/OptionsFileHandler_SystemFile.h"
#include "engine/app/Application.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include "persistence/iFileFormatHandler.h"

namespace Vel
{

namespace
{

std::filesystem::path FileOf(const std::string& content)
{
    const std::string name = KickStarter::settingsManager()->SavePrefix() + content +
                             SaveSystem::OptionsFileFormatHandler().GetSaveExtension();
    return engine::Application::GetCurrent()->GetDataFolder() / name;
}

std::filesystem::path FileOf(int profileID)
{
    // Prefix "Demo" and extension ".save" give "Demo_ProfileData_2.save" for profile 2.
    return FileOf("_ProfileData_" + std::to_string(profileID));
}

std::filesystem::path FileOfActiveProfile()
{
    return FileOf("_ActiveProfileData");
}

void Write(const std::filesystem::path& file, const std::string& text, bool showLog)
{
    const std::error_code error = engine::WriteFile(file, text);
    if (error)
    {
        VelDebug::LogWarning("Could not save data to file '" + file.string() + "'. Exception: " + error.message());
    }
    else if (showLog) VelDebug::Log("File written: " + file.string());
}

std::string Read(const std::filesystem::path& file, bool showLog)
{
    std::error_code error;
    // A missing file and an unreadable one look the same to the caller, which takes the empty text
    // for options that were never stored.
    std::string text = engine::ReadFile(file, error).value_or("");
    if (showLog && !text.empty()) VelDebug::Log("File read: " + file.string());
    return text;
}

} // namespace

void OptionsFileHandler_SystemFile::SaveOptions(int profileID, const std::string& dataString, bool showLog)
{
    Write(FileOf(profileID), dataString, showLog);
}

std::string OptionsFileHandler_SystemFile::LoadOptions(int profileID, bool showLog)
{
    return Read(FileOf(profileID), showLog);
}

void OptionsFileHandler_SystemFile::DeleteOptions(int profileID)
{
    std::error_code error;
    // Answers false on an error and also when there was no file, so only a real deletion is
    // logged.
    if (std::filesystem::remove(FileOf(profileID), error)) VelDebug::Log("File deleted: " + FileOf(profileID).string());
}

int OptionsFileHandler_SystemFile::GetActiveProfile()
{
    // Without the file, or when its text is no number, profile 0 is active.
    return engine::ParseInt(Read(FileOfActiveProfile(), false)).value_or(0);
}

void OptionsFileHandler_SystemFile::SetActiveProfile(int profileID)
{
    Write(FileOfActiveProfile(), std::to_string(profileID), false);
}

bool OptionsFileHandler_SystemFile::DoesProfileExist(int profileID)
{
    std::error_code error;
    // With an error code passed in, a check that fails counts as "doesn't exist" instead of
    // throwing.
    return std::filesystem::exists(FileOf(profileID), error);
}

} // namespace Vel
