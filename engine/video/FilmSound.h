#pragma once
#include "engine/audio/SoundReader.h"
#include "engine/video/MediaTrack.h"
#include <vector>

struct SwrContext;

namespace engine
{

/// The sound of a film, read from the film itself while it plays.
class FilmSound : public SoundReader
{
public:
    /// The first track is 0. None when it can't be read.
    static std::shared_ptr<FilmSound> Open(const std::filesystem::path& film, int track);
    ~FilmSound() override;

    int Read(float* samples, int count) override;
    bool Seek(int sample) override;

private:
    std::unique_ptr<MediaTrack> track;
    SwrContext* converter;
    AVFrame* frame;
    std::vector<float> ready; ///< converted, and not yet asked for from `used` on
    std::size_t used = 0;
    int position = 0; ///< of the next sample that is asked for

    FilmSound(std::unique_ptr<MediaTrack> track, SwrContext* converter);
    bool ReadMore();
};

} // namespace engine
