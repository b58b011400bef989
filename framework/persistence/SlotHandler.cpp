/*
 * Walks the numbered save slots and names them, while derived handlers supply the storage through
 * FindSlot. Gathering and single lookups all end in FindSlot, with no product for the game's own
 * saves and a Product for those to import. Labels, time texts and screenshots are worked out here
 * too, largely from the settings.
 */
#include "persistence/SlotHandler.h"
#include "engine/core/LocalTime.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

static SlotNames NamesOfSettings()
{
    SettingsManager* settings = KickStarter::settingsManager();
    return SlotNames{settings->SavePrefix(), settings->useProfiles};
}

// The prefix and the use of profiles are copied here and names is const, so later changes to the
// settings don't reach an existing handler.
SlotHandler::SlotHandler() : names(NamesOfSettings()) {}

// --- Which slots there are ---

void SlotHandler::DeleteAll(int profileID)
{
    // The list is complete before the first slot is deleted, so deleting doesn't disturb the
    // search.
    for (const SaveFile& saveFile : GatherSaveFiles(profileID))
        Delete(saveFile, {});
}

std::vector<SaveFile> SlotHandler::GatherSaveFiles(int profileID)
{
    std::vector<SaveFile> found;
    // IDs run from 0 to slotCount - 1, so the result is in ascending order; empty slots are left
    // out.
    for (int saveID = 0; saveID < SaveSystem::slotCount; ++saveID)
    {
        if (std::optional<SaveFile> saveFile = FindSlot(saveID, profileID, nullptr)) found.push_back(*saveFile);
    }
    return found;
}

std::optional<SaveFile> SlotHandler::GetSaveFile(int saveID, int profileID)
{
    return FindSlot(saveID, profileID, nullptr);
}

std::vector<SaveFile> SlotHandler::GatherImportFiles(int profileID, int boolID, const std::string& separateProductName,
                                                     const std::string& separateFilePrefix)
{
    std::vector<SaveFile> found;
    // Without both a name and a prefix there is no product to look for, so no slot is searched.
    if (separateProductName.empty() || separateFilePrefix.empty()) return found;

    const Product product = {separateProductName, separateFilePrefix, boolID};
    for (int saveID = 0; saveID < SaveSystem::slotCount; ++saveID)
    {
        if (std::optional<SaveFile> saveFile = FindSlot(saveID, profileID, &product)) found.push_back(*saveFile);
    }
    return found;
}

// --- What they are called ---

std::string SlotHandler::NameOf(int saveID, int profileID, const Product* product) const
{
    // A product brings its own prefix but follows this game's profile setting: prefix "Other",
    // save 3 and profile 1 give "Other_3_1" with profiles and "Other_3" without.
    return product ? SlotNames{product->filePrefix, names.haveProfiles}.Of(saveID, profileID)
                   : names.Of(saveID, profileID);
}

std::string SlotHandler::LabelOf(int saveID, bool isImported)
{
    // Slot 0 is the autosave, and is labelled so even when it is imported.
    if (saveID == 0) return SaveSystem::AutosaveLabel();
    return (isImported ? SaveSystem::ImportLabel() : SaveSystem::SaveLabel()) + " " + std::to_string(saveID);
}

std::string SlotHandler::GetTimeString(std::chrono::local_seconds time)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    switch (settings->saveTimeDisplay)
    {
    case SaveTimeDisplay::DateOnly: return " (" + engine::FormatTime(time, "MM/dd/yyyy") + ")";
    case SaveTimeDisplay::TimeAndDate: return " (" + engine::FormatTime(time, "MM/dd/yyyy HH:mm") + ")";
    case SaveTimeDisplay::CustomFormat: return " (" + engine::FormatTime(time, settings->customSaveFormat) + ")";
    case SaveTimeDisplay::None: break;
    }
    // With no time display the text is empty, so it can be appended without a check.
    return {};
}

// --- Their pictures ---

bool SlotHandler::TakesScreenshots(int saveID)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    return settings->saveScreenshots == SaveScreenshots::Always ||
           (settings->saveScreenshots == SaveScreenshots::ExceptWhenAutosaving && saveID != 0);
}

engine::Texture* SlotHandler::ReadScreenshot(std::string data)
{
    std::string fault;
    // Just the size is decoded now: that turns away data that is no picture, and lets the texture
    // know its size before its pixels are there.
    const std::optional<engine::Picture> size = engine::DecodePictureSize(data, fault);
    if (!size) return nullptr;

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isLinear = settings->linearColorTextures;
    auto& texture = engine::resources.Create<engine::Texture>("SaveScreenshot");
    // The lambda takes the data over, because the parameter is gone once this method returns. The
    // colour setting is read beforehand, so the later decoding doesn't have to touch the settings.
    texture.ReadLater(size->width, size->height,
                      [data = std::move(data), isLinear](std::string& fault)
                      {
                          std::optional<engine::Picture> picture = engine::DecodePicture(data, fault);
                          if (picture && isLinear) engine::FromLinear(*picture);
                          return picture;
                      });
    return &texture;
}

} // namespace Vel
