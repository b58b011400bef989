#pragma once

namespace Vel
{

/// A track that plays or waits for its turn.
struct QueuedSoundtrack
{
    int trackID = 0;
    bool trackLoop = false;
    float fadeTime = 0;           ///< in seconds, from the track before
    bool isCrossfade = false;     ///< fades in while the track before fades out, rather than after it
    bool doResume = false;        ///< begins where the track was interrupted last
    int newTimeSamples = 0;       ///< else begins here
    float loopingOverlapTime = 0; ///< for so long its end and its next beginning sound together
};

/// Where a track was interrupted.
struct SoundtrackSample
{
    int trackID = 0;
    int timeSample = 0;
};

} // namespace Vel
