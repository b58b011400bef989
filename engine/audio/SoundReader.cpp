/*
 * Reads sound files with libsndfile, counting in frames, so that one number covers all channels.
 */
#include "engine/audio/SoundReader.h"
#include <sndfile.hh>

namespace engine
{

namespace
{

class SoundFileReader : public SoundReader
{
public:
    // `SndfileHandle` counts its references, so the copy kept here holds the file open after
    // `Open` has returned.
    explicit SoundFileReader(const SndfileHandle& file)
        : SoundReader(file.channels(), file.samplerate(), static_cast<int>(file.frames())), file(file)
    {
    }

    int Read(float* samples, int count) override { return static_cast<int>(file.readf(samples, count)); }
    bool Seek(int sample) override { return file.seek(sample, SEEK_SET) >= 0; }

private:
    SndfileHandle file;
};

} // namespace

std::shared_ptr<SoundReader> SoundReader::Open(const std::filesystem::path& file, std::string& fault)
{
    const SndfileHandle opened(file.string());
    if (opened) return std::make_shared<SoundFileReader>(opened);

    fault = opened.strError();
    return nullptr;
}

} // namespace engine
