/*
 * Decodes a film's pictures in order and converts the one for a requested time to RGBA. `shown`
 * holds the current frame and `next` the one after it, whose time tells when the current one ends.
 * `Read` goes forward through the frames and seeks only when the time lies behind or far ahead.
 */
#include "engine/video/VideoStream.h"
#include <utility>

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libswscale/swscale.h>
}

namespace engine
{

VideoStream::VideoStream(std::unique_ptr<MediaTrack> track)
    : track(std::move(track)), shown(av_frame_alloc()), next(av_frame_alloc())
{
}

VideoStream::~VideoStream()
{
    sws_freeContext(converter);
    av_frame_free(&next);
    av_frame_free(&shown);
}

std::shared_ptr<VideoStream> VideoStream::Open(const std::filesystem::path& path, std::string& fault)
{
    std::unique_ptr<MediaTrack> track = MediaTrack::OpenPictures(path, fault);
    if (!track) return nullptr;

    // The constructor is private, so `make_shared` can't be used.
    const std::shared_ptr<VideoStream> stream(new VideoStream(std::move(track)));
    if (Picture::IsSizeAllowed(stream->GetWidth(), stream->GetHeight())) return stream;

    fault = "its size can't be drawn";
    return nullptr;
}

int VideoStream::GetWidth() const
{
    return track->GetDecoder().width;
}

int VideoStream::GetHeight() const
{
    return track->GetDecoder().height;
}

void VideoStream::Seek(double time)
{
    track->Seek(time);
    // Both frames belong to the old position. Without `hasShown`, `Read` accepts the first frame
    // it gets, whatever its time.
    hasShown = false;
    hasNext = false;
}

bool VideoStream::ReadNext()
{
    hasNext = track->Read(*next);
    return hasNext;
}

Picture VideoStream::Read(double time)
{
    constexpr double tolerance = 1e-4; // times in files are rounded
    constexpr double longestWay = 2;   // seconds that are read through rather than skipped

    const bool isBehind = hasShown && time < track->GetTime(*shown) - tolerance;
    const bool isFarAhead = hasShown && time > track->GetTime(*shown) + longestWay;
    if (isBehind || isFarAhead) Seek(time);

    bool isNew = false;
    // With frames at 0, 0.04 and 0.08, a read at 0.05 ends with 0.04 shown and 0.08 waiting in
    // `next`. At the end of the file the last frame stays.
    while ((hasNext || ReadNext()) && (!hasShown || track->GetTime(*next) <= time + tolerance))
    {
        // The frames trade places without a copy, and the old one is filled by the next read.
        std::swap(shown, next);
        hasShown = true;
        hasNext = false;
        isNew = true;
    }
    // Frames that were passed on the way are never converted.
    return isNew ? Convert(*shown) : Picture();
}

Picture VideoStream::Convert(const AVFrame& frame)
{
    Picture picture{frame.width, frame.height, {}};
    // Checked again for each frame, as its size can differ from the one the decoder gave in
    // `Open`.
    if (!Picture::IsSizeAllowed(frame.width, frame.height)) return {};

    picture.pixels.resize(4ull * frame.width * frame.height);
    // Reuses the converter while size and format stay the same, and otherwise replaces it.
    converter =
        sws_getCachedContext(converter, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                             frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter) return {};

    std::uint8_t* const target[] = {picture.pixels.data()};
    const int stride[] = {frame.width * 4};
    sws_scale(converter, frame.data, frame.linesize, 0, frame.height, target, stride);
    return picture;
}

} // namespace engine
