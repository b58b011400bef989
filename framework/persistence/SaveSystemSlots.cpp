/*
 * Keeps foundSaveFiles, the sorted list of the active profile's slots, in step with what the
 * handler stores and the options record. GatherSaveFiles rebuilds the list and reads a slot only
 * where the options don't match it, while UpdateSaveList replaces the one entry that has just been
 * saved. Static lookups by position or by ID serve the menus and give a default when there is no
 * SaveSystem. Renaming and deleting a save both end in Options::UpdateSaveLabels, so that the
 * options follow the list.
 */
#include "engine/core/Text.h"
#include "engine/formats/Gzip.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Lifecycle.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "persistence/SaveOperation.h"
#include "persistence/SaveSystem.h"
#include "persistence/SlotNames.h"
#include "persistence/iFileFormatHandler.h"
#include "persistence/iSaveFileHandler.h"
#include "scripting/AdvGame.h"
#include "speech/RuntimeLanguages.h"
#include <algorithm>
#include <map>

namespace Vel
{

// --- The list ---

namespace
{

// The order set here is what elementSlot and saveIndex count in, so a position holds only until
// the list is sorted again. The sort is stable: slots with the same time keep the order they had.
void SortSlots(std::vector<SaveFile>& saveFiles)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isByTime = settings->orderSavesByUpdateTime;
    std::ranges::stable_sort(saveFiles, {}, isByTime ? &SaveFile::updatedTime : &SaveFile::saveID);
}

// The pointer leads into saveFiles and is valid only until that list is changed.
const SaveFile* FindSlot(const std::vector<SaveFile>& saveFiles, int saveID)
{
    const auto found = std::ranges::find(saveFiles, saveID, &SaveFile::saveID);
    return found == saveFiles.end() ? nullptr : &*found;
}

const SaveFile* FindSlot(const std::vector<SaveFile>& saveFiles, int elementSlot, int saveID, bool useSaveID)
{
    if (useSaveID) return FindSlot(saveFiles, saveID);
    return elementSlot >= 0 && elementSlot < std::ssize(saveFiles) ? &saveFiles[elementSlot] : nullptr;
}

/// Takes the label and the checksum from the slot itself. False when it is damaged.
bool LookInto(SaveFile& saveFile)
{
    std::optional<SaveData> saved;
    // The callback refers to locals, so Load has to call it before it returns. If it isn't called,
    // saved stays empty and the slot counts as damaged.
    const auto take = [&](const SaveFile&, const std::string& data)
    {
        // Taken from the data as the handler delivers them, before they are read as text, so even
        // a damaged slot gets its checksum.
        saveFile.checksum = engine::Checksum(data);
        if (const std::optional<std::string> text = SaveSystem::GetSlotText(data))
            saved = SaveSystem::ExtractMainData(*text);
    };
    SaveSystem::SaveFileHandler()->Load(saveFile, false, take);
    // A slot with an empty label keeps the one that the handler gave it.
    if (saved && !saved->mainData.slotLabel.empty()) saveFile.label = saved->mainData.slotLabel;
    return saved.has_value();
}

/// What the options keep of a slot, so that it needn't be read. Older ones have only the label.
struct RecordedSlot
{
    std::optional<std::string> label;
    std::optional<std::int64_t> writtenAt;
    std::optional<std::int64_t> checksum;
};

// Entries are divided by | and their parts by a colon: ID, label, time, checksum. An entry
// 3:Harbour:1700:99 gives slot 3 the label Harbour, the time 1700 and the checksum 99. One with
// fewer than two parts is skipped, and an ID that can't be read counts as slot 0.
std::map<int, RecordedSlot> GetRecordedSlots()
{
    std::map<int, RecordedSlot> recorded;
    for (const std::string& entry : engine::Split(KickStarter::options()->optionsData.saveFileNames, "|"))
    {
        std::vector<std::string> parts = engine::Split(entry, ":");
        if (parts.size() < 2) continue;

        // Fills up an older entry such as 3:Harbour with empty parts, so that the time and the
        // checksum can be asked for and come out as absent.
        parts.resize(4);
        const int saveID = engine::ParseInt(parts[0]).value_or(0);
        recorded[saveID] = {parts[1], engine::ParseInt64(parts[2]), engine::ParseInt64(parts[3])};
    }
    return recorded;
}

} // namespace

