#pragma once
#include "scripting/VariableType.h"
#include <cstddef>

namespace Vel
{
class GVar;
class Variables;
} // namespace Vel

namespace Tinmoor2::MiniGames
{

/// In which a puzzle remembers something. Never none: what the designers have left out is reported and added, so that
/// the puzzle can be played.
Vel::GVar* FindOrAddVariable(Vel::Variables& variables, int id, Vel::VariableType type);

/// The board at which the player has stopped; the first one when the game no longer has that one.
int GetRememberedBoard(const Vel::GVar& variable, std::size_t boardCount);

} // namespace Tinmoor2::MiniGames
