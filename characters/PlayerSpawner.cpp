/*
 * Spawns a player from a template and hands it to a callback.
 */
#include "characters/PlayerSpawner.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(Vel::PlayerSpawner)

namespace Vel
{

engine::Routine PlayerSpawner::SpawnPlayerCo(PlayerTemplate* playerTemplate, std::function<void(Player*)> callback)
{
    // Without a template or a player in it, the routine ends and the callback is never called.
    if (!playerTemplate || !playerTemplate->playerOb) co_return;

    callback(engine::scenes.Instantiate(playerTemplate->playerOb->Owner()).GetComponent<Player>());
}

} // namespace Vel
