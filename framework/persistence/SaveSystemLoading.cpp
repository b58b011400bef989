/*
 * Turns a slot into the running game. The ways to choose a slot end in LoadSaveGame, which notes
 * the request and starts ReadSlot; that waits for any saving to end and then has the handler fetch
 * the text. ReceiveDataToLoad checks the text whole, swaps the records, and either begins the open
 * scene again or has the SceneChanger open one. What it replaces waits in `gameBefore`, from which
 * StayInScene puts it back when no scene can be opened. Importing has its own request and changes
 * no scene.
 */
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/dragging/Moveable.h"
#include "kernel/FindScene.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/FileAccessState.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "persistence/SceneNumbers.h"
#include "persistence/iSaveFileHandler.h"
#include "scripting/ActionListManager.h"
#include "sound/Sound.h"
#include <algorithm>

namespace Vel
{

// --- Which slot ---

bool SaveSystem::LoadGame(int elementSlot, int saveID, bool useSaveID)
{
    SaveSystem* saves = KickStarter::saveSystem();
    if (!saves) return false;

    const auto count = std::ssize(saves->foundSaveFiles);
    if (!useSaveID)
    {
        if (elementSlot >= 0 && elementSlot < count) saveID = saves->foundSaveFiles[elementSlot].saveID;
        else
            VelDebug::LogWarning("Can't select save slot " + std::to_string(elementSlot) + " because only " +
                                 std::to_string(count) + " have been found!");
    }
    std::optional<SaveFile> saveFile;
    // A negative ID that isn't listed is looked up by the handler itself, for the active profile,
    // but only where the caller meant an ID and not a place in the list.
    if (const SaveFile* listed = saves->GetSaveFile(saveID)) saveFile = *listed;
    else if (useSaveID && saveID < 0) saveFile = SaveFileHandler()->GetSaveFile(saveID, Options::GetActiveProfileID());
    if (!saveFile)
    {
        VelDebug::LogWarning("Could not load game: file with ID " + std::to_string(saveID) + " does not exist.");
        return false;
    }
    saves->LoadSaveGame(*saveFile);
    return true;
}

void SaveSystem::LoadGame(const SaveFile& saveFile)
{
    if (SaveSystem* saves = KickStarter::saveSystem()) saves->LoadSaveGame(saveFile);
}

void SaveSystem::LoadAutoSave()
{
    constexpr int autosaveSlot = 0;
    if (DoesSaveExist(autosaveSlot))
    {
        LoadGame(autosaveSlot);
        return;
    }
    VelDebug::LogWarning("Could not load autosave - file does not exist.");
    // The caller gets no result, so it learns of the missing save by the event alone.
    FailLoading(autosaveSlot);
}

bool SaveSystem::ContinueGame()
{
    const SaveSystem* saves = KickStarter::saveSystem();
    if (!saves || saves->foundSaveFiles.empty()) return false;

    const int lastSaveID = KickStarter::options()->optionsData.lastSaveID;
    // Pairs compare their first part first, so the remembered slot beats any time. With lastSaveID
    // 3, slot 3 written at 100 gives (true, 100) and wins over slot 1 with (false, 200). If slot 3
    // is gone, all begin with false and the greatest time decides.
    const auto rank = [=](const SaveFile& saveFile)
    { return std::pair(saveFile.saveID == lastSaveID, saveFile.writtenAt); }; // its file may be gone
    return LoadGame(std::ranges::max(saves->foundSaveFiles, {}, rank).saveID);
}

bool SaveSystem::ContinueGame(int /*tagID*/)
{
    SaveSystem* saves = KickStarter::saveSystem();
    if (!saves) return false;

    const std::vector<SaveFile>& slots = saves->GatherSaveFiles();
    // The lowest updatedTime wins, and only a negative one counts. Of -5, -9 and 0 the slot with
    // -9 is loaded. If the lowest is 0, no slot has a negative one and there is nothing to
    // continue.
    const auto newest = std::ranges::min_element(slots, {}, &SaveFile::updatedTime);
    if (newest == slots.end() || newest->updatedTime >= 0) return false;

    saves->LoadSaveGame(SaveFile(*newest));
    return true;
}

// --- Reading ---

void SaveSystem::FailLoading(int saveID)
{
    EventManager::Call_OnLoad(FileAccessState::Fail, saveID, nullptr);
}

void SaveSystem::LoadSaveGame(const SaveFile& saveFile)
{
    // A later request overwrites this one, and TakeRequest then drops the answer to the earlier
    // one if it was for another slot or profile.
    requestedLoad = saveFile;
    StartRoutine(ReadSlot(saveFile));
}

// Takes the slot by value, because the routine may go on for frames after the caller's reference
// has ended. The member itself is one owner of `holdsStart`, so a count above 1 means that
// somebody still has to save at the start of the scene.
engine::Routine SaveSystem::ReadSlot(SaveFile saveFile)
{
    // What the player has saved before must be saved as it was then, and a scene that is about to open comes first.
    while (isSaving || IsBetweenScenes() || holdsStart.use_count() > 1)
        co_await engine::NextFrame();

    SaveFileHandler()->Load(saveFile, true,
                            [this](const SaveFile& read, const std::string& data) { ReceiveDataToLoad(read, data); });
}

/// Another request may have come since.
static bool TakeRequest(std::optional<SaveFile>& request, const SaveFile& saveFile)
{
    // An answer counts only if slot and profile are those last asked for. Clearing the request
    // lets it be answered just once, so a second answer for the same slot is dropped too.
    if (!request || request->saveID != saveFile.saveID || request->profileID != saveFile.profileID) return false;

    request.reset();
    return true;
}

void SaveSystem::KillActionLists()
{
    ActionListManager::KillAll();
    for (Moveable* moveable : engine::scenes.FindAll<Moveable>())
        moveable->StopMoving();
}

void SaveSystem::ReceiveDataToLoad(const SaveFile& saveFile, const std::string& fileData)
{
    if (!TakeRequest(requestedLoad, saveFile)) return;
    if (fileData.empty()) return FailLoading(saveFile.saveID);

    // Nothing of the running game changes before all of the save is known to be sound.
    const std::optional<std::string> text = GetSlotText(fileData);
    std::optional<SaveData> saved = text ? ExtractMainData(*text) : std::nullopt;
    std::optional<std::vector<SingleLevelData>> rooms = saved ? ExtractSceneData(*text) : std::nullopt;
    // Each step above runs only if the one before gave something, so this one check covers a
    // damaged text, a bad main record and bad scene data.
    if (!rooms) return FailLoading(saveFile.saveID);
    SceneNumbers::Renew(*saved, *rooms);

    const SettingsManager& settings = *KickStarter::settingsManager();
    SceneChanger& sceneChanger = *KickStarter::sceneChanger();
    const auto player = std::ranges::find(saved->playerData, saved->mainData.currentPlayerID, &PlayerData::playerID);
    const bool hasPlayer = player != saved->playerData.end();
    // Index and name are copied out here, as KeepWhatIsLeftOut may replace the records that
    // `player` points into. Without a record for the current player the index is -1, which counts
    // as an unknown scene below.
    const int index = hasPlayer ? player->currentScene : -1;
    const std::string name = hasPlayer ? player->currentSceneName : "";
    const bool goByName = SceneInfo::ScenesGoByName();
    const bool isElsewhere =
        goByName ? name != SceneChanger::CurrentSceneName() : index != SceneChanger::CurrentSceneIndex();
    const bool isReloaded = settings.reloadSceneWhenLoading;
    // True when the settings demand a reload, or when the save lies in another scene and scenes
    // are to be loaded. It decides between InNewScene and InSameScene; whether a scene is opened
    // at all is `changesScene`.
    const bool isNewScene = isReloaded || (isElsewhere && activeSelectiveLoad.loadScene);
    // The open scene, too, is opened anew, so that what no recorder knows is as designed. Only who loads a part of the
    // game stays in it.
    const bool changesScene = isNewScene || (activeSelectiveLoad.loadScene && activeSelectiveLoad.loadSceneObjects);
    const bool isKnown = goByName ? FindScene(name) : index >= 0 && index < std::ssize(engine::scenes.GetBuildScenes());
    // The last chance to refuse without having to undo anything: the running record is still
    // untouched here.
    if ((changesScene && !isKnown) || sceneChanger.IsLoading())
    {
        VelDebug::LogWarning("Could not load game: its scene can't be opened now.");
        return FailLoading(saveFile.saveID);
    }

    // Must come before the exchange below, since it reads the running game's record out of
    // `saveData`.
    KeepWhatIsLeftOut(*saved);
    SaveFile announced = saveFile;
    EventManager::Call_OnLoad(FileAccessState::Before, saveFile.saveID, &announced);
    std::vector<SingleLevelData>& storedRooms = KickStarter::levelStorage()->allLevelData;
    ++session;
    // The old record moves out as the new one moves in. The stored rooms are copied instead,
    // because they stay in use when scene objects aren't loaded.
    gameBefore = {saveFile.saveID, std::exchange(saveData, std::move(*saved)), storedRooms};
    if (activeSelectiveLoad.loadSceneObjects) storedRooms = std::move(*rooms);
    KillActionLists();

    _loadingGame = isNewScene ? LoadingGame::InNewScene : LoadingGame::InSameScene;
    if (!changesScene)
    {
        // The scene stays open, so sounds that play once are stopped one by one. Music and looping
        // sources play on.
        for (Sound* sound : engine::scenes.FindAll<Sound>())
        {
            const engine::AudioSource* source = sound->audioSource();
            if (source && sound->soundType != SoundType::Music && !source->loop) sound->Stop();
        }
        return InitAfterLoad(saveFile.saveID);
    }

    MainCamera* camera = KickStarter::mainCamera();
    if (camera && isReloaded) camera->FadeOut(0);
    // False only when the target is another scene and the settings don't ask for a reload. If the
    // save is in the open scene, with that setting off and both scene parts loaded, `isNewScene`
    // is false but `changesScene` is true, so the change must be allowed to open the same scene
    // again.
    const bool mayReload = isReloaded || !isNewScene;
    const bool isChanging = goByName ? sceneChanger.ChangeScene(name, false, mayReload, false)
                                     : sceneChanger.ChangeScene(index, false, mayReload, false);
    if (!isChanging) StayInScene();
}

/// Where the game can switch between players, every scene begins with what their records say of them. So what the load
/// leaves out goes from the running game into those.
void SaveSystem::KeepWhatIsLeftOut(SaveData& saved)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const SelectiveLoad parts = activeSelectiveLoad;
    if (settings.playerSwitching != PlayerSwitching::Allow || (parts.loadPlayer && parts.loadInventory)) return;

