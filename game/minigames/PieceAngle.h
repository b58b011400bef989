#pragma once

namespace engine
{
class Transform;
}

namespace Tinmoor2::MiniGames
{

/// How far a piece is turned clockwise, from 0 up to 360 degrees. Whole steps give exact angles.
float GetPieceAngle(const engine::Transform& piece);

/// Whether turns by this step lead there. Steps and the start are anticlockwise.
bool CanTurnTo(float angle, float start, float step);

} // namespace Tinmoor2::MiniGames
