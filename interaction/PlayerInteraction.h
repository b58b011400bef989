#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Finds the hotspot under the cursor, and runs what the player does with it.
class PlayerInteraction : public engine::Component
{
    REFLECT(PlayerInteraction, engine::Component)

public:
    bool inPreInteractionCutscene = false; ///< the player turns to a hotspot before its script begins

    // Called by the frame driver
    void UpdateInteractionLabel() {}
    void UpdateInteraction() {}
    void UpdateInventory() {}

    void DeselectHotspot(bool /*isInstant*/) {}
    void StopMovingToHotspot() {}
};

} // namespace Vel
