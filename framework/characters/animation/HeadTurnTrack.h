/*
 * Declares the clips that say where a character looks, and the mixer that applies them. The mixing
 * is done in one behaviour for the track, since overlapping clips must end in a single override.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/timeline/Timeline.h"
#include <string>

namespace engine
{
class Transform;
}

namespace Vel
{

class Char;

/// Where a character looks in a timeline.
class HeadTurnTrack : public engine::TimelineTrack
{
    REFLECT(HeadTurnTrack, engine::TimelineTrack)

public:
    std::shared_ptr<engine::TimelineBehaviour> CreateMixer(engine::TimelineDirector& director) override;
};

class HeadTurnShot : public engine::TimelineShot
{
    REFLECT(HeadTurnShot, engine::TimelineShot, headTurnTarget, localSpaceOffset)

public:
    std::string headTurnTarget; ///< the name of its object
    engine::Vector3 localSpaceOffset;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class HeadTurnPlayableBehaviour : public engine::TimelineBehaviour
{
    REFLECT(HeadTurnPlayableBehaviour, engine::TimelineBehaviour)

public:
    engine::Ref<engine::Transform> headTurnTarget;
    // Copied from the shot's localSpaceOffset when the behaviour is made.
    engine::Vector3 headTurnOffset;

    // False when the director found no object for the shot's target name.
    bool IsValid() const { return headTurnTarget.GetObject() != nullptr; }
};

class HeadTurnMixer : public engine::TimelineBehaviour
{
    REFLECT(HeadTurnMixer, engine::TimelineBehaviour)

public:
    void ProcessFrame(const engine::TimelineFrame& frame) override;
    void OnStop() override;

private:
    // Empty until a frame's binding has a Char; until then ProcessFrame and OnStop leave the head
    // alone.
    engine::Ref<Char> _character;
};

} // namespace Vel
