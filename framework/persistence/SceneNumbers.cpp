/*
 * Translates the scene numbers in a loaded save into those of the running build, by way of the
 * scene names. Renew first fills a map from old number to name, using the save's own list or,
 * without one, its rooms and current player, and then rewrites the numbers in place. The map must
 * be complete before the first rewrite, as its keys are the old numbers.
 */
#include "persistence/SceneNumbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "kernel/SceneInfo.h"
#include <algorithm>

namespace Vel
{

void SceneNumbers::Renew(SaveData& saveData, std::vector<SingleLevelData>& rooms)
{
    SceneNumbers numbers;
    MainData& mainData = saveData.mainData;
    // A name's place in the list is its old number: "Menu", "Town" gives 0 and 1.
    for (const std::string& name : mainData.sceneNames)
        numbers.names.emplace(static_cast<int>(numbers.names.size()), name);
    if (mainData.sceneNames.empty()) numbers.LearnFromOlderSave(saveData, rooms);

    for (SingleLevelData& room : rooms)
        numbers.Renew(room.sceneNumber);
    numbers.Renew(mainData.previousSceneIndex);
    numbers.RenewPlayerID(mainData.currentPlayerID);
    for (PlayerData& player : saveData.playerData)
    {
        numbers.Renew(player.currentScene);
        numbers.Renew(player.previousScene);
        numbers.RenewPlayerID(player.playerID);
        player.openSubScenes = numbers.RenewList(player.openSubScenes);
    }
}

/// Where a number and a name are sure to belong together.
void SceneNumbers::LearnFromOlderSave(const SaveData& saveData, const std::vector<SingleLevelData>& rooms)
{
    for (const SingleLevelData& room : rooms)
        names[room.sceneNumber] = room.sceneName;
    const auto current =
        std::ranges::find(saveData.playerData, saveData.mainData.currentPlayerID, &PlayerData::playerID);
    if (current != saveData.playerData.end()) names[current->currentScene] = current->currentSceneName;
}

// Negative and unlisted numbers stay. Say the save knew 0 Menu, 1 Town and 2 Cave, and the build
// has no Town: 1 stays if a new name, Village, is at place 1, but becomes -1 if Cave is there.
void SceneNumbers::Renew(int& number) const
{
    const auto found = names.find(number);
    if (number < 0 || found == names.end()) return;

    const int newNumber = engine::scenes.GetBuildIndex(found->second);
    if (newNumber >= 0)
    {
        number = newNumber;
        return;
    }
    // It may have another name now, unless its place is that of another scene.
    const std::vector<std::string>& scenes = engine::scenes.GetBuildScenes();
    const auto isAtItsPlace = [&](const auto& other)
    { return number < std::ssize(scenes) && other.second == scenes[number]; };
    if (std::ranges::any_of(names, isAtItsPlace)) number = -1;
}

/// That of a scene's own player comes from the scene's number.
void SceneNumbers::RenewPlayerID(int& playerID) const
{
    if (playerID > -2 || SceneInfo::ScenesGoByName()) return;

    // ID -2 stands for scene 0 and -5 for scene 3. A lost scene gives number -1 and so ID -1,
    // which stands for no scene.
    int number = -2 - playerID;
    Renew(number);
    playerID = -2 - number;
}

std::string SceneNumbers::RenewList(const std::string& numbers) const
{
    std::vector<std::string> renewed;
    for (const std::string& text : engine::Split(numbers, "|"))
    {
        std::optional<int> number = engine::ParseInt(text);
        if (number) Renew(*number);
        // Entries that are no numbers pass through as they are.
        renewed.push_back(number ? std::to_string(*number) : text);
    }
    return engine::Join(renewed, "|");
}

} // namespace Vel
