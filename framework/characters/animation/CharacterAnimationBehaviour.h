#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/timeline/TimelineBehaviour.h"

namespace Vel
{

class Char;
class CharacterAnimationShot;

/// What the timeline clips that animate characters have in common: they hold the character's own animation meanwhile.
class CharacterAnimationBehaviour : public engine::TimelineBehaviour
{
    REFLECT(CharacterAnimationBehaviour, engine::TimelineBehaviour)

public:
    /// Only this clip's own hold is ever released.
    void SetOverrideState(bool enable);
    void OnPause() override;

protected:
    engine::Ref<CharacterAnimationShot> activeShot;
    engine::Ref<Char> character;
    engine::Vector3 lastFramePosition; ///< zero when there is none

    /// False when there is none.
    bool FindCharacter(const engine::TimelineFrame& frame);
};

} // namespace Vel