    SaveCurrentPlayerData();
    SaveNonPlayerData(false);
    // A copy, because KeepPlayers replaces the saved records. If players are left out but items
    // are loaded, the records come from the running game and this copy gives them the saved items.
    // If only items are left out, the saved records get the items of the running game.
    const std::vector<PlayerData> owners = parts.loadInventory ? saved.playerData : saveData.playerData;
    Player* ledPlayer = KickStarter::player();
    if (!parts.loadPlayer && ledPlayer) KeepPlayers(saved, *ledPlayer);
    if (settings.shareInventory) return;

    for (PlayerData& record : saved.playerData)
    {
        const auto owner = std::ranges::find(owners, record.playerID, &PlayerData::playerID);
        // A player without a record on the other side keeps the items already in its own.
        if (owner == owners.end()) continue;

        record.inventoryData = owner->inventoryData;
        record.activeDocumentID = owner->activeDocumentID;
        record.collectedDocumentData = owner->collectedDocumentData;
        record.lastOpenDocumentPagesData = owner->lastOpenDocumentPagesData;
        record.playerObjectivesData = owner->playerObjectivesData;
    }
}

/// The record of the one who is led also tells the open scenes and the camera. Those stay as they were saved.
void SaveSystem::KeepPlayers(SaveData& saved, Player& ledPlayer)
{
    const auto savedLed = std::ranges::find(saved.playerData, saved.mainData.currentPlayerID, &PlayerData::playerID);
    std::vector<PlayerData> records = saveData.playerData;
    for (PlayerData& record : records)
    {
        if (record.playerID != ledPlayer.ID()) continue;

        // The saved record comes first and the led player then writes over it, so what SaveData
        // doesn't write stays as saved. `savedLed` points into the list that is replaced after the
        // loop, so it can't be used later.
        if (savedLed != saved.playerData.end()) record = *savedLed;
        ledPlayer.SaveData(record);
        record.ClearPathData();
    }
    saved.playerData = std::move(records);
    // The game goes on with the player who is led now, whoever was led in the save.
    saved.mainData.currentPlayerID = ledPlayer.ID();
}

