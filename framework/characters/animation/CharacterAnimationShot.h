#pragma once
#include "engine/timeline/Timeline.h"

namespace Vel
{

/// A clip of a timeline that animates a character by how it moves.
class CharacterAnimationShot : public engine::TimelineShot
{
    REFLECT(CharacterAnimationShot, engine::TimelineShot)
};

} // namespace Vel
