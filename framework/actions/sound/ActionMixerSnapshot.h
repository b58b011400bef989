/*
 * Declares the step that moves the mixer between snapshots, and the pair of snapshot and weight
 * that a mix is made of. A single transition uses snapshot, a mix uses audioMixer together with
 * snapshotMixes, and changeTime serves both.
 */
#pragma once
#include "scripting/Action.h"

namespace engine
{
class AudioMixer;
class MixerSnapshot;
} // namespace engine

namespace Vel
{

struct SnapshotMix
{
    REFLECT_VALUE(SnapshotMix, snapshot, weight)

    engine::Ref<engine::MixerSnapshot> snapshot;
    float weight = 0;
};

class ActionMixerSnapshot : public Action
{
    REFLECT(ActionMixerSnapshot, Action, numSnapshots, snapshot, audioMixer, snapshotMixes, changeTime)
    STEP(Sound, "Set Mixer snapshot", "Transitions to a single or multiple Audio Mixer snapshots.")

public:
    int numSnapshots = 1; ///< 1 for a single one, else a mix
    engine::Ref<engine::MixerSnapshot> snapshot;
    engine::Ref<engine::AudioMixer> audioMixer;
    std::vector<SnapshotMix> snapshotMixes;
    // The default holds for a step made without a factory; both factories overwrite it, with 0 if
    // no time is given.
    float changeTime = 0.1f;

    static std::shared_ptr<ActionMixerSnapshot>
    CreateNew_Single(engine::MixerSnapshot* snapshot, float transitionTime = 0, bool waitUntilFinish = false);
    static std::shared_ptr<ActionMixerSnapshot> CreateNew_Mix(std::vector<SnapshotMix> snapshotMixData,
                                                              engine::AudioMixer* audioMixer, float transitionTime = 0,
                                                              bool waitUntilFinish = false);

    float Run() override;
    // The same time that Run would have waited, so 0 for a step that doesn't wait.
    float SkippedTime() const override { return willWait ? changeTime : 0; }
};

} // namespace Vel
