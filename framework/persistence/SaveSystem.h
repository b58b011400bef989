#pragma once
#include "engine/scene/Component.h"
#include "persistence/LoadingGame.h"
#include "persistence/SaveData.h"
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
class SaveFile;
class iFileFormatHandler;
enum class TeleportPlayerStartMethod;
enum class VariableLocation;
struct SaveData;
struct SingleLevelData;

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

    /// Begins the scene that has opened: places the player, restores what is remembered, and runs the scene's start.
    void InitAfterLoad(int saveID);
    /// Why the scene is starting, or about to.
    LoadingGame loadingGame() const { return _loadingGame; }
    bool IsInitialisingAfterLoad() const { return isInitialisingAfterLoad; }
    bool IsTakingSaveScreenshot() const { return isTakingSaveScreenshot; }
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

    /// Into slot 0.
    static void SaveAutoSave();

    // The text of a slot: the saved game, "||", and the stored scenes. Nothing comes of one that is damaged or not
    // whole, but a warning.

    /// -1 when there is no divider.
    static int GetDivider(std::string_view text);
    static std::optional<SaveData> ExtractMainData(std::string_view text);
    static std::optional<std::vector<SingleLevelData>> ExtractSceneData(std::string_view text);

    /// Empty, after a warning, when the text is too long for a save.
    static std::string CompressString(std::string_view text);
    static std::optional<std::string> DecompressString(std::string_view compressed);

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

private:
    SaveData saveData;
    LoadingGame _loadingGame = LoadingGame::No;
    bool isInitialisingAfterLoad = false;
    bool isTakingSaveScreenshot = false;

    engine::Routine StartScene();
    const PlayerData* FindPlayerData(int playerID) const;
    bool IsActivePlayerToMove(int playerID) const;
    bool SwitchToPlayerInDifferentScene(int playerID, const std::function<bool()>& changeScene);
    void MovePlayer(int playerID, const std::function<void(PlayerData&)>& updatePosition,
                    std::function<void()> onComplete);
    engine::Routine UpdatePresence(int playerID, std::function<void()> onComplete);
};

} // namespace Vel