const std::vector<SaveFile>& SaveSystem::GatherSaveFiles()
{
    // The pictures belong to the entries of the list and go before it is replaced. A texture that
    // GetSaveSlotScreenshot gave out earlier is gone after this.
    for (const SaveFile& saveFile : foundSaveFiles)
        engine::Destroy(saveFile.screenShot);

    foundSaveFiles = SaveFileHandler()->GatherSaveFiles(Options::GetActiveProfileID());
    SortSlots(foundSaveFiles);
    CompareSlotsWithOptions();
    return foundSaveFiles;
}

/// A slot with another time may merely be a copy. One with other data was written since the options were, or they are
/// lost: then it is the last save.
void SaveSystem::CompareSlotsWithOptions()
{
    std::map<int, RecordedSlot> recordedSlots = GetRecordedSlots();
    // Ordered by time, so the loop at the end passes the oldest first and the latest stays as
    // lastSaveID. Two slots may share a time, hence a multimap.
    std::multimap<std::int64_t, int> writtenSince;
    bool areUpToDate = true;
    for (SaveFile& saveFile : foundSaveFiles)
    {
        // For a slot that the options don't know, this adds an empty record to the local map. All
        // its values are absent, so the slot is read below.
        const RecordedSlot& recorded = recordedSlots[saveFile.saveID];
        // An absent time equals no time, so an older entry with only a label never takes this
        // shortcut.
        if (recorded.checksum && recorded.writtenAt == saveFile.writtenAt)
        {
            saveFile.checksum = static_cast<std::uint32_t>(*recorded.checksum);
            // The label is there whenever the checksum is, as GetRecordedSlots fills both from the
            // same entry.
            saveFile.SetLabel(*recorded.label);
            continue;
        }
        areUpToDate = false;
        const bool isWhole = LookInto(saveFile);
        // Say the options have time 100 and checksum 7, and the slot now has time 200. If its
        // checksum is still 7 it is a copy and takes the recorded label. If it is 8, the slot was
        // written later: it keeps its own label and, when whole, counts among the latest saves. An
        // older record without a checksum can't show other data, so its label is used.
        const bool hasOtherData = recorded.checksum && *recorded.checksum != saveFile.checksum;
        if (recorded.label && !hasOtherData) saveFile.SetLabel(*recorded.label);
        else if (isWhole) writtenSince.emplace(saveFile.writtenAt, saveFile.saveID);
    }
    for (const auto& [time, saveID] : writtenSince)
        RememberLastSave(saveID);
    // Records the new times and checksums, so the next gathering needn't read these slots. It also
    // stores what RememberLastSave has changed, since a slot in writtenSince has cleared
    // areUpToDate.
    if (!areUpToDate) Options::UpdateSaveLabels(foundSaveFiles);
}

const std::vector<SaveFile>& SaveSystem::GatherImportFiles(const std::string& /*projectName*/,
                                                           const std::string& /*filePrefix*/, int /*boolID*/)
{
    VelDebug::LogWarning("Cannot import save files unless running on Windows, Mac or Linux standalone platforms.");
    // Emptied, so that the lookups for imports find nothing and GetNumImportSlots gives 0.
    foundImportFiles.clear();
    return foundImportFiles;
}

void SaveSystem::UpdateSaveList(SaveFile saveFile, const std::string& newLabel)
{
    if (!newLabel.empty()) saveFile.label = newLabel;
    // An ID stands in the list once, so the earlier entry goes, and its picture with it.
    // std::erase_if asks once for each element, so no picture is destroyed twice.
    std::erase_if(foundSaveFiles,
                  [&](const SaveFile& known)
                  {
                      if (known.saveID != saveFile.saveID) return false;
                      engine::Destroy(known.screenShot);
                      return true;
                  });
    foundSaveFiles.push_back(std::move(saveFile));
    SortSlots(foundSaveFiles);
    Options::UpdateSaveLabels(foundSaveFiles);
}

int SaveSystem::GetNumSaves(bool includeAutoSaves) const
{
    // Slot 0 is the autosave. With the slots 0, 1 and 2 the result is 2, or 3 with
    // includeAutoSaves.
    const auto autosaves = includeAutoSaves ? 0 : std::ranges::count(foundSaveFiles, 0, &SaveFile::saveID);
    return static_cast<int>(std::ssize(foundSaveFiles) - autosaves);
}

int SaveSystem::GetNumSlots()
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves ? static_cast<int>(saves->foundSaveFiles.size()) : 0;
}

