#pragma once
#include "engine/graphics/Picture.h"
#include "engine/video/MediaTrack.h"

struct SwsContext;

namespace engine
{

/// A video file that is read picture by picture. It may be used in any thread, but only in one at a time.
class VideoStream
{
public:
    /// None sets `fault`.
    static std::shared_ptr<VideoStream> Open(const std::filesystem::path& file, std::string& fault);

    ~VideoStream();
    VideoStream(const VideoStream&) = delete;
    VideoStream& operator=(const VideoStream&) = delete;

    int GetWidth() const;
    int GetHeight() const;
    double GetLength() const { return track->GetLength(); } ///< in seconds
    double GetFrameRate() const { return track->GetFrameRate(); }
    int GetSoundTrackCount() const { return track->GetSoundTrackCount(); }

    /// What is shown at this time; without pixels when that is the picture of the last call.
    Picture Read(double time);

private:
    std::unique_ptr<MediaTrack> track;
    SwsContext* converter = nullptr;
    AVFrame* shown;
    AVFrame* next; ///< read ahead, to know how long the other one is shown
    bool hasShown = false;
    bool hasNext = false;

    explicit VideoStream(std::unique_ptr<MediaTrack> track);
    void Seek(double time);
    bool ReadNext();
    Picture Convert(const AVFrame& frame);
};

} // namespace engine
