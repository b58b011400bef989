#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

namespace Vel
{

class Char;
class Sound;
class Surface;

enum class FootstepPlayMethod
{
    Automatically, ///< from time to time while the character moves
    ViaAnimationEvents
};
ENUM_NAMES(FootstepPlayMethod, Automatically, ViaAnimationEvents)

/// The steps of a character, which sound as the ground does that it walks on. The last part of the name of the ground's
/// material, after an underscore, is the label of its `Surface`.
class FootstepSounds : public engine::Component
{
    REFLECT(FootstepSounds, engine::Component, soundToPlayFrom, footstepPlayMethod, character, doGroundedCheck,
            doMovementCheck, autoDetectSurface, raycastLength, layerMask, pitchVariance, volumeVariance,
            walkSeparationTime, runSeparationTime)
    REFLECT_OPERATIONS(PlayFootstep)

public:
    engine::Ref<Sound> soundToPlayFrom; ///< else an audio source on the same object
    FootstepPlayMethod footstepPlayMethod = FootstepPlayMethod::ViaAnimationEvents;
    engine::Ref<Char> character;  ///< the one on the same object when none is set
    bool doGroundedCheck = false; ///< silent in the air
    bool doMovementCheck = true;  ///< silent while it stands
    bool autoDetectSurface = true;
    float raycastLength = 0.5f;         ///< how far below its feet the ground may be
    std::vector<std::string> layerMask; ///< names of the layers that the ground is on
    float pitchVariance = 0;            ///< up to so much higher or lower
    float volumeVariance = 0;           ///< up to so much softer
    float walkSeparationTime = 0.5f;    ///< seconds from step to step
    float runSeparationTime = 0.25f;

    /// One step, now.
    void PlayFootstep();

    Surface* CurrentSurface() const { return currentSurface; }
    void SetCurrentSurface(Surface* surface) { currentSurface = surface; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    engine::Ref<engine::AudioSource> audioSource;
    engine::Ref<Surface> currentSurface;
    int lastIndex = 0; ///< of the clip that played last
    float delayTime = 0;

    void RequestSurface();
    engine::Collider* FindGround(engine::LayerMask mask) const;
    void PlaySound(const std::vector<engine::Ref<engine::AudioClip>>& clips, bool isWalkingSound);
};

} // namespace Vel