int SaveSystem::GetNumImportSlots()
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves ? static_cast<int>(saves->foundImportFiles.size()) : 0;
}

const SaveFile* SaveSystem::GetSaveFile(int saveID) const
{
    return FindSlot(foundSaveFiles, saveID);
}

const SaveFile* SaveSystem::GetImportFile(int saveID) const
{
    return FindSlot(foundImportFiles, saveID);
}

bool SaveSystem::DoesSaveExist(int elementSlot, int saveID, bool useSaveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves && FindSlot(saves->foundSaveFiles, elementSlot, saveID, useSaveID);
}

bool SaveSystem::DoesImportExist(int saveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves && saves->GetImportFile(saveID);
}

int SaveSystem::GetNewSaveID() const
{
    // Starts at 1, which leaves slot 0 to the autosave.
    if (foundSaveFiles.empty()) return 1;

    // The first free one above the lowest in use, and only when there is none left, one below.
    int saveID = std::ranges::min(foundSaveFiles, {}, &SaveFile::saveID).saveID;
    // With 1, 2 and 4 in use this stops at 3. With 5 as the lowest and everything from there to
    // slotCount - 1 taken, it runs up to slotCount, and the loop below finds 1.
    while (GetSaveFile(saveID))
        ++saveID;
    if (saveID < slotCount) return saveID;

    for (saveID = 1; saveID < slotCount; ++saveID)
    {
        if (!GetSaveFile(saveID)) return saveID;
    }
    // Every slot from 1 up is taken. SaveSaveGame turns this value into a failed save.
    return -1;
}

// --- Labels and pictures ---

static std::string LabelOfSlot(const SaveFile* saveFile)
{
    // Tokens are converted for display only. The list keeps the label with its tokens, so they are
    // worked out anew each time it is shown.
    return saveFile ? AdvGame::ConvertTokens(saveFile->label) : "";
}

std::string SaveSystem::GetSaveSlotLabel(int elementSlot, int saveID, bool useSaveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves ? LabelOfSlot(FindSlot(saves->foundSaveFiles, elementSlot, saveID, useSaveID)) : "Save game file";
}

std::string SaveSystem::GetImportSlotLabel(int elementSlot, int saveID, bool useSaveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    return saves ? LabelOfSlot(FindSlot(saves->foundImportFiles, elementSlot, saveID, useSaveID)) : "Save game file";
}

engine::Texture* SaveSystem::GetSaveSlotScreenshot(int elementSlot, int saveID, bool useSaveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    const SaveFile* saveFile = saves ? FindSlot(saves->foundSaveFiles, elementSlot, saveID, useSaveID) : nullptr;
    // The texture still belongs to the list. It is destroyed when the slot is saved again or the
    // list is gathered anew, so the caller shouldn't hold on to it.
    return saveFile ? saveFile->screenShot.Get() : nullptr;
}

engine::Texture* SaveSystem::GetImportSlotScreenshot(int elementSlot, int saveID, bool useSaveID)
{
    const SaveSystem* saves = KickStarter::saveSystem();
    const SaveFile* saveFile = saves ? FindSlot(saves->foundImportFiles, elementSlot, saveID, useSaveID) : nullptr;
    return saveFile ? saveFile->screenShot.Get() : nullptr;
}

// index is the place in the settings' saveLabels: 0 for saving, 1 for importing, 2 for the
// autosave. The fallback is used only while there are no RuntimeLanguages.
static std::string TranslatedLabel(int index, const char* fallback)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages ? languages->GetTranslatableText(settings->saveLabels, index) : fallback;
}

std::string SaveSystem::SaveLabel()
{
    return TranslatedLabel(0, "Save");
}

std::string SaveSystem::ImportLabel()
{
    return TranslatedLabel(1, "Import");
}

std::string SaveSystem::AutosaveLabel()
{
    return TranslatedLabel(2, "Autosave");
}

std::string SaveSystem::GetSaveExtension()
{
    return FileFormatHandler().GetSaveExtension();
}

std::string SaveSystem::GenerateSaveSuffix(int saveID, int profileID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool haveProfiles = settings->useProfiles;
    // -1 stands for the active profile, but it is resolved only when profiles are in use.
    if (haveProfiles && profileID == -1) profileID = Options::GetActiveProfileID();
    return SlotNames{"", haveProfiles}.Of(saveID, profileID);
}

// --- Renaming and deleting ---

