/*
 * Holds the settings and the state of a player's stagger after a fall. Saving, loading and
 * disabling all go through EndStagger, which gives him his speeds back.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{
class Player;
class SaveFile;
} // namespace Vel

namespace Vel::Templates::SamplePlayer3D
{

/// Lets a player stagger after a deep fall.
class PlayerLand : public engine::Component
{
    REFLECT(PlayerLand, engine::Component, player, fallThreshold, landTrigger, slowMovementTime, slowMovementFactor)

public:
    engine::Ref<Player> player;
    float fallThreshold = 1.5f;       ///< units
    std::string landTrigger = "Land"; ///< of the player's animator
    float slowMovementTime = 0.7f;    ///< seconds
    // Scales the walking speed: 1 becomes 0.2 during the stagger.
    float slowMovementFactor = 0.2f;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    // Highest y in the current fall; minus infinity after a frame on the ground.
    float peakMidAirHeight = 0;
    bool isPlayingAnim = false;
    // Both speeds are taken when a stagger starts, and mean something only while isPlayingAnim is
    // set.
    float normalWalkSpeed = 0;
    float normalRunSpeed = 0;

    engine::Routine PlayLandAnim();
    void RestoreSpeed();
    void EndStagger();
    void OnBeforeSaving(int) { EndStagger(); }
    void OnBeforeLoading(SaveFile*) { EndStagger(); }
};

} // namespace Vel::Templates::SamplePlayer3D
