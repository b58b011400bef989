/*
 * Ties a player template to the player in the open scenes who carries its ID, and answers where
 * that player begins. A record is taken from the live player where there is one, and from the
 * template player otherwise. The starting scene is held by name or by number, with chooseSceneBy
 * saying which field counts, and a getter asked for the other form converts through the scene
 * changer.
 */
#include "characters/PlayerTemplate.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "persistence/PlayerData.h"

REGISTER_TYPE(Vel::PlayerTemplate)

namespace Vel
{

PlayerTemplate::PlayerTemplate(Player* player) : playerOb(player) {}

PlayerTemplate::PlayerTemplate(const std::vector<int>& usedIDs) : isDefault(usedIDs.empty())
{
    // One pass is enough only because the IDs ascend: 0, 1, 3 moves ID to 1 and then to 2, where
    // it stays. The order 1, 0 would end at 1, which is taken.
    for (const int usedID : usedIDs)
    {
        if (usedID == ID) ID++;
    }
}

bool PlayerTemplate::IsValid(bool /*warnIfNot*/) const
{
    return playerOb != nullptr;
}

Player* PlayerTemplate::GetSceneInstance() const
{
    for (Player* player : engine::scenes.FindAll<Player>())
    {
        if (player->id == ID && !player->IsLeaving()) return player;
    }
    return nullptr;
}

void PlayerTemplate::RemoveFromScene() const
{
    // Without a template player nothing is removed, even if somebody in the scene carries this ID.
    Player* player = IsValid(false) ? GetSceneInstance() : nullptr;
    if (player) player->RemoveFromScene(false);
}

// --- Its record ---

PlayerData PlayerTemplate::GetPlayerData() const
{
    PlayerData playerData;
    Player* player = GetSceneInstance();
    if (!player) return GetDefaultPlayerData();
    player->SaveData(playerData);
    return playerData;
}

PlayerData PlayerTemplate::GetDefaultPlayerData() const
{
    PlayerData playerData;
    if (playerOb) playerOb->SaveData(playerData);
    return playerData;
}

void PlayerTemplate::SetInitialPosition(PlayerData& playerData) const
{
    // The settings decide how a save refers to scenes, independently of chooseSceneBy, so the
    // getter may have to convert.
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->referenceScenesInSave == ChooseSceneBy::Name)
        playerData.UpdatePosition(StartingSceneName(), StartMethod(), startingPlayerStartID);
    else playerData.UpdatePosition(StartingSceneIndex(), StartMethod(), startingPlayerStartID);
}

// --- Where it begins ---

bool PlayerTemplate::IsGameDefault() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->GetDefaultPlayerID() == ID;
}

std::string PlayerTemplate::StartingSceneName() const
{
    if (IsGameDefault()) return {};

    const SceneChanger* scenes = KickStarter::sceneChanger();
    if (chooseSceneBy == ChooseSceneBy::Name) return startingSceneName;
    return scenes->IndexToName(startingSceneIndex);
}

void PlayerTemplate::SetStartingSceneName(const std::string& name)
{
    // Setting the name also makes it the field that counts; otherwise the getters would go on
    // using the old number.
    startingSceneName = name;
    chooseSceneBy = ChooseSceneBy::Name;
}

int PlayerTemplate::StartingSceneIndex() const
{
    if (IsGameDefault()) return -1;

    const SceneChanger* scenes = KickStarter::sceneChanger();
    if (chooseSceneBy == ChooseSceneBy::Number) return startingSceneIndex;
    return scenes->NameToIndex(startingSceneName);
}

void PlayerTemplate::SetStartingSceneIndex(int index)
{
    startingSceneIndex = index;
    chooseSceneBy = ChooseSceneBy::Number;
}

TeleportPlayerStartMethod PlayerTemplate::StartMethod() const
{
    using enum TeleportPlayerStartMethod;
    return useSceneDefaultPlayerStart ? SceneDefault : EnteredHere;
}

} // namespace Vel
