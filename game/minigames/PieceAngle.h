#pragma once

namespace engine
{
class Transform;
}

namespace Tinmoor2::MiniGames
{

/// How far a piece is turned clockwise, from 0 up to 360 degrees. Whole steps give exact angles.
float GetPieceAngle(const engine::Transform& piece);

} // namespace Tinmoor2::MiniGames
