#pragma once
#include "engine/core/Deferred.h"
#include "engine/core/Ref.h"
#include "engine/graphics/Picture.h"
#include <string>
#include <vector>

namespace engine
{

class FilmSound;
class Texture;
class VideoClip;
class VideoStream;
class Voice;

/// A film while it plays. Its pictures and its sound are read beside the game.
class VideoPlayback
{
public:
    bool loop = false;
    bool isMovie = false; ///< it fills the screen, and is heard while all other sounds wait

    explicit VideoPlayback(const VideoClip& clip);
    ~VideoPlayback();
    VideoPlayback(const VideoPlayback&) = delete;
    VideoPlayback& operator=(const VideoPlayback&) = delete;

    /// Once the picture of the current time is there.
    bool IsPrepared() const { return isPrepared; }
    bool HasFailed() const { return hasFailed; } ///< it can't be played, as the log says

    /// As soon as it is prepared.
    void Play();
    void Pause();
    bool IsPlaying() const { return isPlaying; }

    double GetTime() const { return time; } ///< in seconds
    void SetTime(double newTime);
    void SetVolume(int soundTrack, float volume);

    Texture& GetTexture() const { return *texture; }

    /// Once a frame.
    void Update(double seconds);

private:
    struct Opened
    {
        std::shared_ptr<VideoStream> stream;
        std::vector<std::shared_ptr<FilmSound>> sounds; ///< none for one that can't be read
        std::string fault;
    };

    Deferred<Opened> opening;
    Opened opened;
    Deferred<Picture> reading;
    Ref<Texture> texture;
    std::vector<std::shared_ptr<Voice>> voices; ///< while it plays
    std::vector<float> volumes;
    double length;
    double time = 0;
    double readTime = -1; ///< of the picture that is read or shown
    double pictureLength;
    bool isPrepared = false;
    bool hasFailed = false;
    bool isPlaying = false;

    static Opened Open(const std::string& file, int soundTracks);
    void Advance(double seconds);
    void StartSound();
    void ReadPicture();
    void Show(Picture picture);
};

} // namespace engine