void SaveSystem::StayInScene()
{
    const LoadingGame reason = std::exchange(_loadingGame, LoadingGame::No);
    // A switch has altered only the current player's ID, so this undoes it. The rest is for a
    // load, which has filled `gameBefore`.
    if (reason == LoadingGame::JustSwitchingPlayer) SetCurrentPlayerID(lastPlayerID);
    if (!gameBefore) return;

    // Taken out and cleared before the failure is announced, so that a listener finds no load
    // pending.
    const GameBefore before = std::move(*gameBefore);
    gameBefore.reset();
    saveData = before.saveData;
    KickStarter::levelStorage()->allLevelData = before.rooms;
    // Undoes the fade to black with which ReceiveDataToLoad may have hidden the scene.
    if (MainCamera* camera = KickStarter::mainCamera()) camera->FadeIn(0);
    FailLoading(before.requestedSaveID);
}

// --- Importing ---

void SaveSystem::ImportGame(int elementSlot, int saveID, bool useSaveID)
{
    SaveSystem* saves = KickStarter::saveSystem();
    if (!saves) return;

    const std::vector<SaveFile>& slots = saves->foundImportFiles;
    if (!useSaveID && elementSlot >= 0 && elementSlot < std::ssize(slots)) saveID = slots[elementSlot].saveID;
    const SaveFile* saveFile = saveID < 0 ? nullptr : saves->GetImportFile(saveID);
    if (!saveFile) return;

    // Noted before the handler is called, because TakeRequest refuses an answer for which no
    // request stands.
    saves->requestedImport = *saveFile;
    SaveFileHandler()->Load(SaveFile(*saveFile), true,
                            [saves](const SaveFile& read, const std::string& data)
                            { saves->ReceiveDataToImport(read, data); });
}

