/*
 * Declares the step that changes a sound's relative volume, with the fields a script stores and
 * the sound found for the current run.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Sound;

class ActionVolume : public Action
{
    REFLECT(ActionVolume, Action, soundObject, constantID, parameterID, newRelativeVolume, newRelativeVolumeParameterID,
            changeTime, changeTimeParameterID)
    NEEDS(soundObject)
    STEP(Sound, "Change volume", "Alters the 'relative volume' of any Sound object.")

public:
    // The stored choice, which AssignValues leaves as it is; what it resolves to goes into
    // runtimeSoundObject.
    engine::Ref<Sound> soundObject;
    int constantID = 0;
    int parameterID = -1;
    float newRelativeVolume = 1;
    int newRelativeVolumeParameterID = -1;
    float changeTime = 0;
    int changeTimeParameterID = -1;

    static std::shared_ptr<ActionVolume> CreateNew(Sound* sound, float newVolume, float transitionTime = 0,
                                                   bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    // Matches the wait in Run: a changeTime of 3 gives 3 with willWait and 0 without.
    float SkippedTime() const override { return willWait ? changeTime : 0; }

private:
    engine::Ref<Sound> runtimeSoundObject;
};

} // namespace Vel
