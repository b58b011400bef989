// Soundtracks in saved games
#include "engine/core/Text.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/MainData.h"
#include "sound/Soundtrack.h"

namespace Vel
{

namespace
{

// Writes five fields for each entry, in the order in which TextToQueue() reads them. doResume and
// the start position are left out, so waiting tracks start from their beginning after loading.
std::string QueueToText(const std::vector<QueuedSoundtrack>& queue)
{
    std::vector<std::string> entries;
    for (const QueuedSoundtrack& entry : queue)
        entries.push_back(
            engine::Join({engine::ToText(entry.trackID), entry.trackLoop ? "1" : "0", engine::ToText(entry.fadeTime),
                          entry.isCrossfade ? "1" : "0", engine::ToText(entry.loopingOverlapTime)},
                         ":"));
    return engine::Join(entries, "|");
}

/// What can't be read counts as 0.
std::vector<QueuedSoundtrack> TextToQueue(const std::string& text)
{
    std::vector<QueuedSoundtrack> queue;
    if (text.empty()) return queue;

    for (const std::string& entry : engine::Split(text, "|"))
    {
        std::vector<std::string> fields = engine::Split(entry, ":");
        // Fills up short entries and cuts long ones, so that the indices below are valid. "7:1"
        // becomes track 7, looping, with no fade, crossfade or overlap.
        fields.resize(5);
        const float fadeTime = engine::ParseFloat(fields[2]).value_or(0);
        queue.push_back({.trackID = engine::ParseInt(fields[0]).value_or(0),
                         .trackLoop = engine::ParseInt(fields[1]) == 1,
                         .fadeTime = fadeTime,
                         .isCrossfade = fadeTime > 0 && engine::ParseInt(fields[3]) == 1,
                         .loopingOverlapTime = engine::ParseFloat(fields[4]).value_or(0)});
    }
    return queue;
}

// Tracks 3 at sample 44100 and 5 at sample 0 become "3:44100|5:0".
std::string SamplesToText(const std::vector<SoundtrackSample>& samples)
{
    std::vector<std::string> entries;
    for (const SoundtrackSample& sample : samples)
        entries.push_back(engine::ToText(sample.trackID) + ":" + engine::ToText(sample.timeSample));
    return engine::Join(entries, "|");
}

std::vector<SoundtrackSample> TextToSamples(const std::string& text)
{
    std::vector<SoundtrackSample> samples;
    if (text.empty()) return samples;

    for (const std::string& entry : engine::Split(text, "|"))
    {
        std::vector<std::string> fields = engine::Split(entry, ":");
        // An entry without a position gets 0, the start of the track.
        fields.resize(2);
        samples.push_back({engine::ParseInt(fields[0]).value_or(0), engine::ParseInt(fields[1]).value_or(0)});
    }
    return samples;
}

} // namespace

void Soundtrack::SaveMainData(MainData& mainData)
{
    const SoundtrackKind& kind = GetKind();
    mainData.*kind.queueData = QueueToText(queuedSoundtrack);
    mainData.*kind.lastQueueData = QueueToText(lastQueuedSoundtrack);
    // A position taken by PrepareSaveBeforeThreading() comes before the present one. 0 is a valid
    // position, which is why -1 stands for none.
    mainData.*kind.timeSamples = timeSamplesBackup >= 0 ? timeSamplesBackup : GetTimeSamplesToSave();
    mainData.*kind.lastTimeSamples = lastTimeSamples;
    mainData.*kind.oldTimeSamples = SamplesToText(oldSoundtrackSamples);
    // The backup serves one save only; a later one without preparation reads the position afresh.
    timeSamplesBackup = -1;
}

void Soundtrack::LoadMainData(const MainData& mainData)
{
    const SoundtrackKind& kind = GetKind();
    const SettingsManager& settings = *KickStarter::settingsManager();
    const float fadeTime = settings.*kind.loadFadeTime;
    // Within this method, the name hides the member list of crossfades.
    const bool crossfades = settings.*kind.crossfadeWhenLoading && fadeTime > 0;
    // Has to come before the loading below, because stopping overwrites lastQueuedSoundtrack and
    // lastTimeSamples.
    if (!crossfades) ForceStopAll(0, false);

    oldSoundtrackSamples = TextToSamples(mainData.*kind.oldTimeSamples);
    lastTimeSamples = mainData.*kind.lastTimeSamples;
    lastQueuedSoundtrack = TextToQueue(mainData.*kind.lastQueueData);
    if ((mainData.*kind.queueData).empty()) return; // what would have faded away goes on

    queuedSoundtrack = TextToQueue(mainData.*kind.queueData);
    // When crossfading, nothing has been stopped above, so a track still waiting for its fade in
    // would otherwise replace the loaded one.
    delayedTrack.reset();
    const int startSample = settings.*kind.restartTrackWhenLoading ? 0 : mainData.*kind.timeSamples;
    // The old track is already silent here, so the loaded one can start directly, fading in if
    // there is a fade time.
    if (!crossfades) return Resume(startSample, fadeTime);

    const MusicStorage* track = GetSoundtrack(GetCurrentTrackID());
    if (!track) return;
    // Takes over what the source is playing before FadeTo() changes its clip; the queue already
    // describes the loaded track.
    CreateNewCrossfade(fadeTime);
    FadeTo(*track, fadeTime, queuedSoundtrack.front().trackLoop, startSample);
}

} // namespace Vel
