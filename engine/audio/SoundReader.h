#pragma once
#include <filesystem>
#include <memory>
#include <string>

namespace engine
{

/// Sound that is read piece by piece. It may be used in any thread, but only in one at a time.
class SoundReader
{
public:
    /// A sound file. None sets `fault`.
    static std::shared_ptr<SoundReader> Open(const std::filesystem::path& file, std::string& fault);

    virtual ~SoundReader() = default;
    SoundReader(const SoundReader&) = delete;
    SoundReader& operator=(const SoundReader&) = delete;

    int GetChannelCount() const { return channels; }
    int GetFrequency() const { return frequency; }
    int GetLength() const { return length; } ///< in samples of each channel, as all numbers here

    /// How many it could read; 0 at the end and where the file is damaged.
    virtual int Read(float* samples, int count) = 0;
    virtual bool Seek(int sample) = 0;

protected:
    SoundReader(int channels, int frequency, int length) : channels(channels), frequency(frequency), length(length) {}

private:
    int channels;
    int frequency;
    int length;
};

} // namespace engine
