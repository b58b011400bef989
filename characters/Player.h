#pragma once
#include "characters/NPC.h"

namespace Vel
{

/// A character whom the player controls, or could.
class Player : public NPC
{
    REFLECT(Player, NPC, id, jumpSpeed)

public:
    int id = -1; ///< below -1 for one placed in a scene, 0 or more for one of the settings' list
    float jumpSpeed = 4;

    int ID() const { return id; }
    bool IsPlayer() const override { return true; }
    bool IsLocalPlayer() const { return id < -1; }
    /// None when this player has no view of its own.
    engine::Transform* FirstPersonCamera() const { return nullptr; }
};

} // namespace Vel
