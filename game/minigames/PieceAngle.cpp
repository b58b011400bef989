/*
 * Mirrors the local z rotation, so 90 becomes 270, and keeps 0 from becoming 360.
 */
#include "game/minigames/PieceAngle.h"
#include "engine/scene/Transform.h"

float Tinmoor2::MiniGames::GetPieceAngle(const engine::Transform& piece)
{
    const float rotation = piece.GetLocalEuler().z;
    return rotation == 0 ? 0 : 360 - rotation;
}
