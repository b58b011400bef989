/*
 * Names four states of play, with their texts for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

enum class GameState
{
    Normal,
    Cutscene,
    DialogOptions,
    Paused
};
ENUM_NAMES(GameState, Normal, Cutscene, DialogOptions, Paused)

} // namespace Vel
