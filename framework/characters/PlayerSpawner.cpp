#include "characters/PlayerSpawner.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include <algorithm>

REGISTER_TYPE(Vel::PlayerSpawner)

namespace Vel
{

namespace
{

/// The scene's own player goes first, before one who has come from another scene.
Player* FindPresentPlayer()
{
    const std::vector<Player*> players = engine::scenes.FindAll<Player>();
    const int localID = -2 - SceneChanger::CurrentSceneIndex();
    for (const int id : {localID, -1})
    {
        const auto found = std::ranges::find(players, id, &Player::id);
        if (found == players.end()) continue;

        (*found)->id = localID;
        return *found;
    }
    return players.empty() ? nullptr : players.front();
}

} // namespace

engine::Routine PlayerSpawner::PreparePlayer()
{
    SettingsManager* settings = KickStarter::settingsManager();
    if (settings->playerSwitching == PlayerSwitching::DoNotAllow)
    {
        if (Player* player = FindPresentPlayer())
        {
            KickStarter::SetPlayer(player);
            co_return;
        }
    }
    PlayerTemplate* playerTemplate = settings->GetPlayerTemplate(KickStarter::saveSystem()->CurrentPlayerID());
    Player* present = playerTemplate ? playerTemplate->GetSceneInstance() : nullptr;
    if (present) KickStarter::SetPlayer(present);
    else co_await SpawnPlayerCo(playerTemplate, &KickStarter::SetPlayer);

    if (!KickStarter::player() && settings->movementMethod != MovementMethod::None)
        VelDebug::LogWarning("No Player found - this can be assigned in the Settings Manager.");
}

engine::Routine PlayerSpawner::SpawnPlayerCo(PlayerTemplate* playerTemplate, std::function<void(Player*)> callback)
{
    if (!playerTemplate || !playerTemplate->playerOb) co_return;

    Player* player = engine::scenes.Instantiate(playerTemplate->playerOb->Owner()).GetComponent<Player>();
    player->id = playerTemplate->ID;
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnPlayerSpawn(player);
    callback(player);
}

} // namespace Vel
