#pragma once
#include "engine/scene/Component.h"
#include <functional>

namespace Vel
{

class Player;
class PlayerTemplate;

/// Brings player characters into the scene.
class PlayerSpawner : public engine::Component
{
    REFLECT(PlayerSpawner, engine::Component)

public:
    /// At the start of a scene: takes over a player who is in it, or else spawns the one whom the settings name.
    engine::Routine PreparePlayer();
    engine::Routine SpawnPlayerCo(PlayerTemplate* playerTemplate, std::function<void(Player*)> callback);
};

} // namespace Vel
