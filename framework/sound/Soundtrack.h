#pragma once
#include "sound/QueuedSoundtrack.h"
#include "sound/Sound.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

class MusicCrossfade;
class MusicStorage;
class SettingsManager;
struct MainData;

/// What tells music from ambience.
struct SoundtrackKind
{
    SoundType soundType;
    bool isMusic;

    // In the settings
    std::vector<std::shared_ptr<MusicStorage>> SettingsManager::*storages;
    bool SettingsManager::*playWhilePaused;
    float SettingsManager::*loadFadeTime;
    bool SettingsManager::*crossfadeWhenLoading;
    bool SettingsManager::*restartTrackWhenLoading;

    // In saved games
    std::string MainData::*queueData;
    std::string MainData::*lastQueueData;
    int MainData::*timeSamples;
    int MainData::*lastTimeSamples;
    std::string MainData::*oldTimeSamples;
};

/// Plays the tracks of the settings one after another, with fades between them, and goes on with them when a saved
/// game is loaded.
class Soundtrack : public Sound
{
    REFLECT(Soundtrack, Sound)

public:
    // Each answers how many seconds it takes until all that was asked for has happened.

    /// After the current track when `isQueued`; else the old one fades out before the new one fades in.
    float Play(int trackID, bool loop, bool isQueued = false, float fadeTime = 0, bool resumeIfPlayedBefore = false,
               int newTrackTimeSamples = 0, float loopingOverlapTime = 0);
    /// The old one fades out while the new one fades in.
    float Crossfade(int trackID, bool loop, bool isQueued = false, float fadeTime = 0,
                    bool resumeIfPlayedBefore = false, int newTrackTimeSamples = 0, float loopingOverlapTime = 0);
    /// May keep where the current track was, for when it is asked to resume.
    float StopAll(float fadeTime, bool storeCurrentIndex = true);
    /// What was stopped last.
    float ResumeLastQueue(float fadeTime, bool playFromStart);

    /// -1 for none.
    int GetCurrentTrackID() const;
    /// Also while the track before it fades out.
    bool IsPlayingTrack(int trackID) const;
    /// None when the settings have no such track.
    const MusicStorage* GetSoundtrack(int ID) const;
    bool IsCrossfading() const;
    int LastTimeSamples() const { return lastTimeSamples; }

    void SetRelativeVolume(float _relativeVolume);
    /// Another track will resume from where the current one is, some samples on.
    void SyncTrackWithCurrent(int trackID, int sampleOffset = 0);

    /// Before the game is saved beside the running one: keeps where the track is now.
    void PrepareSaveBeforeThreading() { timeSamplesBackup = GetTimeSamplesToSave(); }
    int GetTimeSamplesToSave() const;

    /// Silence, and nothing to resume: for a new game.
    void Forget();

    void _Update() override;

    void SaveMainData(MainData& mainData);
    void LoadMainData(const MainData& mainData);

protected:
    void OnCreated() override;

    virtual const SoundtrackKind& GetKind() const = 0;

private:
    using Queue = std::vector<QueuedSoundtrack>;

    Queue queuedSoundtrack;     ///< the current track, and those that wait
    Queue lastQueuedSoundtrack; ///< as it was when it was stopped last
    int lastTimeSamples = 0;    ///< where its first track was then
    std::vector<SoundtrackSample> oldSoundtrackSamples;
    std::vector<engine::Ref<MusicCrossfade>> crossfades;
    std::optional<QueuedSoundtrack> delayedTrack; ///< fades in once the one before is silent
    float delayTime = 0;                          ///< until then
    bool wasPlayingLastFrame = false;
    int timeSamplesBackup = -1; ///< none

    float HandlePlay(const QueuedSoundtrack& next, bool isQueued);
    void Resume(int _timeSamples, float fadeTime);
    float ForceStopAll(float fadeTime, bool storeCurrentIndex);
    void ClearSoundtrackQueue();

    void UpdateQueue();
    bool IsNearEnd(float seconds) const;

    void FadeTo(const MusicStorage& track, float fadeTime, bool loop, int startSample);
    void FadeOutThenIn(const QueuedSoundtrack& next);
    void AfterDelay();
    void CreateNewCrossfade(float fadeTime);
    void EndCrossfades();
    void EndOthers();
    void SetupAudioSourceForSoundtrack(const MusicStorage& track);

    // Where tracks were interrupted
    int GetStartSample(const QueuedSoundtrack& next) const;
    int GetSoundtrackSample(int trackID) const;
    void ClearSoundtrackSample(int trackID);
    void SetSoundtrackSample(int trackID, int timeSample);
    void StoreCurrentSample();
    bool HoldsCurrentTrack() const;
};

} // namespace Vel
