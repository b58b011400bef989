/*
 * Tells apart whether a game is being loaded, and in which way.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class LoadingGame
{
    No,
    InSameScene,
    InNewScene,
    JustSwitchingPlayer
};
ENUM_NAMES(LoadingGame, No, InSameScene, InNewScene, JustSwitchingPlayer)

} // namespace Vel
