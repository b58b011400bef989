#pragma once
#include "engine/scene/Component.h"
#include "speech/SoundType.h"

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

namespace Vel
{

/// A source of sound whose volume follows the player's options.
class Sound : public engine::Component
{
    REFLECT(Sound, engine::Component, soundType, playWhilePaused)

public:
    SoundType soundType = SoundType::SFX;
    bool playWhilePaused = false;

    engine::AudioSource* audioSource() const;
    void Play(bool loop);
    void Play(engine::AudioClip* clip, bool loop, int timeSamples = 0);
    void Stop();
    bool IsPlaying() const;
    /// Once a frame.
    virtual void _Update() {}
    /// When the scene is left: one that would outlast it and is silent goes.
    void TryDestroy() {}
    /// Applies the player's option anew.
    void SetMaxVolume() {}
};

} // namespace Vel
