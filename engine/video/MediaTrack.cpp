/*
 * Opens a film with FFmpeg and decodes one of its streams. Opening goes from the file to the
 * choice of a stream to its decoder, and `Read` and `Seek` need all three. Every track opens the
 * file for itself, so pictures and sound keep separate places in it. Times given out and taken in
 * are seconds from the start of the stream, whatever stamp the file gives its first frame.
 */
#include "engine/video/MediaTrack.h"
#include <vector>

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace engine
{

namespace
{

std::string DescribeError(int error)
{
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(error, text, sizeof(text));
    return text;
}

// Sound tracks are counted among themselves: with streams of picture, sound, sound this gives 1
// and 2, so sound track 1 is stream 2.
std::vector<int> FindSoundTracks(const AVFormatContext& file)
{
    std::vector<int> tracks;
    for (unsigned i = 0; i < file.nb_streams; ++i)
    {
        if (file.streams[i]->codecpar->codec_type == AVMEDIA_TYPE_AUDIO) tracks.push_back(static_cast<int>(i));
    }
    return tracks;
}

// A stream may not state its start; it then counts as 0.
double StartOf(const AVStream& stream)
{
    return stream.start_time == AV_NOPTS_VALUE ? 0 : static_cast<double>(stream.start_time) * av_q2d(stream.time_base);
}

} // namespace

MediaTrack::MediaTrack() : packet(av_packet_alloc()) {}

// These functions accept null pointers, so a track whose opening failed halfway is cleaned up here
// too.
MediaTrack::~MediaTrack()
{
    av_packet_free(&packet);
    avcodec_free_context(&decoder);
    avformat_close_input(&file);
}

std::unique_ptr<MediaTrack> MediaTrack::OpenPictures(const std::filesystem::path& path, std::string& fault)
{
    std::unique_ptr<MediaTrack> track(new MediaTrack);
    if (!track->OpenFile(path, fault)) return nullptr;

    const int number = av_find_best_stream(track->file, AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
    if (number < 0) fault = "it has no pictures";
    return number >= 0 && track->OpenDecoder(number, fault) ? std::move(track) : nullptr;
}

std::unique_ptr<MediaTrack> MediaTrack::OpenSound(const std::filesystem::path& path, int number, std::string& fault)
{
    std::unique_ptr<MediaTrack> track(new MediaTrack);
    if (!track->OpenFile(path, fault)) return nullptr;

    const std::vector<int> numbers = FindSoundTracks(*track->file);
    const bool isThere = number >= 0 && number < static_cast<int>(numbers.size());
    if (!isThere) fault = "it has no such sound track";
    return isThere && track->OpenDecoder(numbers[static_cast<std::size_t>(number)], fault) ? std::move(track) : nullptr;
}

bool MediaTrack::OpenFile(const std::filesystem::path& path, std::string& fault)
{
    av_log_set_level(AV_LOG_QUIET); // we say ourselves what is wrong
    // Only files: a playlist may name addresses.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    int error = avformat_open_input(&file, path.c_str(), nullptr, &options);
    // Opening leaves the options it didn't use in the dictionary, which remains ours to free, also
    // after a failure.
    av_dict_free(&options);
    if (error >= 0) error = avformat_find_stream_info(file, nullptr);
    if (error < 0) fault = DescribeError(error);
    return error >= 0;
}

bool MediaTrack::OpenDecoder(int number, std::string& fault)
{
    // Packets of the other streams are dropped while the file is read, which spares work. This
    // setting belongs to this opened file alone.
    for (unsigned i = 0; i < file->nb_streams; ++i)
        if (static_cast<int>(i) != number) file->streams[i]->discard = AVDISCARD_ALL;

    stream = file->streams[number];
    const AVCodec* codec = avcodec_find_decoder(stream->codecpar->codec_id);
    decoder = avcodec_alloc_context3(codec);
    // A missing decoder becomes an ordinary error code, so it is described like the others.
    int error = codec ? avcodec_parameters_to_context(decoder, stream->codecpar) : AVERROR_DECODER_NOT_FOUND;
    if (error >= 0) error = avcodec_open2(decoder, codec, nullptr);
    if (error < 0) fault = DescribeError(error);
    return error >= 0;
}

// --- What the film says about itself ---

double MediaTrack::GetLength() const
{
    // A length guessed from the bit rate can be far off, so it counts as not stated. An unknown
    // length is negative in FFmpeg and fails the first test.
    const bool isStated = file->duration > 0 && file->duration_estimation_method != AVFMT_DURATION_FROM_BITRATE;
    return isStated ? static_cast<double>(file->duration) / AV_TIME_BASE : MeasureLength();
}

/// By going through all of the file.
double MediaTrack::MeasureLength() const
{
    std::string fault;
    // A second track goes through the file, so the reading place of this one doesn't move. It
    // opens no decoder and discards no stream, so the longest of all streams counts.
    const std::unique_ptr<MediaTrack> other(new MediaTrack);
    if (!other->OpenFile(file->url, fault)) return 0;

    double length = 0;
    while (av_read_frame(other->file, other->packet) >= 0)
    {
        const AVPacket& read = *other->packet;
        const AVStream& owner = *other->file->streams[read.stream_index];
        // Some packets have no time to be shown, only one to be decoded.
        const std::int64_t time = read.pts != AV_NOPTS_VALUE ? read.pts : read.dts;
        // A packet at 5000 that lasts 40, in units of 1/1000 second, ends at 5.04 seconds. The
        // maximum is needed because packets needn't come in the order in which they are shown.
        if (time != AV_NOPTS_VALUE)
            length =
                std::max(length, static_cast<double>(time + read.duration) * av_q2d(owner.time_base) - StartOf(owner));
        av_packet_unref(other->packet);
    }
    return length;
}

double MediaTrack::GetFrameRate() const
{
    // The rate is 0 when FFmpeg can't tell it; 25 stands in, so callers always get a positive one.
    const double rate = av_q2d(av_guess_frame_rate(file, stream, nullptr));
    return rate > 0 ? rate : 25;
}

int MediaTrack::GetSoundTrackCount() const
{
    return static_cast<int>(FindSoundTracks(*file).size());
}

// --- Reading ---

bool MediaTrack::Read(AVFrame& frame)
{
    while (true)
    {
        // The decoder is asked before it is fed, because one packet may give several frames, or
        // none until more have come.
        const int error = avcodec_receive_frame(decoder, &frame);
        if (error >= 0) return true;
        // EAGAIN means that it wants another packet. Anything else, the end included, finishes the
        // reading.
        if (error != AVERROR(EAGAIN)) return false;

        bool isSent = false;
        while (!isSent)
        {
            if (av_read_frame(file, packet) < 0)
            {
                // After this empty packet the decoder gives its held frames and then reports the
                // end instead of EAGAIN, so the outer loop stops.
                avcodec_send_packet(decoder, nullptr); // gives out what is left
                break;
            }
            isSent = packet->stream_index == stream->index;
            // What is damaged is left out.
            if (isSent) avcodec_send_packet(decoder, packet);
            // Each packet read holds its own reference, also one of another stream, and must be
            // released before the next.
            av_packet_unref(packet);
        }
    }
}

void MediaTrack::Seek(double time)
{
    // The reverse of `GetTime`: 10 seconds in a stream that starts at 0.5, with units of 1/1000,
    // is the stamp 10500.
    const auto stamp = static_cast<std::int64_t>((StartOf(*stream) + time) / av_q2d(stream->time_base));
    // Backward means the last key frame at or before the stamp, so a caller who wants an exact
    // time has to read on to it.
    av_seek_frame(file, stream->index, stamp, AVSEEK_FLAG_BACKWARD);
    // Drops frames from the old place, and lets a decoder that has reached its end take packets
    // again.
    avcodec_flush_buffers(decoder);
}

double MediaTrack::GetTime(const AVFrame& frame) const
{
    return static_cast<double>(frame.best_effort_timestamp) * av_q2d(stream->time_base) - StartOf(*stream);
}

} // namespace engine
