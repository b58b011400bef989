/*
 * Lets the controller play the sounds of the repair and wait for the one on which its next step
 * depends.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

class InstrumentsSoundController : public engine::Component
{
    REFLECT(InstrumentsSoundController, engine::Component, _clickSound, _takeSound, _ejectSound)
    NEEDS(_sound)

public:
    void PlayClickSound();
    /// Tells when it is over.
    void PlayTakeSound(engine::Reaction onComplete);
    void PlayEjectSound();

private:
    engine::Ref<engine::AudioClip> _clickSound;
    engine::Ref<engine::AudioClip> _takeSound;
    engine::Ref<engine::AudioClip> _ejectSound;
    engine::Ref<Vel::Sound> _sound;

    // Asks _sound rather than the clip, so the reaction comes once IsPlaying gives false.
    engine::Routine WaitUntillIsPlaying(engine::Reaction onComplete);
};

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
