/*
 * Keeps each slot as a text file in one folder, with a JPEG of the same name where screenshots are
 * taken. Save and SaveScreenshot build the path from the slot's numbers, while Load and Delete
 * take the paths that FindSlot stored in the SaveFile. The file's own write time dates the slot,
 * so no time is stored separately. SaveOperation may run Save on another thread, and its callback
 * then runs there too.
 */
#include "persistence/SaveFileHandler_SystemFile.h"
#include "engine/core/LocalTime.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/graphics/Texture.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

// Both are read once and stay constant, so Save doesn't have to ask SaveSystem for them from
// another thread.
SaveFileHandler_SystemFile::SaveFileHandler_SystemFile()
    : folder(SaveSystem::PersistentDataPath()), extension(SaveSystem::GetSaveExtension())
{
}

std::filesystem::path SaveFileHandler_SystemFile::FileIn(const std::filesystem::path& folder, const std::string& name)
{
    // An empty path has no write time, so FindSlot treats it as a missing slot.
    return engine::PathInside(folder, name).value_or("");
}

std::string SaveFileHandler_SystemFile::GetDefaultSaveLabel(int saveID) const
{
    // Uses the present time, as the slot may not be written yet; FindSlot shows the file's own
    // time later.
    return LabelOf(saveID) + GetTimeString(engine::ToLocalTime(std::chrono::system_clock::now()));
}

// --- The text ---

void SaveFileHandler_SystemFile::Save(const SaveFile& saveFile, const std::string& dataToSave, const OnDone& callback)
{
    const std::filesystem::path path = FileIn(folder, names.Of(saveFile.saveID, saveFile.profileID) + extension);
    const std::error_code error = engine::WriteFile(path, dataToSave);
    if (error)
        VelDebug::LogWarning("Could not save data to file '" + path.string() + "'. Exception: " + error.message());
    else VelDebug::Log("File written: " + path.string());
    if (callback) callback(!error);
}

std::string SaveFileHandler_SystemFile::LoadFile(const std::filesystem::path& fullFilename, bool doLog)
{
    std::error_code error;
    const std::string text = engine::ReadFile(fullFilename, error).value_or("");
    if (doLog && !text.empty()) VelDebug::Log("File Read: " + fullFilename.string());
    return text;
}

void SaveFileHandler_SystemFile::Load(const SaveFile& saveFile, bool doLog, const OnRead& callback)
{
    // LoadFile is told not to log, because this method logs the read itself and it would otherwise
    // appear twice.
    const std::string text = LoadFile(saveFile.fileName, false);
    if (doLog && !text.empty()) VelDebug::Log("File read: " + saveFile.fileName);
    if (callback) callback(saveFile, text);
}

void SaveFileHandler_SystemFile::Delete(const SaveFile& saveFile, const OnDone& callback)
{
    std::error_code error;
    // A file that is already gone gives false without an error, so the callback gets false but no
    // warning is logged.
    const bool isDeleted = !saveFile.fileName.empty() && std::filesystem::remove(saveFile.fileName, error);
    if (isDeleted)
    {
        // The result for the picture doesn't change the answer: the slot counts as deleted once
        // its text is gone.
        if (TakesScreenshots(saveFile.saveID)) std::filesystem::remove(saveFile.screenshotFilename, error);
        VelDebug::Log("File deleted: " + saveFile.fileName);
    }
    else if (error)
    {
        VelDebug::LogWarning("Could not delete file '" + saveFile.fileName + "'. Exception: " + error.message());
    }
    if (callback) callback(isDeleted);
}

// --- The slot ---

std::optional<SaveFile> SaveFileHandler_SystemFile::FindSlot(int saveID, int profileID, const Product* product)
{
    // Example: with the folder `saves/First` and a product named `Second`, the search goes to
    // `saves/Second`.
    std::filesystem::path place = folder;
    // The other product keeps its files where this one does, but for its name.
    if (product) place = engine::ReplaceAll(place.string(), place.filename().string(), product->name);

    const std::string name = NameOf(saveID, profileID, product);
    const std::filesystem::path path = FileIn(place, name + extension);
    std::error_code missing;
    // Reading the write time is also the test for existence: an error means that there is no slot.
    const std::filesystem::file_time_type written = std::filesystem::last_write_time(path, missing);
    if (missing) return std::nullopt;

    // A negative `boolID` asks for no check, and then the text needn't be read at all.
    const bool isChecked = product && product->boolID >= 0;
    if (isChecked && !SaveSystem::DoImportCheck(LoadFile(path, false), product->boolID)) return std::nullopt;

    using namespace std::chrono;
    // The file clock has its own epoch, so the time goes to the system clock first and then to
    // local time.
    const local_seconds time =
        engine::ToLocalTime(time_point_cast<system_clock::duration>(file_clock::to_sys(written)));
    // Example: a file written at 00:10:00 on 2 January 2015 gives 86,400 + 600 = 87,000.
    const auto since2015 = static_cast<int>((time - local_days(2015y / January / 1)).count());

    engine::Texture* screenshot = nullptr;
    std::filesystem::path screenshotPath;
    if (TakesScreenshots(saveID))
    {
        screenshotPath = FileIn(place, name + ".jpg");
        screenshot = ReadScreenshot(LoadFile(screenshotPath, false));
    }
    SaveFile saveFile(saveID, profileID, LabelOf(saveID, product) + GetTimeString(time), path, screenshot,
                      screenshotPath, saveID == 0 ? 0 : since2015);
    // The raw count of the file clock, taken before the conversion to local time, so a change of
    // time zone doesn't alter it.
    saveFile.writtenAt = written.time_since_epoch().count();
    return saveFile;
}

// There is no callback, so a failure shows only in the log.
void SaveFileHandler_SystemFile::SaveScreenshot(const SaveFile& saveFile)
{
    if (!saveFile.screenShot)
        return VelDebug::LogWarning("Cannot save screenshot - SaveFile's screenshot variable is null.");

    const std::filesystem::path path = FileIn(folder, names.Of(saveFile.saveID, saveFile.profileID) + ".jpg");
    const std::error_code error =
        engine::WriteFile(path, engine::EncodeJpeg(saveFile.screenShot->GetPicture(), 75), false);
    if (error)
        VelDebug::LogWarning("Could not save screenshot to file '" + path.string() +
                             "'. Exception: " + error.message());
    else VelDebug::Log("Saved screenshot: " + path.string());
}

} // namespace Vel
