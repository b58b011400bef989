#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class AudioSource;
}

namespace Vel
{

class Soundtrack;

/// What a soundtrack has just played, on an object of its own, while it fades away under what comes next.
class MusicCrossfade : public engine::Component
{
    REFLECT(MusicCrossfade, engine::Component)

public:
    /// None when nothing sounds that could fade.
    static MusicCrossfade* FadeOut(Soundtrack& soundtrack, const engine::AudioSource* audioSourceToCopy,
                                   float fadeTime);

    /// Once a frame, by its soundtrack.
    void _Update();
    void Stop();

private:
    engine::Ref<engine::AudioSource> _audioSource;
    float fadeTime = 0; ///< what is left of it
    float originalFadeTime = 0;
    float originalVolume = 0;
};

} // namespace Vel
