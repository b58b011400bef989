/*
 * Plays tracks through the object's audio source, driven by a queue whose first entry names the
 * current track while the others wait. HandlePlay() either adds a request to the queue or replaces
 * the queue and starts the track by a cut, a fade in, a fade out and then in, or a crossfade.
 * _Update() has to run for the delay between two fades to end, for the queue to move on and for
 * silence to be reported. Positions of interrupted tracks are kept in oldSoundtrackSamples and
 * used by entries with doResume set. GetKind() selects the settings to work with.
 */
#include "sound/Soundtrack.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixerGroup.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "sound/MusicCrossfade.h"
#include "sound/MusicStorage.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::Soundtrack)

namespace Vel
{

// GetKind() is pure virtual, so this setup can't move into the constructor of Soundtrack.
void Soundtrack::OnCreated()
{
    soundType = GetKind().soundType;
    playWhilePaused = KickStarter::settingsManager()->*GetKind().playWhilePaused;
    surviveSceneChange = true;
    OnInitialiseScene();
}

void Soundtrack::Forget()
{
    // Has to come before the clearing below, because stopping moves the current queue and its
    // position into lastQueuedSoundtrack and lastTimeSamples.
    if (IsPlaying()) ForceStopAll(0, false);
    queuedSoundtrack.clear();
    lastQueuedSoundtrack.clear();
    oldSoundtrackSamples.clear();
    lastTimeSamples = 0;
    delayedTrack.reset();
    EndCrossfades();
}

// --- Starting ---

float Soundtrack::Play(int trackID, bool loop, bool isQueued, float fadeTime, bool resumeIfPlayedBefore,
                       int newTrackTimeSamples, float loopingOverlapTime)
{
    return HandlePlay({trackID, loop, fadeTime, false, resumeIfPlayedBefore, newTrackTimeSamples, loopingOverlapTime},
                      isQueued);
}

// Without a fade time this is the same as Play(): isCrossfade is set only when there is time to
// fade.
float Soundtrack::Crossfade(int trackID, bool loop, bool isQueued, float fadeTime, bool resumeIfPlayedBefore,
                            int newTrackTimeSamples, float loopingOverlapTime)
{
    return HandlePlay(
        {trackID, loop, fadeTime, fadeTime > 0, resumeIfPlayedBefore, newTrackTimeSamples, loopingOverlapTime},
        isQueued);
}

float Soundtrack::HandlePlay(const QueuedSoundtrack& next, bool isQueued)
{
    const MusicStorage* track = GetSoundtrack(next.trackID);
    engine::AudioSource* source = audioSource();
    if (!track || !track->audioClip || !source)
    {
        VelDebug::LogWarning("Cannot play " + GetName() + " - no AudioClip assigned to track " +
                                 std::to_string(next.trackID) + "!",
                             this);
        return 0;
    }
    // A queued request with nothing ahead of it falls through and starts at once. One that has to
    // wait answers 0, as nothing has begun yet.
    if (isQueued && !queuedSoundtrack.empty())
    {
        queuedSoundtrack.push_back(next);
        return 0;
    }
    // The current track is not restarted when it is asked for again. With doResume, only its
    // looping changes, on the source and in the queue alike.
    if (GetCurrentTrackID() == next.trackID)
    {
        if (next.doResume) source->loop = queuedSoundtrack.front().trackLoop = next.trackLoop;
        return 0;
    }

    EndOthers();
    const bool isFirst = queuedSoundtrack.empty();
    // Has to run while the queue still names the old track, since the position is filed under the
    // current track's ID.
    StoreCurrentSample();
    const int startSample = GetStartSample(next);
    const bool overlaps = next.trackLoop && next.loopingOverlapTime > 0;
    // Replaces the whole queue, so tracks that were waiting are dropped. The entry leaves out
    // doResume and the start position; the code below takes these from next.
    queuedSoundtrack = {{.trackID = next.trackID,
                         .trackLoop = next.trackLoop,
                         .fadeTime = overlaps ? next.fadeTime : 0,
                         .loopingOverlapTime = overlaps ? next.loopingOverlapTime : 0}};
    delayedTrack.reset();
    EventManager::Call_OnPlaySoundtrack(next.trackID, GetKind().isMusic, next.trackLoop, next.fadeTime, startSample);

    // The two fades follow one another, so a fade time of 2 seconds takes 4 in all. With nothing
    // in the queue there is no old track to wait for, and the new one fades in directly.
    if (next.fadeTime > 0 && !isFirst && !next.isCrossfade)
    {
        FadeOutThenIn(next);
        return 2 * next.fadeTime;
    }
    if (next.fadeTime > 0)
    {
        // The crossfade takes over from the source before FadeTo() gives that source the new clip.
        if (!isFirst) CreateNewCrossfade(next.fadeTime);
        FadeTo(*track, next.fadeTime, next.trackLoop, startSample);
        return next.fadeTime;
    }
    if (isFirst && !GameIsPaused())
    {
        constexpr float shortest = 0.001f;
        FadeTo(*track, shortest, next.trackLoop, startSample);
        return shortest;
    }
    if (!isFirst) Stop();
    SetupAudioSourceForSoundtrack(*track);
    Sound::Play(track->audioClip, next.trackLoop, startSample);
    return 0;
}

float Soundtrack::ResumeLastQueue(float fadeTime, bool playFromStart)
{
    if (lastQueuedSoundtrack.empty())
    {
        VelDebug::LogWarning("Can't resume track - nothing in the queue!", this);
        return 0;
    }
    if (!queuedSoundtrack.empty())
    {
        VelDebug::LogWarning("Can't resume last stopped track, as a track is already playing.", this);
        return 0;
    }
    // Copied rather than moved, so the remembered queue outlives this call.
    queuedSoundtrack = lastQueuedSoundtrack;
    Resume(playFromStart ? 0 : lastTimeSamples, fadeTime);
    return fadeTime;
}

// The queue must not be empty here, as its first entry is the track to resume. The clip is set
// first because PlayAtPoint() takes none.
void Soundtrack::Resume(int _timeSamples, float fadeTime)
{
    const bool loop = queuedSoundtrack.front().trackLoop;
    const MusicStorage* track = GetSoundtrack(GetCurrentTrackID());
    engine::AudioSource* source = audioSource();
    if (!track || !track->audioClip || !source) return;

    source->SetClip(track->audioClip);
    SetupAudioSourceForSoundtrack(*track);
    PlayAtPoint(loop, _timeSamples);
    if (fadeTime > 0) FadeIn(fadeTime, loop, _timeSamples);
}

// --- Stopping ---

float Soundtrack::StopAll(float fadeTime, bool storeCurrentIndex)
{
    const engine::AudioSource* source = audioSource();
    // An empty queue alone isn't enough to return: a track that was stopped with a fade has left
    // the queue but can still be heard, and so can a crossfade.
    if (queuedSoundtrack.empty() && source && !source->IsPlaying() && !IsCrossfading()) return 0;

    return ForceStopAll(fadeTime, storeCurrentIndex);
}

float Soundtrack::ForceStopAll(float fadeTime, bool storeCurrentIndex)
{
    // With a fade time, crossfades under way are left to finish by themselves.
    if (fadeTime <= 0) EndCrossfades();
    // Both this and the clearing of the queue need the current entry, so the position is stored
    // first.
    if (storeCurrentIndex) StoreCurrentSample();
    delayedTrack.reset();
    ClearSoundtrackQueue();
    // After an immediate stop, this keeps _Update() from reporting the same stop again.
    wasPlayingLastFrame = false;
    EventManager::Call_OnStopSoundtrack(GetKind().isMusic, fadeTime);

    if (fadeTime > 0 && IsPlaying())
    {
        FadeOut(fadeTime);
        return fadeTime;
    }
    Stop();
    return 0;
}

void Soundtrack::ClearSoundtrackQueue()
{
    // Who stops a track that is fading away already may resume it all the same.
    if (queuedSoundtrack.empty()) return;

    // Read before the queue is emptied, since without a current track the position would come out
    // as 0.
    lastTimeSamples = GetTimeSamplesToSave();
    lastQueuedSoundtrack = std::exchange(queuedSoundtrack, {});
    // Only the first track resumes at lastTimeSamples. The others start from their beginning when
    // their turn comes.
    for (QueuedSoundtrack& entry : lastQueuedSoundtrack)
    {
        entry.doResume = false;
        entry.newTimeSamples = 0;
    }
}

// --- Each frame ---

void Soundtrack::_Update()
{
    if (GameIsPaused() && !playWhilePaused) return;
    const float frameTime = GameIsPaused() ? engine::clock.physicsStep : engine::clock.GetFrameTime();

    for (const engine::Ref<MusicCrossfade>& crossfade : crossfades)
    {
        if (crossfade) crossfade->_Update();
    }
    // References to crossfades that have ended become null and are removed here.
    std::erase_if(crossfades, [](const auto& crossfade) { return !crossfade; });

    if (delayedTrack)
    {
        delayTime -= frameTime;
        if (delayTime <= 0) AfterDelay();
        Sound::_Update();
    }
    // While a track is delayed, the source may already be silent. UpdateQueue() would take that
    // for the end of the new track, which is already first in the queue, and drop it.
    if (!delayedTrack && !queuedSoundtrack.empty()) UpdateQueue();
    Sound::_Update();

    const bool isPlaying = IsPlaying();
    // Looks for the change from sound to silence after the queue has had its chance to start the
    // next track, so a handover within one frame isn't reported as a stop.
    if (wasPlayingLastFrame && !isPlaying)
    {
        EventManager::Call_OnStopSoundtrack(GetKind().isMusic, 0);
    }
    wasPlayingLastFrame = isPlaying;
}

void Soundtrack::UpdateQueue()
{
    const QueuedSoundtrack current = queuedSoundtrack.front();
    if (!IsPlaying())
    {
        // A track that has run to its end has no interrupted position left, so a later resume
        // starts it from the beginning.
        ClearSoundtrackSample(current.trackID);
        queuedSoundtrack.erase(queuedSoundtrack.begin());
        if (queuedSoundtrack.empty()) return;

        const QueuedSoundtrack next = queuedSoundtrack.front();
        const MusicStorage* track = GetSoundtrack(next.trackID);
        // An entry that can't be played stays first for now; the next update finds silence and
        // removes it.
        if (!track || !track->audioClip) return;
        SetupAudioSourceForSoundtrack(*track);
        Sound::Play(track->audioClip, next.trackLoop, GetStartSample(next));
    }
    else if (queuedSoundtrack.size() > 1)
    {
        // A copy, because erasing the first entry shifts the others and would invalidate a
        // reference.
        const QueuedSoundtrack next = queuedSoundtrack[1];
        const MusicStorage* track = GetSoundtrack(next.trackID);
        if (next.fadeTime <= 0 || !track || !track->audioClip || !IsNearEnd(next.fadeTime)) return;

        ClearSoundtrackSample(current.trackID);
        queuedSoundtrack.erase(queuedSoundtrack.begin());
        if (!next.isCrossfade) return FadeOutThenIn(next);
        CreateNewCrossfade(next.fadeTime);
        FadeTo(*track, next.fadeTime, next.trackLoop, GetStartSample(next));
    }
    else if (current.trackLoop && current.loopingOverlapTime > 0)
    {
        // With more, it would begin anew before it had faded in.
        const float overlap = std::min(current.loopingOverlapTime, audioSource()->GetClip()->GetLength() / 2);
        // A 10 second clip with an overlap of 8 is limited to 5: past its middle, the old pass
        // fades out while the source starts again from sample 0 and fades in.
        if (!IsNearEnd(overlap)) return;
        CreateNewCrossfade(overlap);
        FadeIn(overlap, true);
    }
}

// Compares in samples: for 2 seconds before the end of a 100 second clip at 44100 Hz, the position
// must exceed 98 * 44100 = 4321800. The source must exist; without a clip the answer is false.
bool Soundtrack::IsNearEnd(float seconds) const
{
    const engine::AudioSource* source = audioSource();
    const engine::AudioClip* clip = source->GetClip();
    return clip && static_cast<float>(source->GetSamplePosition()) >
                       (clip->GetLength() - seconds) * static_cast<float>(clip->GetFrequency());
}

// --- Fades ---

void Soundtrack::FadeTo(const MusicStorage& track, float fadeTime, bool loop, int startSample)
{
    SetupAudioSourceForSoundtrack(track);
    audioSource()->SetClip(track.audioClip);
    FadeIn(fadeTime, loop, startSample);
}

// The new track must already be first in the queue. The delay equals the fade, so AfterDelay()
// starts it when the old one has faded out.
void Soundtrack::FadeOutThenIn(const QueuedSoundtrack& next)
{
    FadeOut(next.fadeTime);
    delayedTrack = next;
    delayTime = next.fadeTime;
}

void Soundtrack::AfterDelay()
{
    // Emptied first, so that the queue is updated again from this frame on. The start position is
    // looked up only now, not when the track was asked for.
    const QueuedSoundtrack next = *std::exchange(delayedTrack, std::nullopt);
    if (const MusicStorage* track = GetSoundtrack(next.trackID))
        FadeTo(*track, next.fadeTime, next.trackLoop, GetStartSample(next));
}

void Soundtrack::CreateNewCrossfade(float fadeTime)
{
    if (MusicCrossfade* crossfade = MusicCrossfade::FadeOut(*this, audioSource(), fadeTime))
        crossfades.emplace_back(crossfade);
}

void Soundtrack::EndCrossfades()
{
    // The member list is emptied before anything is stopped, so changes to it during Stop() can't
    // disturb this loop.
    for (const engine::Ref<MusicCrossfade>& crossfade : std::exchange(crossfades, {}))
    {
        if (crossfade) crossfade->Stop();
    }
}

bool Soundtrack::IsCrossfading() const
{
    // The list may still hold null references until the next update, so its size says nothing.
    return std::ranges::any_of(crossfades, [](const auto& crossfade) { return crossfade.Get() != nullptr; });
}

void Soundtrack::EndOthers()
{
    if (!GetKind().isMusic || !KickStarter::settingsManager()->autoEndOtherMusicWhenPlayed) return;
    for (Sound* sound : engine::scenes.FindAll<Sound>())
        sound->EndOld(soundType, this);
}

// --- Tracks ---

const MusicStorage* Soundtrack::GetSoundtrack(int ID) const
{
    const auto& storages = KickStarter::settingsManager()->*GetKind().storages;
    // Empty slots in the settings are skipped, and the first track with the ID wins. The settings
    // keep ownership of it.
    const auto found = std::ranges::find_if(storages, [ID](const auto& track) { return track && track->ID == ID; });
    return found == storages.end() ? nullptr : found->get();
}

int Soundtrack::GetCurrentTrackID() const
{
    return queuedSoundtrack.empty() ? -1 : queuedSoundtrack.front().trackID;
}

bool Soundtrack::IsPlayingTrack(int trackID) const
{
    // During a delay the queue already names the new track, though the source may be silent.
    return GetCurrentTrackID() == trackID && (delayedTrack || IsPlaying());
}

void Soundtrack::SetupAudioSourceForSoundtrack(const MusicStorage& track)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const auto& ownGroup = GetKind().isMusic ? settings.musicMixerGroup : settings.sfxMixerGroup;
    audioSource()->mixerGroup = track.overrideMixerGroup ? track.overrideMixerGroup : ownGroup;
    SetRelativeVolume(track.relativeVolume);
}

