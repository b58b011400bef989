#include "game/minigames/PieceAngle.h"
#include "engine/scene/Transform.h"
#include <algorithm>
#include <cmath>
#include <ranges>

float Tinmoor2::MiniGames::GetPieceAngle(const engine::Transform& piece)
{
    const float rotation = piece.GetLocalEuler().z;
    return rotation == 0 ? 0 : 360 - rotation;
}

bool Tinmoor2::MiniGames::CanTurnTo(float angle, float start, float step)
{
    if (angle < 0 || angle >= 360) return false;

    const auto isThere = [=](int turns)
    { return std::abs(std::remainder(start + step * static_cast<float>(turns) + angle, 360.0f)) < 0.01f; };
    return std::ranges::any_of(std::views::iota(0, 360), isThere);
}
