/*
 * Ties each of the two levers to a boolean variable when the component is enabled.
 */
#include "game/minigames/lever/LeverPuzzleRepository.h"
#include "engine/reflect/Register.h"
#include "scripting/Variables.h"

#include "game/minigames/PuzzleVariables.h"
REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverPuzzleRepository)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

void LeverPuzzleRepository::OnEnabled()
{
    // The index tells the variables apart, so 0 must stay the door lever and 1 the stick lever.
    _haveDoorLever = FindOrAddVariable(*_variables, 0, Vel::VariableType::Boolean);
    _haveStickLever = FindOrAddVariable(*_variables, 1, Vel::VariableType::Boolean);
}

void LeverPuzzleRepository::Add(Vel::GVar* haveLever)
{
    if (haveLever) haveLever->SetBooleanValue(true);
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
