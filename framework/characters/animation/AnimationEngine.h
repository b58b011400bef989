#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Which `AnimEngine` animates a character or an object.
enum class AnimationEngine
{
    Legacy = 0,
    SpritesEngine = 2,
    StateMachine = 3,
    SpritesEngineComplex = 4,
    Custom = 5 ///< one of the game's own, by its class name
};
ENUM_NAMES(AnimationEngine, Legacy, SpritesEngine, StateMachine, SpritesEngineComplex, Custom)

} // namespace Vel
