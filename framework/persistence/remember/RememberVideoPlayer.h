#pragma once
#include "persistence/remember/Recorder.h"

namespace engine
{
class VideoPlayer;
}

namespace Vel
{

struct VideoPlayerData : RememberData
{
    REFLECT_RECORD(VideoPlayerData, RememberData, isPlaying, currentFrame, currentTime, clipAssetID)

    bool isPlaying = false;
    std::int64_t currentFrame = 0;
    double currentTime = 0; ///< in seconds
    std::string clipAssetID;
};

/// Records where a film is.
class RememberVideoPlayer : public Recorder<VideoPlayerData>
{
    REFLECT(RememberVideoPlayer, Remember, saveClipAsset, videoPlayer)

public:
    bool saveClipAsset = false;                   ///< also which film it is
    engine::Ref<engine::VideoPlayer> videoPlayer; ///< the object's when none is set

protected:
    bool Fill(VideoPlayerData& data) override;
    void Apply(const VideoPlayerData& data) override;
};

} // namespace Vel
