/*
 * Puts players into scenes as their records say and settles who is active when a scene starts.
 * PreparePlayer lets the save system spawn its players, then adopts the scene's own player or
 * spawns the current one, and finally brings the followers unless a saved game was loaded. A
 * player who isn't there yet is made by SpawnPlayerCo, which sets its ID before announcing it; the
 * record is loaded afterwards, as it is looked up by that ID. Presence follows from comparing the
 * record's scene with the open one, by name or by index, so a record must be changed before the
 * presence is updated.
 */
#include "characters/PlayerSpawner.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include <algorithm>
#include <filesystem>
#include <limits>

REGISTER_TYPE(Vel::PlayerSpawner)

namespace Vel
{
namespace
{

/// The number by which saves know a scene's own player. Over the name's UTF-16 units, even and odd ones apart.
int HashSceneName(const std::string& name)
{
    // A name of one unit leaves the second hash as it began: "A" gives 177636 and 5381, which
    // combine to 372029405. The unsigned arithmetic wraps on overflow. The result must stay the
    // same for a given name, or saved IDs would no longer match.
    std::uint32_t hashes[] = {5381, 5381};
    std::size_t index = 0;
    for (const char16_t unit : std::filesystem::path(std::u8string(name.begin(), name.end())).u16string())
    {
        std::uint32_t& hash = hashes[index++ % 2];
        hash = hash * 33 ^ unit;
    }
    return static_cast<int>(hashes[0] + hashes[1] * 1566083941u);
}

bool ReferencesScenesByName()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->referenceScenesInSave == ChooseSceneBy::Name;
}

} // namespace

// For a scene index from 0 up the result is -2 or lower, index 3 giving -5. That keeps it apart
// from -1, which AdoptLocalPlayer takes for a placed player without a number, and from the IDs of
// players who aren't local.
int PlayerSpawner::LocalPlayerID()
{
    if (!ReferencesScenesByName()) return -2 - SceneChanger::CurrentSceneIndex();
    const std::int64_t hash = HashSceneName(SceneChanger::CurrentSceneName());
    // In 64 bits neither the absolute value nor the subtraction can overflow. A hash of
    // -2147483648 leads to -2147483650, which is then raised to the lowest int.
    return static_cast<int>(std::max<std::int64_t>(-2 - std::abs(hash), std::numeric_limits<int>::min()));
}

// --- The start of a scene ---

engine::Routine PlayerSpawner::PreparePlayer()
{
    SettingsManager* settings = KickStarter::settingsManager();
    SaveSystem* saves = KickStarter::saveSystem();
    // Comes first, so that the steps below find the players spawned here instead of making them
    // again.
    co_await saves->SpawnAllPlayers();

    if (settings->playerSwitching == PlayerSwitching::DoNotAllow) co_await AdoptLocalPlayer();
    else
    {
        for (const Player* player : engine::scenes.FindAll<Player>())
        {
            // With switching on, a negative ID marks a player placed in the scene. It gets a
            // warning but stays where it is.
            if (player->ID() >= 0) continue;
            VelDebug::LogWarning("Local Player " + player->GetName(0) + " found in scene " + player->GetScene()->name +
                                     ". This is not allowed when Player Switching is enabled - in this mode, Players "
                                     "can only be spawned in.",
                                 player);
        }
        if (PlayerTemplate* playerTemplate = settings->GetPlayerTemplate(saves->CurrentPlayerID()))
            co_await SpawnPlayerWithData(playerTemplate, true, {});
    }

    Player* player = KickStarter::player();
    if (player)
    {
        player->EndPath();
        player->Halt(false);
    }
    else if (settings->movementMethod != MovementMethod::None)
        VelDebug::LogWarning("No Player found - this can be assigned in the Settings Manager.");

    // Only who comes from another scene: the others are as they were left here, or as they were saved.
    const LoadingGame reason = saves->loadingGame();
    if (player && !player->IsLocalPlayer() && reason == LoadingGame::No) player->OnInitialiseScene();

    // A saved game says where each of them is.
    const bool isOfSave = reason == LoadingGame::InSameScene || reason == LoadingGame::InNewScene;
    if (!isOfSave) co_await saves->SpawnFollowingPlayers();
}

