#pragma once
#include "navigation/Marker.h"

namespace Vel
{

class _Camera;

/// Where the player stands when a scene starts.
class PlayerStart : public Marker
{
    REFLECT(PlayerStart, Marker, cameraOnStart)

public:
    engine::Ref<_Camera> cameraOnStart; ///< the view that the scene starts with

    /// Whether it is meant for a player who comes from the scene where this one was.
    bool MatchesPreviousScene(int /*playerID*/, bool /*canAcceptEmpty*/) const { return false; }
    void PlacePlayerAt() {}
};

} // namespace Vel
