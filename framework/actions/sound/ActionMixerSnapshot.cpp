/*
 * Moves the audio mixer to a single snapshot or to a weighted mix of several. The factories set
 * the fields, and numSnapshots decides which of the two ways Run takes. Run is entered twice when
 * it waits: the first call starts the transition and returns its length, the second only ends the
 * step.
 */
#include "actions/sound/ActionMixerSnapshot.h"
#include "engine/audio/MixerSnapshot.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SnapshotMix)
REGISTER_TYPE(Vel::ActionMixerSnapshot)

namespace Vel
{

std::shared_ptr<ActionMixerSnapshot> ActionMixerSnapshot::CreateNew_Single(engine::MixerSnapshot* snapshot,
                                                                           float transitionTime, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionMixerSnapshot>();
    step->snapshot = snapshot;
    step->changeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionMixerSnapshot> ActionMixerSnapshot::CreateNew_Mix(std::vector<SnapshotMix> snapshotMixData,
                                                                        engine::AudioMixer* audioMixer,
                                                                        float transitionTime, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionMixerSnapshot>();
    // Any number but 1 selects the mix; it needn't match the size of snapshotMixes, which Run goes
    // through in full.
    step->numSnapshots = 2;
    step->snapshotMixes = std::move(snapshotMixData);
    step->audioMixer = audioMixer;
    step->changeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

float ActionMixerSnapshot::Run()
{
    // Reached after the wait; without this the transition would be started again.
    if (isRunning)
    {
        isRunning = false;
        return 0;
    }
    if (numSnapshots == 1)
    {
        if (!snapshot)
        {
            LogWarning("No Audio Mixer Snapshot assigned.");
            return 0;
        }
        snapshot->MoveTo(changeTime);
    }
    else if (audioMixer)
    {
        // The parts are copied into the engine's own type in their given order, with the weights
        // passed on as they are.
        std::vector<engine::WeightedSnapshot> mix;
        for (const SnapshotMix& part : snapshotMixes)
            mix.push_back({part.snapshot, part.weight});
        audioMixer->MoveTo(mix, changeTime);
    }
    // With willWait and a changeTime of 0.5, this returns 0.5 and the next call returns 0. With a
    // changeTime of 0 the step ends at once.
    isRunning = willWait && changeTime > 0;
    return isRunning ? changeTime : 0;
}

} // namespace Vel
