#pragma once
#include "engine/scene/Component.h"
#include "persistence/LoadingGame.h"
#include "persistence/SaveData.h"
#include "persistence/SaveFile.h"
#include "persistence/SelectiveLoad.h"
#include "persistence/SingleLevelData.h"
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

class GVar;
class InvCollection;
class Player;
class PlayerStart;
class SaveOperation;
class SubScene;
class iFileFormatHandler;
class iSaveFileHandler;
enum class TeleportPlayerStartMethod;
enum class VariableLocation;

/// Keeps the record of the running game, and saves and loads games.
class SaveSystem : public engine::Component
{
    REFLECT(SaveSystem, engine::Component)

public:
    /// How records become text: as an object graph, unless a project has set another handler. None sets it back.
    static const iFileFormatHandler& FileFormatHandler();
    static void SetFileFormatHandler(std::shared_ptr<const iFileFormatHandler> handler);
    /// The same for options; follows `FileFormatHandler` unless it is set.
    static const iFileFormatHandler& OptionsFileFormatHandler();
    static void SetOptionsFileFormatHandler(std::shared_ptr<const iFileFormatHandler> handler);

    /// Where saves are kept: in files, unless a project has set another handler. None sets it back.
    static std::shared_ptr<iSaveFileHandler> SaveFileHandler();
    static void SetSaveFileHandler(std::shared_ptr<iSaveFileHandler> handler);
    /// The folder of what the player keeps.
    static std::filesystem::path PersistentDataPath();

    // --- SaveSystemSlots.cpp: slots have the IDs 0 to 49, and slot 0 is the autosave. Where `useSaveID` is false, a
    // slot is meant by its place in the list instead. ---

    static constexpr int slotCount = 50;

    /// The slots in use of the active profile, as last gathered.
    const std::vector<SaveFile>& FoundSaveFiles() const { return foundSaveFiles; }
    const std::vector<SaveFile>& FoundImportFiles() const { return foundImportFiles; }
    /// Looks for them again.
    const std::vector<SaveFile>& GatherSaveFiles();
    /// Nothing can be imported on this platform.
    const std::vector<SaveFile>& GatherImportFiles(const std::string& projectName, const std::string& filePrefix,
                                                   int boolID);
    int GetNumSaves(bool includeAutoSaves = true) const;
    static int GetNumSlots();
    static int GetNumImportSlots();

    static bool DoesSaveExist(int elementSlot, int saveID, bool useSaveID);
    static bool DoesSaveExist(int saveID) { return DoesSaveExist(0, saveID, true); }
    static bool DoesImportExist(int saveID);
    /// None when the slot is empty.
    const SaveFile* GetSaveFile(int saveID) const;
    const SaveFile* GetImportFile(int saveID) const;
    /// The slot that a new save takes; -1 when all are in use.
    int GetNewSaveID() const;

    static std::string GetSaveSlotLabel(int elementSlot, int saveID, bool useSaveID);
    static std::string GetImportSlotLabel(int elementSlot, int saveID, bool useSaveID);
    static engine::Texture* GetSaveSlotScreenshot(int elementSlot, int saveID, bool useSaveID);
    static engine::Texture* GetImportSlotScreenshot(int elementSlot, int saveID, bool useSaveID);

    // In the player's language
    static std::string SaveLabel();
    static std::string ImportLabel();
    static std::string AutosaveLabel();

    static std::string GetSaveExtension();
    /// What tells a slot's file from the others. -1 is the active profile.
    static std::string GenerateSaveSuffix(int saveID, int profileID = -1);

    void RenameSave(const std::string& newLabel, int saveIndex);
    void RenameSaveByID(const std::string& newLabel, int saveID);
    static void DeleteSave(int elementSlot, int saveID, bool useSaveID);
    static void DeleteSave(int saveID) { DeleteSave(0, saveID, true); }
    /// By its place among the profiles; -2 is the active one.
    static void DeleteProfile(int profileIndex = -2, bool includeActive = true);
    static void DeleteProfileID(int profileID);

    // --- SaveSystemSaving.cpp. OnFinishSaving or OnFailSaving tells how each ended, perhaps some frames later. ---

    /// A slot that isn't there is a new save. `overwriteLabel` names the slot anew, by default with the time.
    static void SaveGame(int elementSlot, int saveID, bool useSaveID, bool overwriteLabel, const std::string& newLabel);
    static void SaveGame(int saveID, bool overwriteLabel = true, const std::string& newLabel = {})
    {
        SaveGame(0, saveID, true, overwriteLabel, newLabel);
    }
    static void SaveNewGame(bool overwriteLabel = true, const std::string& newLabel = {});
    void SaveNewSaveGame(bool overwriteLabel = true, const std::string& newLabel = {});
    static void SaveAutoSave();
    void SaveSaveGame(int saveID, bool overwriteLabel = true, const std::string& newLabel = {});
    /// The menus that mustn't be in the picture are hidden.
    bool IsTakingSaveScreenshot() const { return isTakingSaveScreenshot; }
    static int ScreenshotWidth();
    static int ScreenshotHeight();
    /// The operation has written the slot, or failed to.
    void OnCompleteSaveOperation(const SaveFile& saveFile, bool wasSuccessful, SaveOperation& operation);

