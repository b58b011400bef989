#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <functional>

namespace Vel
{

class Player;
class PlayerTemplate;
struct PlayerData;

/// Brings player characters into the scene, and takes them out of it, as their records say. What it does may need
/// several frames; callbacks may be none.
class PlayerSpawner : public engine::Component
{
    REFLECT(PlayerSpawner, engine::Component)

public:
    using PlayerCallback = std::function<void(Player*)>;

    /// At the start of a scene: takes over a player who is in it, or else spawns the one whom the settings name.
    engine::Routine PreparePlayer();

    void SpawnPlayer(PlayerTemplate* playerTemplate, PlayerCallback callback);
    /// The callback gets none when there is nothing to spawn.
    engine::Routine SpawnPlayerCo(PlayerTemplate* playerTemplate, PlayerCallback callback);
    /// As recorded. It is spawned unless it is there already.
    engine::Routine SpawnPlayerWithData(PlayerTemplate* playerTemplate, bool makeActivePlayer, PlayerCallback callback);
    engine::Routine SpawnPlayerWithData(PlayerTemplate* playerTemplate, engine::Ref<engine::Scene> scene,
                                        PlayerCallback callback);

    /// The player is in an open scene if its record says so.
    void UpdatePlayerPresenceInScene(int playerID, std::function<void()> callback);
    engine::Routine UpdatePlayerPresenceInSceneCo(int playerID);
    /// One who follows the active player enters the scene behind it.
    engine::Routine SpawnPlayerIfFollowingActive(int playerID);

    /// What the ID of a player begins with who was placed in the open scene.
    static int LocalPlayerID();

private:
    engine::Routine AdoptLocalPlayer();
    engine::Routine RunThen(engine::Routine routine, std::function<void()> callback);
    static bool IsInCurrentScene(const PlayerData& playerData);
};

} // namespace Vel
