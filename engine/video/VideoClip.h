#pragma once
#include "engine/resources/Asset.h"
#include <filesystem>
#include <memory>

namespace engine
{

/// A film. It stays in its file and is read while it plays.
class VideoClip : public Asset
{
    REFLECT(VideoClip, Asset)

public:
    /// None, after an error in the log, when the file can't be played.
    static std::unique_ptr<Asset> Import(const std::filesystem::path& file);

    const std::filesystem::path& GetFile() const { return file; }
    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    double GetLength() const { return length; } ///< in seconds
    double GetFrameRate() const { return frameRate; }
    int GetSoundTrackCount() const { return soundTrackCount; }

private:
    std::filesystem::path file;
    int width = 0;
    int height = 0;
    double length = 0;
    double frameRate = 25;
    int soundTrackCount = 0;
};

} // namespace engine