    // --- SaveSystemLoading.cpp. False when there is no such save; else OnFinishLoading or OnFailLoading follows. ---

    static bool LoadGame(int elementSlot, int saveID, bool useSaveID);
    static bool LoadGame(int saveID) { return LoadGame(0, saveID, true); }
    static void LoadGame(const SaveFile& saveFile);
    void LoadSaveGame(const SaveFile& saveFile);
    static void LoadAutoSave();
    /// The last save, which the slots themselves tell.
    static bool ContinueGame();
    /// The newest save but for the autosave, whatever the tag.
    static bool ContinueGame(int tagID);
    /// For every later load.
    void SetSelectiveLoadOptions(const SelectiveLoad& selectiveLoad) { activeSelectiveLoad = selectiveLoad; }
    /// The global variables of another product's save.
    static void ImportGame(int elementSlot, int saveID, bool useSaveID);
    /// Whether that global variable is true in the text of a slot.
    static bool DoImportCheck(const std::string& fileData, int boolID);

    // --- SaveSystemScenes.cpp ---

    /// Begins the scene that has opened: places the player, restores what is remembered, and runs the scene's start.
    void InitAfterLoad(int saveID);
    /// Why the scene is starting, or about to.
    LoadingGame loadingGame() const { return _loadingGame; }
    /// Until all is as it was saved, or as the other player has left it.
    bool IsLoadUnderWay() const { return _loadingGame != LoadingGame::No || isRestoring; }
    bool IsInitialisingAfterLoad() const { return isInitialisingAfterLoad; }
    /// What is remembered of the open scene is back, and may be stored anew.
    bool HasSceneBegun() const { return hasSceneBegun; }
    /// A scene has opened, but nothing of what is remembered of it is there yet.
    void OnOpenScene() { hasSceneBegun = false; }
    /// The player is in the scene, whose scripts come next. Those who wanted to save on the way do so now.
    engine::Routine AwaitSavesAtStart();
    /// The scene that a load or a switch of players needs couldn't be opened: all is as it was before.
    void StayInScene();
    /// The record of a new game.
    void ClearAllData();

    // The records of the player characters. They move when another one is added.

    int CurrentPlayerID() const { return saveData.mainData.currentPlayerID; }
    void SetCurrentPlayerID(int playerID) { saveData.mainData.currentPlayerID = playerID; }
    void SetInitialPlayerID();
    /// Made when there is none yet. None for a player whom the settings don't know.
    PlayerData* GetPlayerData(int playerID);
    PlayerData* GetCurrentPlayerData() { return GetPlayerData(CurrentPlayerID()); }
    void SaveCurrentPlayerData();
    /// As things are now. The player may be none.
    void SavePlayerData(PlayerData& playerData, Player* player);
    /// Those of the active player are the ones that it carries; those of another are read anew each time.
    std::shared_ptr<InvCollection> GetItemsFromPlayer(int playerID);
    void AssignItemsToPlayer(const InvCollection& invCollection, int playerID);
    void AssignObjectivesToPlayer(std::string dataString, int playerID);
    /// Those of the other players who are in the scene.
    void SaveNonPlayerData(bool stopFollowCommands);

    // --- SaveSystemPlayers.cpp: players who come and go by their records. All may need several frames. ---

    engine::Routine AssignPlayerData(engine::Ref<Player> player);
    engine::Routine SpawnAllPlayers();
    engine::Routine SpawnFollowingPlayers();
    engine::Routine SpawnAllInactivePlayers();

    /// The game goes on there with that player. False when it stays where it is.
    bool SwitchToPlayerInDifferentScene(int playerID, int sceneIndex, bool doOverlay);
    bool SwitchToPlayerInDifferentScene(int playerID, const std::string& sceneName, bool doOverlay);

    int GetPlayerSceneIndex(int playerID) const; ///< -1 when there is no record
    std::string GetPlayerSceneName(int playerID) const;
    // The player must not be the active one. The callback, if any, comes in any case.
    void MoveInactivePlayerToCurrentScene(int playerID, TeleportPlayerStartMethod method, PlayerStart* newPlayerStart,
                                          std::function<void()> onComplete = {});
    void MoveInactivePlayer(int playerID, int newSceneIndex, TeleportPlayerStartMethod method,
                            int newPlayerStartConstantID, std::function<void()> onComplete = {});
    void MoveInactivePlayer(int playerID, const std::string& newSceneName, TeleportPlayerStartMethod method,
                            int newPlayerStartConstantID, std::function<void()> onComplete = {});

