#pragma once
#include <filesystem>
#include <memory>
#include <string>

struct AVCodecContext;
struct AVFormatContext;
struct AVFrame;
struct AVPacket;
struct AVStream;

namespace engine
{

/// The pictures or one of the sound tracks of a film, which are read one after the other. It may be used in any thread,
/// but only in one at a time.
class MediaTrack
{
public:
    // None sets `fault`.
    static std::unique_ptr<MediaTrack> OpenPictures(const std::filesystem::path& path, std::string& fault);
    static std::unique_ptr<MediaTrack> OpenSound(const std::filesystem::path& path, int number, std::string& fault);

    ~MediaTrack();
    MediaTrack(const MediaTrack&) = delete;
    MediaTrack& operator=(const MediaTrack&) = delete;

    const AVCodecContext& GetDecoder() const { return *decoder; }
    double GetLength() const; ///< of the film, in seconds
    double GetFrameRate() const;
    int GetSoundTrackCount() const;

    /// The next picture or piece of sound. False at the end.
    bool Read(AVFrame& frame);
    /// To the last place at or before this time from which it can be read.
    void Seek(double time);
    double GetTime(const AVFrame& frame) const;

private:
    AVFormatContext* file = nullptr;
    AVCodecContext* decoder = nullptr;
    AVStream* stream = nullptr;
    AVPacket* packet;

    MediaTrack();
    bool OpenFile(const std::filesystem::path& path, std::string& fault);
    bool OpenDecoder(int number, std::string& fault);
    double MeasureLength() const;
};

} // namespace engine
