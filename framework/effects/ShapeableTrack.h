/*
 * Declares what a timeline needs to drive a figure's looks: a track that makes the mixer, shots
 * that hold the settings, and behaviours that carry them to the mixer.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/timeline/Timeline.h"
#include <set>

namespace Vel
{

class Shapeable;

/// The looks of a figure in a timeline. Bound to the object with the `Shapeable`.
class ShapeableTrack : public engine::TimelineTrack
{
    REFLECT(ShapeableTrack, engine::TimelineTrack)

public:
    std::shared_ptr<engine::TimelineBehaviour> CreateMixer(engine::TimelineDirector& director) override;
};

// The settings of one clip. CreateBehaviour copies them, so a later change here doesn't reach a
// behaviour that exists already.
class ShapeableShot : public engine::TimelineShot
{
    REFLECT(ShapeableShot, engine::TimelineShot, groupID, keyID, intensity)

public:
    int groupID = 0;
    int keyID = 0;
    // The key's value at full weight; the mixer scales it down while the clip blends.
    int intensity = 100;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class ShapeablePlayableBehaviour : public engine::TimelineBehaviour
{
    REFLECT(ShapeablePlayableBehaviour, engine::TimelineBehaviour)

public:
    int groupID = 0;
    int keyID = 0;
    int intensity = 100;

    static bool IsValid() { return true; }
};

class ShapeableMixer : public engine::TimelineBehaviour
{
    REFLECT(ShapeableMixer, engine::TimelineBehaviour)

public:
    void ProcessFrame(const engine::TimelineFrame& frame) override;
    void OnStop() override;

private:
    // Taken from the bound object when first found, then kept for later frames and for OnStop.
    engine::Ref<Shapeable> shapeable;
    std::set<int> groups; ///< which it has taken over
};

} // namespace Vel