/// The scene's own player goes first, before one who has come from another scene.
engine::Routine PlayerSpawner::AdoptLocalPlayer()
{
    // Looks for the local ID, then for -1, then takes whichever player comes first, and spawns one
    // from the settings only if there is none. In scene index 2 that means -4, then -1, whose
    // owner is renumbered to -4 before it becomes the active player.
    const std::vector<Player*> players = engine::scenes.FindAll<Player>();
    const int localID = LocalPlayerID();
    const auto find = [&](int id)
    {
        const auto found = std::ranges::find(players, id, &Player::id);
        return found == players.end() ? nullptr : *found;
    };
    if (Player* known = find(localID)) KickStarter::SetPlayer(known);
    else if (const engine::Ref<Player> placed = find(-1))
    {
        co_await placed->SetID(localID);
        KickStarter::SetPlayer(placed);
    }
    else if (!players.empty()) KickStarter::SetPlayer(players.front());
    else
    {
        co_await SpawnPlayerCo(KickStarter::settingsManager()->PlayerTemplate(),
                               [](Player* player)
                               {
                                   if (player) KickStarter::SetPlayer(player);
                               });
    }
}

// --- Spawning ---

void PlayerSpawner::SpawnPlayer(PlayerTemplate* playerTemplate, PlayerCallback callback)
{
    StartRoutine(SpawnPlayerCo(playerTemplate, std::move(callback)));
}

engine::Routine PlayerSpawner::SpawnPlayerCo(PlayerTemplate* playerTemplate, PlayerCallback callback)
{
    if (!playerTemplate || !playerTemplate->playerOb)
    {
        if (callback) callback(nullptr);
        co_return;
    }
    const engine::SceneObject& original = playerTemplate->playerOb->Owner();
    engine::SceneObject& object = engine::scenes.Instantiate(original);
    object.name = original.name;
    const engine::Ref<Player> player = object.GetComponent<Player>();
    const int id = playerTemplate->ID;
    co_await player->SetID(id);
    // SetID may take several frames, in which the player can be destroyed. Then neither the event
    // nor the callback follows, and a caller's variable stays empty.
    if (!player) co_return;

    const std::string place = id >= 0 ? "" : " into scene " + player->GetScene()->name;
    VelDebug::Log("Spawned instance of Player '" + player->GetName(0) + "'" + place + ".", player);
    // Listeners run before the callback, so when AdoptLocalPlayer spawns a player, its call of
    // SetPlayer comes only after them.
    EventManager::Call_OnPlayerSpawn(player);
    if (callback) callback(player);
}

engine::Routine PlayerSpawner::SpawnPlayerWithData(PlayerTemplate* playerTemplate, bool makeActivePlayer,
                                                   PlayerCallback callback)
{
    engine::Ref<Player> player;
    if (playerTemplate && playerTemplate->IsValid(true))
    {
        player = playerTemplate->GetSceneInstance();
        // The lambda writes to a local variable of this routine, which stays alive because the
        // spawning is awaited here.
        if (!player) co_await SpawnPlayerCo(playerTemplate, [&player](Player* spawned) { player = spawned; });
    }
    if (player && makeActivePlayer) KickStarter::SetPlayer(player);

    PlayerData* playerData = player ? KickStarter::saveSystem()->GetPlayerData(player->ID()) : nullptr;
    if (playerData) co_await player->LoadData(*playerData);
    // Without a record the callback gets none, even though the player is in the scene and may have
    // become the active one. The overload for a scene passes the player on either way.
    if (callback) callback(playerData ? player.Get() : nullptr);
}

