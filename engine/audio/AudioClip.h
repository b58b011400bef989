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
    /// The file is not opened until its sound or its length is needed: a game may refer to a great many voices.
    static std::unique_ptr<Asset> Import(const std::filesystem::path& file);

    /// False, after one error in the log, when the file is broken or is no sound that can be played. It then has no
    /// length.
    bool CanBePlayed() const { return GetSampleCount() > 0; }

    const std::filesystem::path& GetFile() const { return file; }
    float GetLength() const;                                       ///< in seconds
    int GetSampleCount() const { return GetFormat().sampleCount; } ///< per channel
    int GetChannelCount() const { return GetFormat().channelCount; }
    int GetFrequency() const { return GetFormat().frequency; }

private:
    struct Format
    {
        int sampleCount = 0;
        int channelCount = 1;
        int frequency = 44100;
    };

    std::filesystem::path file;
    mutable Format format;
    mutable bool isUnread = false;

    const Format& GetFormat() const;
};

} // namespace engine
