/*
 * Declares the track, the clip and the behaviour that turn a character's movement into animator
 * parameters. Each shot passes its two factors to the behaviour it creates, which multiplies them
 * by fixed base factors before use.
 */
#pragma once
#include "characters/animation/CharacterAnimationBehaviour.h"
#include "characters/animation/CharacterAnimationShot.h"
#include <string>

namespace Vel
{

/// Tells the animator of a character how fast something else in the timeline moves and turns it.
class CharacterAnimation3DTrack : public engine::TimelineTrack
{
    REFLECT(CharacterAnimation3DTrack, engine::TimelineTrack)
};

class CharacterAnimation3DShot : public CharacterAnimationShot
{
    REFLECT(CharacterAnimation3DShot, CharacterAnimationShot, moveScaleFactor, turnScaleFactor)

public:
    float moveScaleFactor = 1;
    float turnScaleFactor = 1;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class CharacterAnimation3DBehaviour : public CharacterAnimationBehaviour
{
    REFLECT(CharacterAnimation3DBehaviour, CharacterAnimationBehaviour)

public:
    void Init(CharacterAnimation3DShot* shot, float newMoveScaleFactor, float newTurnScaleFactor);
    void ProcessFrame(const engine::TimelineFrame& frame) override;

private:
    // Already includes the base factor of 0.5, so this default equals a shot factor of 1. The same
    // holds for the 0.02 below.
    float moveScaleFactor = 0.5f;
    float turnScaleFactor = 0.02f;
    // Means something only while lastFramePosition isn't zero, since OnPause clears just the
    // position.
    engine::Vector3 lastFrameForward;

    void Approach(const std::string& parameter, float target, float frameTime) const;
};

} // namespace Vel
