#pragma once
#include "scripting/VariableType.h"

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

} // namespace Tinmoor2::MiniGames
