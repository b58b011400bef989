#pragma once

namespace Vel
{

struct PlayerData;

/// What is recorded of a player who isn't the active one. None for the others, and for an ID below 0.
PlayerData* GetInactivePlayerData(int playerID);

} // namespace Vel
