#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <memory>
#include <span>
#include <vector>

namespace engine
{

class AudioClip;
class MixerGroup;
struct Vector3;
class Voice;

/// Plays a clip at the place of its object, and any number of others over it. Sound goes on in real time, whatever the
/// game's time does. It ends when the source or its object is disabled.
class AudioSource : public Component
{
    REFLECT(AudioSource, Component, clip, volume, pitch, loop, mute, playOnStart, spatialBlend, nearDistance,
            ignoreListenerPause, mixerGroup)

public:
    float volume = 1;
    float pitch = 1; ///< 2 plays twice as fast and an octave higher
    bool loop = false;
    bool mute = false;        ///< silent, but time passes
    bool playOnStart = false; ///< whenever it is enabled
    float spatialBlend = 0;   ///< 0 sounds the same from everywhere, 1 comes from the object's place
    float nearDistance = 10;  ///< up to here it is as loud as it can be; beyond, half as loud at twice the distance
    bool ignoreListenerPause = false;
    Ref<MixerGroup> mixerGroup;

    /// Plays a clip from a point in the active scene, on an object of its own that is gone afterwards.
    static void PlayAtPoint(AudioClip* clip, const Vector3& point, float volume = 1);

    AudioClip* GetClip() const { return clip; }
    /// Another one than before ends the old one and begins at sample 0.
    void SetClip(AudioClip* newClip);

    /// From the sample position; nothing changes when the clip is playing already.
    void Play();
    /// Over everything else, with the volume and pitch of the source.
    void PlayOneShot(AudioClip* shotClip, float volumeScale = 1);
    /// Ends one-shots too, and goes back to sample 0.
    void Stop();
    /// Holds the clip where it is, until `Play`; one-shots go on.
    void Pause();

    /// Until the clip and all one-shots have ended, also while the listener's pause or the platform holds them.
    bool IsPlaying() const;

    /// 0 when the clip has ended.
    int GetSamplePosition() const;
    void SetSamplePosition(int sample);

    /// What it has just played, at its volume: the first channel, the newest sample last.
    void GetOutput(std::span<float> samples) const;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct OneShot
    {
        std::shared_ptr<Voice> voice;
        float volumeScale;
    };

    Ref<AudioClip> clip;
    std::shared_ptr<Voice> voice; ///< of the clip
    std::vector<OneShot> oneShots;
    int startSample = 0;
    bool isTemporary = false;

    bool IsClipPlaying() const;
    bool CanPlay() const;
    void StartClip(int sample);
    void Apply();
};

} // namespace engine
