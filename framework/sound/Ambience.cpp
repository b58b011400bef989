/*
 * Tells the shared Soundtrack code which settings and saved fields to use when it plays ambience.
 */
#include "sound/Ambience.h"
#include "engine/reflect/Register.h"
#include "kernel/SettingsManager.h"
#include "persistence/MainData.h"

REGISTER_TYPE(Vel::Ambience)

namespace Vel
{

const SoundtrackKind& Ambience::GetKind() const
{
    // Pointers to members name a field and no object, so one constant table serves every instance
    // and is applied to whichever SettingsManager or MainData is at hand. Being static, it
    // outlives the call that returns a reference to it.
    static constexpr SoundtrackKind kind = {
        .soundType = SoundType::SFX,
        .isMusic = false,
        .storages = &SettingsManager::ambienceStorages,
        .playWhilePaused = &SettingsManager::playAmbienceWhilePaused,
        .loadFadeTime = &SettingsManager::loadAmbienceFadeTime,
        .crossfadeWhenLoading = &SettingsManager::crossfadeAmbienceWhenLoading,
        .restartTrackWhenLoading = &SettingsManager::restartAmbienceTrackWhenLoading,
        .queueData = &MainData::ambienceQueueData,
        .lastQueueData = &MainData::lastAmbienceQueueData,
        .timeSamples = &MainData::ambienceTimeSamples,
        .lastTimeSamples = &MainData::lastAmbienceTimeSamples,
        .oldTimeSamples = &MainData::oldAmbienceTimeSamples,
    };
    return kind;
}

} // namespace Vel
