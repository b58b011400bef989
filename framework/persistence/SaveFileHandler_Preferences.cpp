/*
 * Stores a slot as preference entries: the text under the slot's key, and the time and a Base64
 * picture under the same key with a suffix. Save and SaveScreenshot derive the key from the slot's
 * numbers, while Load and Delete use the `fileName` that FindSlot put into the SaveFile. Times are
 * whole seconds since the local start of 2000. Callbacks run before the method returns, and may be
 * left empty.
 */
#include "persistence/SaveFileHandler_Preferences.h"
#include "engine/app/Application.h"
#include "engine/core/LocalTime.h"
#include "engine/formats/Base64.h"
#include "engine/graphics/Texture.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

namespace
{

constexpr std::string_view screenshotSuffix = "_screenshot";
constexpr std::string_view timeSuffix = "_timestamp";

engine::Preferences& Store()
{
    return engine::Application::GetCurrent()->GetPreferences();
}

std::string Key(const std::string& slot, std::string_view suffix)
{
    return slot + std::string(suffix);
}

/// The beginning of 2000 on the clocks of the player's place.
std::chrono::system_clock::time_point StartOfTime()
{
    using namespace std::chrono;
    const sys_days start = 2000y / January / 1;
    // Example: where clocks were two hours ahead of UTC, the difference is two hours, and the
    // result is 22:00 UTC on 31 December 1999, which is midnight there.
    return start - (engine::ToLocalTime(start) - local_days(2000y / January / 1));
}

} // namespace

void SaveFileHandler_Preferences::Save(const SaveFile& saveFile, const std::string& dataToSave, const OnDone& callback)
{
    engine::Preferences& store = Store();
    const std::string key = names.Of(saveFile.saveID, saveFile.profileID);
    // Kept so that a failed write can put the old text back.
    const std::string before = store.GetText(key);
    const bool isWritten = store.SetText(key, dataToSave);
    if (isWritten)
    {
        using namespace std::chrono;
        // Written only once the text is in place, so a failed save leaves the earlier time as it
        // was.
        store.SetInt(Key(key, timeSuffix),
                     static_cast<int>(duration_cast<seconds>(system_clock::now() - StartOfTime()).count()));
        VelDebug::Log("Preferences key written: " + key);
    }
    else
    {
        // With no earlier text there is nothing to put back, so the key is removed and FindSlot
        // won't report a slot there.
        before.empty() ? store.Delete(key) : store.SetText(key, before);
        VelDebug::LogWarning("Could not save data under the key '" + key + "'. Exception: nothing can be written");
    }
    if (callback) callback(isWritten);
}

void SaveFileHandler_Preferences::Load(const SaveFile& saveFile, bool doLog, const OnRead& callback)
{
    const std::string text = Store().GetText(saveFile.fileName);
    if (doLog && !text.empty()) VelDebug::Log("Preferences key read: " + saveFile.fileName);
    // The callback runs for empty text too, so the receiver has to test for that.
    if (callback) callback(saveFile, text);
}

void SaveFileHandler_Preferences::Delete(const SaveFile& saveFile, const OnDone& callback)
{
    engine::Preferences& store = Store();
    const bool isThere = store.Has(saveFile.fileName);
    if (isThere)
    {
        store.Delete(saveFile.fileName);
        VelDebug::Log("Preferences key deleted: " + saveFile.fileName);
        const std::string screenshotKey = Key(saveFile.fileName, screenshotSuffix);
        if (TakesScreenshots(saveFile.saveID) && store.Has(screenshotKey)) store.Delete(screenshotKey);
    }
    if (callback) callback(isThere);
}

std::optional<SaveFile> SaveFileHandler_Preferences::FindSlot(int saveID, int profileID, const Product* product)
{
    const engine::Preferences& store = Store();
    const std::string key = NameOf(saveID, profileID, product);
    // The text's key alone decides whether the slot exists; the text itself isn't read here.
    if (!store.Has(key)) return std::nullopt;

    engine::Texture* screenshot = nullptr;
    const std::string screenshotKey = Key(key, screenshotSuffix);
    if (TakesScreenshots(saveID) && store.Has(screenshotKey))
    {
        // Invalid Base64 becomes an empty string. A picture that can't be read costs only a
        // warning, and the slot is still returned without it.
        screenshot = ReadScreenshot(engine::FromBase64(store.GetText(screenshotKey)).value_or(""));
        if (!screenshot)
            VelDebug::LogWarning("Could not load the screenshot under the key '" + screenshotKey +
                                 "', as it is damaged");
    }

    const int time = store.GetInt(Key(key, timeSuffix));
    std::string label = LabelOf(saveID);
    if (saveID != 0 && store.Has(Key(key, timeSuffix)))
        label += GetTimeString(engine::ToLocalTime(StartOfTime() + std::chrono::seconds(time)));
    SaveFile saveFile(saveID, profileID, label, key, screenshot, "", time);
    saveFile.writtenAt = time;
    return saveFile;
}

void SaveFileHandler_Preferences::SaveScreenshot(const SaveFile& saveFile)
{
    if (!saveFile.screenShot) return;

    const std::string key = Key(names.Of(saveFile.saveID, saveFile.profileID), screenshotSuffix);
    // The entry is set as text, so the JPEG bytes are turned to Base64, which FindSlot undoes.
    if (Store().SetText(key, engine::ToBase64(engine::EncodeJpeg(saveFile.screenShot->GetPicture(), 75))))
        VelDebug::Log("Preferences key written: " + key);
    else VelDebug::LogWarning("Could not save the screenshot under the key '" + key + "'");
}

} // namespace Vel
