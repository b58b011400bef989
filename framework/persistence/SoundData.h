/*
 * Holds the playback position, volumes and fade progress of one sound as plain values, so that
 * they can be written to a save.
 */
#pragma once
#include "persistence/RememberData.h"
#include <string>

namespace Vel
{

/// A sound, as scenes remember it.
struct SoundData : RememberData
{
    // A new field has to be named here as well as declared below, or reflection doesn't know it.
    REFLECT_RECORD(SoundData, RememberData, isPlaying, isLooping, samplePoint, clipID, relativeVolume, maxVolume,
                   smoothVolume, fadeTime, originalFadeTime, fadeType, otherVolume, targetRelativeVolume,
                   originalRelativeVolume, relativeChangeTime, originalRelativeChangeTime)

    bool isPlaying = false;
    bool isLooping = false;
    int samplePoint = 0;
    std::string clipID; ///< asset by saved name
    float relativeVolume = 0, maxVolume = 0, smoothVolume = 0;
    float fadeTime = 0, originalFadeTime = 0;
    // Kept as an int, so this header doesn't need the enum's declaration.
    int fadeType = 0; ///< a `FadeType`
    float otherVolume = 0;
    float targetRelativeVolume = 0, originalRelativeVolume = 0;
    float relativeChangeTime = 0, originalRelativeChangeTime = 0;
};

} // namespace Vel
