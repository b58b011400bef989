/*
 * Writes pictures into a film file through libavformat, which chooses the container by the path's
 * extension. Both streams are described by hand, without an encoder: the pictures are already JPEG
 * and the sound is plain samples. The header has to come before the packets and the trailer after
 * them. There must be at least one picture, since the first gives the size of the film.
 */
#pragma once
#include "engine/graphics/Picture.h"
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <vector>

// The headers of FFmpeg are plain C and don't declare this themselves, so without it the linker
// wouldn't find the functions.
extern "C"
{
#include <libavformat/avformat.h>
}

/// Writes a film of ten pictures a second, of the kind that its extension names, with a silent sound track.
inline void WriteVideo(const std::filesystem::path& path, const std::vector<engine::Picture>& pictures,
                       bool statesLength = true)
{
    std::filesystem::create_directories(path.parent_path());
    AVFormatContext* file = nullptr;
    avformat_alloc_output_context2(&file, nullptr, nullptr, path.c_str());

    AVStream* film = avformat_new_stream(file, nullptr);
    film->time_base = {1, 10};
    film->avg_frame_rate = {10, 1};
    film->codecpar->codec_type = AVMEDIA_TYPE_VIDEO;
    film->codecpar->codec_id = AV_CODEC_ID_MJPEG;
    film->codecpar->width = pictures[0].width;
    film->codecpar->height = pictures[0].height;

    constexpr int frequency = 8000, bytesPerSample = 2;
    AVStream* sound = avformat_new_stream(file, nullptr);
    sound->time_base = {1, frequency};
    sound->codecpar->codec_type = AVMEDIA_TYPE_AUDIO;
    sound->codecpar->codec_id = AV_CODEC_ID_PCM_S16LE;
    sound->codecpar->sample_rate = frequency;
    sound->codecpar->bits_per_coded_sample = 8 * bytesPerSample;
    sound->codecpar->block_align = bytesPerSample;
    av_channel_layout_default(&sound->codecpar->ch_layout, 1);

    const bool isOpen = avio_open(&file->pb, path.c_str(), AVIO_FLAG_WRITE) >= 0;
    // The muxer then can't go back to fill in the length at the end. This has to be set before the
    // header is written.
    if (isOpen && !statesLength) file->pb->seekable = 0; // as when it is recorded live
    if (!isOpen || avformat_write_header(file, nullptr) < 0)
        throw std::runtime_error("No film can be written to " + path.string());

    const auto write = [&](const AVStream& stream, const std::string& data, std::int64_t time, std::int64_t length)
    {
        AVPacket* packet = av_packet_alloc();
        av_new_packet(packet, static_cast<int>(data.size()));
        std::memcpy(packet->data, data.data(), data.size());
        packet->stream_index = stream.index;
        packet->pts = packet->dts = time;
        packet->duration = length;
        packet->flags = AV_PKT_FLAG_KEY;
        // Writing the header may have replaced the time bases chosen above, so times are converted
        // to what the stream has now: picture 3 in tenths becomes 300 if the stream counts
        // milliseconds.
        av_packet_rescale_ts(packet, &stream == film ? AVRational{1, 10} : AVRational{1, frequency}, stream.time_base);
        av_interleaved_write_frame(file, packet);
        // Writing has taken over the data, so this frees only the packet around it.
        av_packet_free(&packet);
    };
    for (std::size_t i = 0; i < pictures.size(); ++i)
    {
        const auto number = static_cast<std::int64_t>(i);
        write(*film, engine::EncodeJpeg(pictures[i], 100), number, 1);
        // A tenth of a second is 800 samples or 1600 bytes of zeros, so the sound of picture 3
        // begins at sample 2400.
        write(*sound, std::string(frequency / 10 * bytesPerSample, '\0'), number * frequency / 10, frequency / 10);
    }
    av_write_trailer(file);
    avio_closep(&file->pb);
    avformat_free_context(file);
}