void Soundtrack::SetRelativeVolume(float _relativeVolume)
{
    relativeVolume = _relativeVolume;
    // Asks the options again, so that the new relative volume takes effect.
    SetMaxVolume();
}

// --- Where tracks were interrupted ---

int Soundtrack::GetStartSample(const QueuedSoundtrack& next) const
{
    return next.doResume ? GetSoundtrackSample(next.trackID) : next.newTimeSamples;
}

int Soundtrack::GetSoundtrackSample(int trackID) const
{
    const auto found = std::ranges::find(oldSoundtrackSamples, trackID, &SoundtrackSample::trackID);
    return found == oldSoundtrackSamples.end() ? 0 : found->timeSample;
}

void Soundtrack::ClearSoundtrackSample(int trackID)
{
    std::erase_if(oldSoundtrackSamples, [=](const SoundtrackSample& sample) { return sample.trackID == trackID; });
}

void Soundtrack::SetSoundtrackSample(int trackID, int timeSample)
{
    // Keeps at most one position for each track; otherwise the search would go on finding the
    // older one.
    ClearSoundtrackSample(trackID);
    oldSoundtrackSamples.push_back({trackID, timeSample});
}

void Soundtrack::SyncTrackWithCurrent(int trackID, int sampleOffset)
{
    const engine::AudioSource* source = audioSource();
    // A negative offset can't reach before the start: position 1000 with offset -1500 gives 0.
    if (source) SetSoundtrackSample(trackID, std::max(source->GetSamplePosition() + sampleOffset, 0));
}

void Soundtrack::StoreCurrentSample()
{
    if (HoldsCurrentTrack()) SetSoundtrackSample(GetCurrentTrackID(), audioSource()->GetSamplePosition());
}

int Soundtrack::GetTimeSamplesToSave() const
{
    return HoldsCurrentTrack() ? audioSource()->GetSamplePosition() : 0;
}

/// It doesn't while the one before fades out.
bool Soundtrack::HoldsCurrentTrack() const
{
    const MusicStorage* track = GetSoundtrack(GetCurrentTrackID());
    // Comparing the clips matters during a fade out: the queue names the next track while the
    // source still holds the old one, whose position must not be filed under the new ID.
    return track && track->audioClip && audioSource() && audioSource()->GetClip() == track->audioClip && IsPlaying();
}

} // namespace Vel