    /// To what the main camera showed.
    static void ReturnCameraData(const PlayerData& playerData, bool snapCamera);

    // --- SaveSystemText.cpp ---

    // The text of a slot: the saved game, "||", and the stored scenes. Nothing comes of one that is damaged or not
    // whole, but a warning.

    /// -1 when there is no divider.
    static int GetDivider(std::string_view text);
    static std::optional<SaveData> ExtractMainData(std::string_view text);
    static std::optional<std::vector<SingleLevelData>> ExtractSceneData(std::string_view text);

    /// As it was before it was compressed, if it was: the settings may have changed since. None when it is damaged.
    static std::optional<std::string> GetSlotText(const std::string& fileData);
    /// Empty, after a warning, when the text is too long for a save.
    static std::string CompressString(std::string_view text);
    static std::optional<std::string> DecompressString(std::string_view compressed);

    // --- SaveSystemVariables.cpp ---

    // Variables, as one text for each list. Those of the options are kept apart from the other global ones.

    using GVars = std::vector<std::shared_ptr<GVar>>;

    static std::string CreateVariablesData(const GVars& vars, bool isOptionsData, VariableLocation location);
    /// Gives the values to the variables themselves, or else to copies; answers those that have them.
    static GVars UnloadVariablesData(const std::string& data, bool updateExistingVars, const GVars& existingVars,
                                     bool fromOptions);
    /// Gives the values to the running game.
    static void AssignVariables(const std::string& runtimeVariablesData, bool fromOptions);
    /// The global variables as a save has them, without loading it; none when it can't be read.
    static void ExtractSaveFileVariables(const SaveFile& saveFile, const std::function<void(const GVars*)>& callback);

protected:
    void OnEnabled() override;

private:
    /// What a load has replaced, until its scene opens.
    struct GameBefore
    {
        int requestedSaveID;
        SaveData saveData;
        std::vector<SingleLevelData> rooms;
    };

    std::vector<SaveFile> foundSaveFiles;
    std::vector<SaveFile> foundImportFiles;
    SaveData saveData;
    SelectiveLoad activeSelectiveLoad;
    std::optional<SaveFile> requestedLoad; ///< whose data is being read
    std::optional<SaveFile> requestedImport;
    std::optional<GameBefore> gameBefore;
    int session = 0;      ///< another one for each game that begins or is loaded
    int lastPlayerID = 0; ///< before the switch to another one
    LoadingGame _loadingGame = LoadingGame::No;
    bool isRestoring = false; ///< a loaded game, or another player
    bool isInitialisingAfterLoad = false;
    bool hasSceneBegun = false;
    /// Whether the scene awaits a save before its scripts begin. Whoever is to save there shares it.
    std::shared_ptr<bool> holdsStart = std::make_shared<bool>(false);
    engine::Ref<engine::Texture> newScreenshot; ///< of the game that is being saved
    bool isSaving = false;
    bool isTakingSaveScreenshot = false;
    engine::RoutineRun sceneStart;

    /// Without a label the slot has its usual name.
    void UpdateSaveList(SaveFile saveFile, const std::string& newLabel);
    static void RememberLastSave(int saveID);
    void CompareSlotsWithOptions();

    engine::Routine PrepareSaveRoutine(int saveID, bool overwriteLabel, std::string newLabel);
    engine::Routine TakeSaveScreenshot();
    bool IsBetweenScenes() const;
    static engine::Texture* GetScreenshotTexture();
    void KeepScreenshot(SaveFile saveFile, bool wasSuccessful);
    static void FailSaving(int saveID);
    static bool IsScriptUnderWay();

    engine::Routine ReadSlot(SaveFile saveFile);
    void ReceiveDataToLoad(const SaveFile& saveFile, const std::string& fileData);
    void ReceiveDataToImport(const SaveFile& saveFile, const std::string& fileData);
    void KeepWhatIsLeftOut(SaveData& saved);
    void KeepPlayers(SaveData& saved, Player& ledPlayer);
    static void FailLoading(int saveID);
    static void KillActionLists();

    engine::Routine StartScene(int saveID);
    static void RemoveKeptPlayers();
    engine::Routine EnterScene();
    engine::Routine EnterSceneAsOtherPlayer();
    engine::Routine RestoreGame(int saveID);
    engine::Routine ReturnMainData();
    void OnAddSubScene(SubScene* subScene);
    const PlayerData* FindPlayerData(int playerID) const;
    bool IsActivePlayerToMove(int playerID) const;
    bool SwitchToPlayerInDifferentScene(int playerID, const std::function<bool()>& changeScene);
    void MovePlayer(int playerID, const std::function<void(PlayerData&)>& updatePosition,
                    std::function<void()> onComplete);
    engine::Routine UpdatePresence(int playerID, std::function<void()> onComplete);
};

} // namespace Vel
