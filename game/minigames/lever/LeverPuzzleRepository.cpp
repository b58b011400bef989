#include "game/minigames/lever/LeverPuzzleRepository.h"
#include "engine/reflect/Register.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverPuzzleRepository)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

void LeverPuzzleRepository::OnEnabled()
{
    auto* variables = GetComponent<Vel::Variables>();
    _haveDoorLever = variables->GetVariable(0, Vel::VariableType::Boolean);
    _haveStickLever = variables->GetVariable(1, Vel::VariableType::Boolean);
}

void LeverPuzzleRepository::Add(Vel::GVar* haveLever)
{
    if (haveLever) haveLever->SetBooleanValue(true);
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