engine::Routine PlayerSpawner::SpawnPlayerWithData(PlayerTemplate* playerTemplate, engine::Ref<engine::Scene> scene,
                                                   PlayerCallback callback)
{
    engine::Ref<Player> player;
    if (playerTemplate && playerTemplate->IsValid(true))
    {
        player = playerTemplate->GetSceneInstance();
        if (!player) co_await SpawnPlayerCo(playerTemplate, [&player](Player* spawned) { player = spawned; });
    }
    // The move comes before loading, so the record is applied to a player who already stands in
    // its own scene.
    if (player && scene) engine::scenes.Move(player->Owner(), *scene);

    PlayerData* playerData = player ? KickStarter::saveSystem()->GetPlayerData(player->ID()) : nullptr;
    if (playerData) co_await player->LoadData(*playerData);
    if (callback) callback(player);
}

// --- Who is in the scene ---

bool PlayerSpawner::IsInCurrentScene(const PlayerData& playerData)
{
    if (ReferencesScenesByName()) return playerData.currentSceneName == SceneChanger::CurrentSceneName();
    return playerData.currentScene == SceneChanger::CurrentSceneIndex();
}

void PlayerSpawner::UpdatePlayerPresenceInScene(int playerID, std::function<void()> callback)
{
    StartRoutine(RunThen(UpdatePlayerPresenceInSceneCo(playerID), std::move(callback)));
}

// Both parameters are taken by value, so they live in the routine's frame; references to the
// caller's could dangle once it waits. The callback also runs when the awaited routine found
// nothing to do.
engine::Routine PlayerSpawner::RunThen(engine::Routine routine, std::function<void()> callback)
{
    co_await routine;
    if (callback) callback();
}

engine::Routine PlayerSpawner::UpdatePlayerPresenceInSceneCo(int playerID)
{
    PlayerTemplate* playerTemplate = KickStarter::settingsManager()->GetPlayerTemplate(playerID);
    SaveSystem* saves = KickStarter::saveSystem();
    const PlayerData* playerData = playerTemplate ? saves->GetPlayerData(playerID) : nullptr;
    if (!playerData) co_return;

    // The current player belongs here whatever its record says. With scene 2 open, another one
    // recorded in scene 4 goes into that sub-scene if it is open too, and is removed otherwise.
    if (playerID == saves->CurrentPlayerID() || IsInCurrentScene(*playerData))
    {
        co_await SpawnPlayerWithData(playerTemplate, false, {});
        co_return;
    }
    const SceneChanger* scenes = KickStarter::sceneChanger();
    const SubScene* subScene = ReferencesScenesByName() ? scenes->GetSubScene(playerData->currentSceneName)
                                                        : scenes->GetSubScene(playerData->currentScene);
    if (subScene) co_await SpawnPlayerWithData(playerTemplate, engine::Ref<engine::Scene>(subScene->GetScene()), {});
    else playerTemplate->RemoveFromScene();
}

engine::Routine PlayerSpawner::SpawnPlayerIfFollowingActive(int playerID)
{
    SaveSystem* saves = KickStarter::saveSystem();
    PlayerData* playerData = saves->GetPlayerData(playerID);
    if (!playerData || playerID == saves->CurrentPlayerID() || IsInCurrentScene(*playerData)) co_return;
    if (!playerData->followTargetIsPlayer || !playerData->followAcrossScenes) co_return;

    playerData->ClearPathData();
    // The record is moved first, so that UpdatePlayerPresenceInSceneCo finds the follower in the
    // current scene and spawns it rather than taking it out.
    if (ReferencesScenesByName())
        playerData->UpdatePosition(SceneChanger::CurrentSceneName(), TeleportPlayerStartMethod::BasedOnPrevious, 0);
    else playerData->UpdatePosition(SceneChanger::CurrentSceneIndex(), TeleportPlayerStartMethod::BasedOnPrevious, 0);
    co_await UpdatePlayerPresenceInSceneCo(playerID);

    const PlayerTemplate* playerTemplate = KickStarter::settingsManager()->GetPlayerTemplate(playerID);
    // Only after its record is loaded does the follower enter the scene, by the same call that
    // PreparePlayer makes for an active player who comes from elsewhere.
    if (Player* follower = playerTemplate ? playerTemplate->GetSceneInstance() : nullptr) follower->OnInitialiseScene();
}

} // namespace Vel