void SaveSystem::RenameSave(const std::string& newLabel, int saveIndex)
{
    // Changes the list and the options, not the slot, which keeps the label it was written with.
    // CompareSlotsWithOptions prefers the recorded label while the data are the same, so the new
    // name lasts.
    if (newLabel.empty() || saveIndex < 0 || saveIndex >= std::ssize(foundSaveFiles)) return;

    foundSaveFiles[saveIndex].SetLabel(newLabel);
    Options::UpdateSaveLabels(foundSaveFiles);
}

void SaveSystem::RenameSaveByID(const std::string& newLabel, int saveID)
{
    const auto found = std::ranges::find(foundSaveFiles, saveID, &SaveFile::saveID);
    // An unknown ID becomes -1, which RenameSave ignores.
    RenameSave(newLabel, found == foundSaveFiles.end() ? -1 : static_cast<int>(found - foundSaveFiles.begin()));
}

void SaveSystem::DeleteSave(int elementSlot, int saveID, bool useSaveID)
{
    SaveSystem* saves = KickStarter::saveSystem();
    if (!saves) return;

    if (!useSaveID)
    {
        // The position is turned into an ID at once, since the list is gathered anew below and
        // positions may shift.
        const SaveFile* saveFile = FindSlot(saves->foundSaveFiles, elementSlot, saveID, false);
        if (!saveFile)
            return VelDebug::LogWarning("Cannot delete save file - invalid slot # " + std::to_string(elementSlot));
        saveID = saveFile->saveID;
    }
    bool isDeleted = false;
    // Goes through a copy, so the list may change while the handler deletes.
    for (const SaveFile& saveFile : std::vector(saves->foundSaveFiles))
    {
        // The callback sets a local variable, so the handler must call it before Delete returns,
        // even if the slot itself takes longer to go.
        if (saveFile.saveID == saveID)
            SaveFileHandler()->Delete(saveFile, [&](bool wasSuccessful) { isDeleted = wasSuccessful; });
    }

    // A handler may need time until the slot is gone, but the player sees it gone, and its label with it.
    saves->GatherSaveFiles();
    if (isDeleted) std::erase_if(saves->foundSaveFiles, [=](const SaveFile& known) { return known.saveID == saveID; });

    OptionsData& options = KickStarter::options()->optionsData;
    std::vector<int> previous = options.GetPreviousSaveIDs();
    std::erase(previous, saveID);
    // The save before the deleted one becomes the last. With 3 as the last and 1, 2 before it,
    // deleting 3 leaves 2 as the last and 1 before it. When none is left, lastSaveID is -1.
    if (options.lastSaveID == saveID)
    {
        options.lastSaveID = previous.empty() ? -1 : previous.back();
        if (!previous.empty()) previous.pop_back();
    }
    options.SetPreviousSaveIDs(previous);
    Options::UpdateSaveLabels(saves->foundSaveFiles); // stores the options too
    KickStarter::playerMenus()->RecalculateAll();
}

void SaveSystem::DeleteProfile(int profileIndex, bool includeActive)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    Options* options = KickStarter::options();
    if (!settings->useProfiles || !options) return;

    // -2 as an index means the active profile. It must be caught here, before ProfileIndexToID
    // looks it up as a place in the list.
    if (profileIndex == -2) return DeleteProfileID(Options::GetActiveProfileID());

    const int profileID = options->ProfileIndexToID(profileIndex, includeActive);
    if (profileID == -1)
        return VelDebug::LogWarning("Invalid profile index: " + std::to_string(profileIndex) + " - nothing to delete!");
    DeleteProfileID(profileID);
}

void SaveSystem::DeleteProfileID(int profileID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->useProfiles || profileID < 0) return;

    if (!Options::DoesProfileIDExist(profileID))
        return VelDebug::LogWarning("Cannot delete profile ID " + std::to_string(profileID) + " as it does not exist!");

    // What is being written for it must go, too.
    for (SaveOperation* operation : KickStarter::saveSystem()->Owner().GetComponents<SaveOperation>())
        operation->Finish();
    // Has to come after the operations are finished, or one that ended later would put a slot back
    // into the deleted profile.
    SaveFileHandler()->DeleteAll(profileID);
    // From here on the profile no longer exists for the options, so a save that still waits for it
    // in PrepareSaveRoutine fails instead of writing.
    Options::DeleteProfilePrefs(profileID);
    KickStarter::playerMenus()->RecalculateAll();
    VelDebug::Log("Profile ID " + std::to_string(profileID) + " deleted.");
}

} // namespace Vel
