#pragma once
#include "engine/resources/Asset.h"
#include <filesystem>
#include <memory>

namespace engine
{

/// A recorded sound. It stays in its file and is read while it plays, so that long music costs no memory.
class AudioClip : public Asset
{
    REFLECT(AudioClip, Asset)

public:
    /// None, after an error in the log, when the file is broken or is no sound that can be played.
    static std::unique_ptr<Asset> Import(const std::filesystem::path& file);

    const std::filesystem::path& GetFile() const { return file; }
    float GetLength() const { return static_cast<float>(sampleCount) / static_cast<float>(frequency); } ///< in seconds
    int GetSampleCount() const { return sampleCount; }                                                  ///< per channel
    int GetChannelCount() const { return channelCount; }
    int GetFrequency() const { return frequency; }

private:
    std::filesystem::path file;
    int sampleCount = 0;
    int channelCount = 1;
    int frequency = 44100;
};

} // namespace engine