void SaveSystem::ReceiveDataToImport(const SaveFile& saveFile, const std::string& fileData)
{
    if (!TakeRequest(requestedImport, saveFile)) return;

    const std::optional<std::string> text = fileData.empty() ? std::nullopt : GetSlotText(fileData);
    std::optional<SaveData> imported = text ? ExtractMainData(*text) : std::nullopt;
    if (!imported)
    {
        EventManager::Call_OnImport(FileAccessState::Fail);
        return;
    }
    EventManager::Call_OnImport(FileAccessState::Before);
    saveData = std::move(*imported);
    KillActionLists();
    // The variables are handed to the running game at once, as no scene opens afterwards; `false`
    // says that they aren't those of the options.
    AssignVariables(saveData.mainData.runtimeVariablesData, false);
    EventManager::Call_OnImport(FileAccessState::After);
}

bool SaveSystem::DoImportCheck(const std::string& fileData, int boolID)
{
    const std::optional<std::string> text = fileData.empty() ? std::nullopt : GetSlotText(fileData);
    const std::optional<SaveData> record = text ? ExtractMainData(*text) : std::nullopt;
    if (!record) return false;

    // Entries are parted by "|", and ID and value by ":". In "3:1|7:0" the ID 3 gives true and 7
    // gives false. The first entry with the ID decides, and an ID that isn't there gives false.
    for (const std::string& entry : engine::Split(record->mainData.runtimeVariablesData, "|"))
    {
        const std::vector<std::string> parts = engine::Split(entry, ":");
        if (parts.size() > 1 && engine::ParseInt(parts[0]) == boolID) return engine::ParseInt(parts[1]) == 1;
    }
    return false;
}

} // namespace Vel
