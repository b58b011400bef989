/*
 * Stops the player by ordering a move to the place where they already are. If the object or its
 * Player component is missing, it only logs a warning.
 */
#include "game/services/scene/PlayerStopMove.h"
#include "characters/Player.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(PlayerStopMove)

void PlayerStopMove::StopMove()
{
    const engine::SceneObject* object = engine::scenes.FindObject("Player");
    auto* player = object ? object->GetComponent<Vel::Player>() : nullptr;
    if (player) player->MoveToPoint(player->GetTransform().GetPosition());
    else engine::LogWarning("There is no player to stop.");
}
