/*
 * Tells the shared Soundtrack code which settings and saved fields to use when it plays music.
 */
#include "sound/Music.h"
#include "engine/reflect/Register.h"
#include "kernel/SettingsManager.h"
#include "persistence/MainData.h"

REGISTER_TYPE(Vel::Music)

namespace Vel
{

const SoundtrackKind& Music::GetKind() const
{
    // Each entry has a counterpart in the table for ambience. An entry that pointed to the
    // ambience field instead would make the two share a queue, a position or a setting, so both
    // tables have to change together.
    static constexpr SoundtrackKind kind = {
        .soundType = SoundType::Music,
        .isMusic = true,
        .storages = &SettingsManager::musicStorages,
        .playWhilePaused = &SettingsManager::playMusicWhilePaused,
        .loadFadeTime = &SettingsManager::loadMusicFadeTime,
        .crossfadeWhenLoading = &SettingsManager::crossfadeMusicWhenLoading,
        .restartTrackWhenLoading = &SettingsManager::restartMusicTrackWhenLoading,
        .queueData = &MainData::musicQueueData,
        .lastQueueData = &MainData::lastMusicQueueData,
        .timeSamples = &MainData::musicTimeSamples,
        .lastTimeSamples = &MainData::lastMusicTimeSamples,
        .oldTimeSamples = &MainData::oldMusicTimeSamples,
    };
    return kind;
}

} // namespace Vel
