/*
 * Decodes a film's sound track and converts it to stereo floats at the frequency of the audio.
 * `ReadMore` fills `ready` with one converted piece, `Read` hands it out from `used` on, and
 * `Seek` moves the track and then skips to the exact sample. Counts and positions are in samples
 * per channel, while `ready` and `used` count single floats.
 */
#include "engine/video/FilmSound.h"
#include "engine/audio/Audio.h"
#include <algorithm>
#include <cmath>

extern "C"
{
#include <libavcodec/avcodec.h>
#include <libavutil/channel_layout.h>
#include <libswresample/swresample.h>
}

namespace engine
{

constexpr int filmChannels = 2;

// The base class is set up first, so the length is read before the track is moved away. The limit
// of 2e9 keeps the number of samples within an int.
FilmSound::FilmSound(std::unique_ptr<MediaTrack> newTrack, SwrContext* converter)
    : SoundReader(filmChannels, Audio::frequency,
                  static_cast<int>(std::min(newTrack->GetLength() * Audio::frequency, 2e9))),
      track(std::move(newTrack)),
      converter(converter),
      frame(av_frame_alloc())
{
}

FilmSound::~FilmSound()
{
    av_frame_free(&frame);
    swr_free(&converter);
}

std::shared_ptr<FilmSound> FilmSound::Open(const std::filesystem::path& film, int track)
{
    std::string fault;
    std::unique_ptr<MediaTrack> opened = MediaTrack::OpenSound(film, track, fault);
    if (!opened) return nullptr;

    const AVCodecContext& decoder = opened->GetDecoder();
    AVChannelLayout stereo = AV_CHANNEL_LAYOUT_STEREO, own = decoder.ch_layout;
    SwrContext* converter = nullptr;
    swr_alloc_set_opts2(&converter, &stereo, AV_SAMPLE_FMT_FLT, Audio::frequency, &own, decoder.sample_fmt,
                        decoder.sample_rate, 0, nullptr);
    if (!converter || swr_init(converter) < 0)
    {
        swr_free(&converter);
        return nullptr;
    }
    // From here on the new object owns the converter and frees it.
    return std::shared_ptr<FilmSound>(new FilmSound(std::move(opened), converter));
}

int FilmSound::Read(float* samples, int count)
{
    int done = 0;
    while (done < count && (used < ready.size() || ReadMore()))
    {
        // With 60 floats left, 30 samples can be copied; the loop then converts more until the
        // request is filled or the track ends.
        const int part = std::min(count - done, static_cast<int>((ready.size() - used) / filmChannels));
        std::copy_n(&ready[used], part * filmChannels, samples + static_cast<std::ptrdiff_t>(done) * filmChannels);
        used += static_cast<std::size_t>(part) * filmChannels;
        done += part;
    }
    position += done;
    return done;
}

bool FilmSound::ReadMore()
{
    ready.clear();
    used = 0;
    while (ready.empty() && track->Read(*frame))
    {
        // This is only an upper bound for the output; the vector is cut to the real count
        // afterwards. The converter may hold samples back and give none, or fail, and then the
        // next frame is tried.
        ready.resize(static_cast<std::size_t>(std::max(swr_get_out_samples(converter, frame->nb_samples), 0)) *
                     filmChannels);
        auto* out = reinterpret_cast<std::uint8_t*>(ready.data());
        const int count = swr_convert(converter, &out, static_cast<int>(ready.size() / filmChannels),
                                      const_cast<const std::uint8_t**>(frame->extended_data), frame->nb_samples);
        ready.resize(static_cast<std::size_t>(std::max(count, 0)) * filmChannels);
    }
    return !ready.empty();
}

bool FilmSound::Seek(int sample)
{
    // Reading straight on needs no jump, which would throw away what is already converted.
    if (sample == position) return true;

    track->Seek(static_cast<double>(sample) / Audio::frequency);
    position = sample;
    // The film goes on from a little earlier.
    while (ReadMore())
    {
        const double start = track->GetTime(*frame) * Audio::frequency;
        // If sample 48000 is wanted and the piece starts at 47000, 1000 samples or 2000 floats are
        // skipped. A piece that ends before the wanted sample is skipped whole.
        const auto tooEarly = static_cast<std::size_t>(std::max(sample - start, 0.0)) * filmChannels;
        used = std::min(tooEarly, ready.size());
        if (used < ready.size()) return true;
    }
    return false;
}

} // namespace engine
