#pragma once
#include "characters/NPC.h"
#include "characters/PlayerMoveLock.h"
#include "engine/core/Ref.h"

namespace Vel
{

class DetectHotspots;

/// A character whom the player controls, or could.
class Player : public NPC
{
    REFLECT(Player, NPC, id, jumpSpeed)

public:
    int id = -1; ///< below -1 for one placed in a scene, 0 or more for one of the settings' list
    float jumpSpeed = 4;
    engine::Ref<DetectHotspots> hotspotDetector;

    // Directions in which the player can't be moved directly
    bool upMovementLocked = false;
    bool downMovementLocked = false;
    bool leftMovementLocked = false;
    bool rightMovementLocked = false;
    PlayerMoveLock runningLocked = PlayerMoveLock::Free;
    bool toggleRun = false;     ///< runs where it would walk
    bool freeAimLocked = false; ///< can't look around
    bool lockedPath = false;    ///< is moved along a path

    bool AllDirectionsLocked() const
    {
        return upMovementLocked && downMovementLocked && leftMovementLocked && rightMovementLocked;
    }

    int ID() const { return id; }
    bool IsPlayer() const override { return true; }
    bool IsActivePlayer() const override;
    bool IsLocalPlayer() const { return id < -1; }
    /// At the end of the frame, unless told to do so at once.
    void RemoveFromScene(bool immediately);
    /// None when this player has no view of its own.
    engine::Transform* FirstPersonCamera() const { return nullptr; }
};

} // namespace Vel
