/*
 * Declares the track, the clip and the behaviour that animate sprite characters in a timeline. The
 * shot holds the clip's settings, and CreateBehaviour copies them into a new behaviour, so a later
 * change to the shot doesn't reach a behaviour that already exists.
 */
#pragma once
#include "characters/animation/CharacterAnimationBehaviour.h"
#include "characters/animation/CharacterAnimationShot.h"
#include "navigation/PathSpeed.h"
#include "scripting/CharDirection.h"

namespace Vel
{

/// Lets the sprite of a character walk as something else in the timeline moves it.
class CharacterAnimation2DTrack : public engine::TimelineTrack
{
    REFLECT(CharacterAnimation2DTrack, engine::TimelineTrack)
};

class CharacterAnimation2DShot : public CharacterAnimationShot
{
    REFLECT(CharacterAnimation2DShot, CharacterAnimationShot, forceDirection, charDirection, turnInstantly, moveSpeed)

public:
    bool forceDirection = false; ///< faces one way, wherever it goes
    // Counts only while forceDirection is set; otherwise the look follows the movement.
    CharDirection charDirection = CharDirection::Down;
    bool turnInstantly = false;
    PathSpeed moveSpeed = PathSpeed::Walk;

    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class CharacterAnimation2DBehaviour : public CharacterAnimationBehaviour
{
    REFLECT(CharacterAnimation2DBehaviour, CharacterAnimationBehaviour)

public:
    void Init(PathSpeed newMoveSpeed, bool turnsInstantly, bool forcesDirection, CharDirection direction,
              CharacterAnimation2DShot* shot);
    void ProcessFrame(const engine::TimelineFrame& frame) override;

private:
    PathSpeed moveSpeed = PathSpeed::Walk;
    bool turnInstantly = false;
    bool forceDirection = false;
    CharDirection charDirection = CharDirection::Down;

    // Logs a warning and returns false when the engine is absent or not sprite-based, or when the
    // character turns its root object in 3D. Needs character to be set.
    bool CanAnimate() const;
    void Animate(const engine::Vector3& movement);
};

} // namespace Vel
