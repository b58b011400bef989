#pragma once
#include "engine/core/Event.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <map>
#include <memory>

namespace engine
{

class Texture;
class VideoClip;
class VideoPlayback;

/// Where a film is seen.
enum class VideoTarget
{
    Texture,  ///< nowhere by itself: others show its texture
    Renderer, ///< on the material of its object's renderer
    Screen    ///< over everything, as large as fits
};
ENUM_NAMES(VideoTarget, Texture, Renderer, Screen)

/// Plays a film, in real time.
class VideoPlayer : public Component
{
    REFLECT(VideoPlayer, Component, clip, target, alpha, loop, playOnStart)

public:
    VideoTarget target = VideoTarget::Texture;
    float alpha = 1; ///< on the screen
    bool loop = false;
    bool playOnStart = false;

    Event<void(VideoPlayer& player)> prepared; ///< from then on it plays without delay

    VideoPlayer();
    ~VideoPlayer() override;

    VideoClip* GetClip() const { return clip; }
    /// Another one than before ends the old one.
    void SetClip(VideoClip* newClip);

    void Prepare();
    bool IsPrepared() const;
    /// Goes on where it is; prepares first where that is still to be done.
    void Play();
    void Pause();
    /// Back to the start, and no longer prepared.
    void Stop();
    bool IsPlaying() const;
    /// From `Prepare` or `Play` until `Stop`, unless its film is missing or can't be read.
    bool HasFilm() const;

    double GetTime() const; ///< in seconds
    void SetTime(double seconds);
    long GetFrame() const; ///< the number of the picture, from 0
    void SetVolume(int soundTrack, float volume);

    /// None before it is prepared.
    Texture* GetTexture() const;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnGui() override;
    void OnDisabled() override;

private:
    Ref<VideoClip> clip;
    std::unique_ptr<VideoPlayback> playback;
    double startTime = 0;
    std::map<int, float> volumes; ///< by sound track
    bool isAnnounced = false;
};

} // namespace engine
