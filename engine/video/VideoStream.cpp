#include "engine/video/VideoStream.h"
#include <sndfile.hh>
#include <utility>
#include <vector>

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libavutil/channel_layout.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

namespace engine
{
namespace
{

std::string Describe(int error)
{
    char text[AV_ERROR_MAX_STRING_SIZE] = {};
    av_strerror(error, text, sizeof(text));
    return text;
}

/// None when the file can't be read.
AVFormatContext* OpenFile(const std::filesystem::path& path, std::string& fault)
{
    av_log_set_level(AV_LOG_QUIET); // we say ourselves what is wrong
    AVFormatContext* file = nullptr;
    // Only files: a playlist may name addresses.
    AVDictionary* options = nullptr;
    av_dict_set(&options, "protocol_whitelist", "file", 0);
    int error = avformat_open_input(&file, path.c_str(), nullptr, &options);
    av_dict_free(&options);
    if (error >= 0) error = avformat_find_stream_info(file, nullptr);
    if (error >= 0) return file;

    avformat_close_input(&file);
    fault = Describe(error);
    return nullptr;
}

AVCodecContext* OpenTrack(const AVStream& stream, std::string& fault)
{
    const AVCodec* codec = avcodec_find_decoder(stream.codecpar->codec_id);
    AVCodecContext* decoder = avcodec_alloc_context3(codec);
    int error = codec ? avcodec_parameters_to_context(decoder, stream.codecpar) : AVERROR_DECODER_NOT_FOUND;
    if (error >= 0) error = avcodec_open2(decoder, codec, nullptr);
    if (error >= 0) return decoder;

    avcodec_free_context(&decoder);
    fault = Describe(error);
    return nullptr;
}

std::vector<int> FindSoundTracks(const AVFormatContext& file)
{
    std::vector<int> tracks;
    for (unsigned i = 0; i < file.nb_streams; ++i)
    {
        if (file.streams[i]->codecpar->codec_type == AVMEDIA_TYPE_AUDIO) tracks.push_back(static_cast<int>(i));
    }
    return tracks;
}

/// Reads on to the next picture or piece of sound of the track. False at the end.
bool ReadFrame(AVFormatContext& file, AVCodecContext& decoder, int track, AVPacket& packet, AVFrame& frame)
{
    while (true)
    {
        const int error = avcodec_receive_frame(&decoder, &frame);
        if (error >= 0) return true;
        if (error != AVERROR(EAGAIN)) return false;

        bool isSent = false;
        while (!isSent)
        {
            if (av_read_frame(&file, &packet) < 0)
            {
                avcodec_send_packet(&decoder, nullptr); // gives out what is left
                break;
            }
            isSent = packet.stream_index == track;
            // What is damaged is left out.
            if (isSent) avcodec_send_packet(&decoder, &packet);
            av_packet_unref(&packet);
        }
    }
}

} // namespace

VideoStream::VideoStream() : packet(av_packet_alloc()), shown(av_frame_alloc()), next(av_frame_alloc()) {}

VideoStream::~VideoStream()
{
    sws_freeContext(converter);
    av_frame_free(&next);
    av_frame_free(&shown);
    av_packet_free(&packet);
    avcodec_free_context(&decoder);
    avformat_close_input(&file);
}

std::shared_ptr<VideoStream> VideoStream::Open(const std::filesystem::path& path, std::string& fault)
{
    const std::shared_ptr<VideoStream> stream(new VideoStream);
    stream->file = OpenFile(path, fault);
    return stream->file && stream->OpenDecoder(fault) ? stream : nullptr;
}

bool VideoStream::OpenDecoder(std::string& fault)
{
    track = av_find_best_stream(file, AVMEDIA_TYPE_VIDEO, -1, -1, nullptr, 0);
    if (track < 0)
    {
        fault = "it has no pictures";
        return false;
    }
    decoder = OpenTrack(*file->streams[track], fault);
    if (!decoder) return false;
    if (Picture::IsSizeAllowed(decoder->width, decoder->height)) return true;

    fault = "its size can't be drawn";
    return false;
}

int VideoStream::GetWidth() const
{
    return decoder->width;
}

int VideoStream::GetHeight() const
{
    return decoder->height;
}

double VideoStream::GetLength() const
{
    return file->duration > 0 ? static_cast<double>(file->duration) / AV_TIME_BASE : 0;
}

double VideoStream::GetFrameRate() const
{
    const double rate = av_q2d(av_guess_frame_rate(file, file->streams[track], nullptr));
    return rate > 0 ? rate : 25;
}

int VideoStream::GetSoundTrackCount() const
{
    return static_cast<int>(FindSoundTracks(*file).size());
}

double VideoStream::TimeOf(const AVFrame& frame) const
{
    const AVStream& stream = *file->streams[track];
    const std::int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
    return static_cast<double>(frame.best_effort_timestamp - start) * av_q2d(stream.time_base);
}

void VideoStream::Seek(double time)
{
    const AVStream& stream = *file->streams[track];
    const std::int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
    const auto stamp = static_cast<std::int64_t>(time / av_q2d(stream.time_base));
    av_seek_frame(file, track, start + stamp, AVSEEK_FLAG_BACKWARD);
    avcodec_flush_buffers(decoder);
    hasShown = false;
    hasNext = false;
}

bool VideoStream::ReadNext()
{
    hasNext = ReadFrame(*file, *decoder, track, *packet, *next);
    return hasNext;
}

Picture VideoStream::Read(double time)
{
    constexpr double tolerance = 1e-4; // times in files are rounded
    constexpr double longestWay = 2;   // seconds that are read through rather than skipped

    const bool isBehind = hasShown && time < TimeOf(*shown) - tolerance;
    const bool isFarAhead = hasShown && time > TimeOf(*shown) + longestWay;
    if (isBehind || isFarAhead) Seek(time);

    bool isNew = false;
    while ((hasNext || ReadNext()) && (!hasShown || TimeOf(*next) <= time + tolerance))
    {
        std::swap(shown, next);
        hasShown = true;
        hasNext = false;
        isNew = true;
    }
    return isNew ? Convert(*shown) : Picture();
}

Picture VideoStream::Convert(const AVFrame& frame)
{
    Picture picture{frame.width, frame.height, {}};
    if (!Picture::IsSizeAllowed(frame.width, frame.height)) return {};

    picture.pixels.resize(4ull * frame.width * frame.height);
    converter =
        sws_getCachedContext(converter, frame.width, frame.height, static_cast<AVPixelFormat>(frame.format),
                             frame.width, frame.height, AV_PIX_FMT_RGBA, SWS_BILINEAR, nullptr, nullptr, nullptr);
    if (!converter) return {};

    std::uint8_t* const target[] = {picture.pixels.data()};
    const int stride[] = {frame.width * 4};
    sws_scale(converter, frame.data, frame.linesize, 0, frame.height, target, stride);
    return picture;
}

bool VideoStream::WriteSound(const std::filesystem::path& path, int track, const std::filesystem::path& target)
{
    constexpr int frequency = 44100, channels = 2;

    std::string fault;
    AVFormatContext* file = OpenFile(path, fault);
    if (!file) return false;

    const std::vector<int> tracks = FindSoundTracks(*file);
    const int index = track < static_cast<int>(tracks.size()) ? tracks[static_cast<std::size_t>(track)] : -1;
    AVCodecContext* decoder = index < 0 ? nullptr : OpenTrack(*file->streams[index], fault);
    SwrContext* converter = nullptr;
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO;
    if (decoder)
    {
        swr_alloc_set_opts2(&converter, &stereo, AV_SAMPLE_FMT_S16, frequency, &decoder->ch_layout, decoder->sample_fmt,
                            decoder->sample_rate, 0, nullptr);
    }
    SndfileHandle output(target.string(), SFM_WRITE, SF_FORMAT_WAV | SF_FORMAT_PCM_16, channels, frequency);
    const bool isReady = converter && swr_init(converter) >= 0 && output;

    AVPacket* packet = av_packet_alloc();
    AVFrame* frame = av_frame_alloc();
    std::vector<std::int16_t> samples;
    while (isReady && ReadFrame(*file, *decoder, index, *packet, *frame))
    {
        samples.resize(static_cast<std::size_t>(swr_get_out_samples(converter, frame->nb_samples)) * channels);
        auto* out = reinterpret_cast<std::uint8_t*>(samples.data());
        const int count = swr_convert(converter, &out, static_cast<int>(samples.size() / channels),
                                      const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
        if (count > 0) output.writef(samples.data(), count);
    }
    av_frame_free(&frame);
    av_packet_free(&packet);
    swr_free(&converter);
    avcodec_free_context(&decoder);
    avformat_close_input(&file);
    return isReady;
}

} // namespace engine
