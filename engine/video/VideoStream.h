#pragma once
#include "engine/graphics/Picture.h"
#include <filesystem>
#include <memory>

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVPacket;
struct SwsContext;

namespace engine
{

/// A video file that is read picture by picture. It may be used in any thread, but only in one at a time.
class VideoStream
{
public:
    /// None sets `fault`.
    static std::shared_ptr<VideoStream> Open(const std::filesystem::path& file, std::string& fault);
    /// Writes the sound of a track, from 0, as a file that `Voice` can play.
    static bool WriteSound(const std::filesystem::path& file, int track, const std::filesystem::path& target);

    ~VideoStream();
    VideoStream(const VideoStream&) = delete;
    VideoStream& operator=(const VideoStream&) = delete;

    int GetWidth() const;
    int GetHeight() const;
    double GetLength() const; ///< in seconds
    double GetFrameRate() const;
    int GetSoundTrackCount() const;

    /// What is shown at this time; without pixels when that is the picture of the last call.
    Picture Read(double time);

private:
    AVFormatContext* file = nullptr;
    AVCodecContext* decoder = nullptr;
    SwsContext* converter = nullptr;
    AVPacket* packet;
    AVFrame* shown;
    AVFrame* next; ///< read ahead, to know how long the other one is shown
    int track = -1;
    bool hasShown = false;
    bool hasNext = false;

    VideoStream();
    bool OpenDecoder(std::string& fault);
    void Seek(double time);
    bool ReadNext();
    double TimeOf(const AVFrame& frame) const;
    Picture Convert(const AVFrame& frame);
};

} // namespace engine
