#pragma once
#include "engine/scene/SceneObject.h"

namespace Tinmoor2::MiniGames
{

/// The piece of this class that lies in the place, perhaps beside a decoration; none when there is none.
template <class Piece>
Piece* FindPieceIn(const engine::SceneObject& place)
{
    for (const auto& child : place.GetChildren())
    {
        if (Piece* piece = child->GetComponent<Piece>()) return piece;
    }
    return nullptr;
}

} // namespace Tinmoor2::MiniGames
