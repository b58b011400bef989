#include "game/minigames/totem/TotemRepository.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/IntegerList.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::TotemRepository)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void TotemRepository::OnEnabled()
{
    _localVariables = GetComponent<Vel::Variables>();
    _isBluePalettePresent = _localVariables->GetVariable(0, Vel::VariableType::Boolean);
    _isGreenPalettePresent = _localVariables->GetVariable(1, Vel::VariableType::Boolean);
    _isBlackPalettePresent = _localVariables->GetVariable(2, Vel::VariableType::Boolean);
    _isRedPalettePresent = _localVariables->GetVariable(3, Vel::VariableType::Boolean);
    _isWhitePalettePresent = _localVariables->GetVariable(4, Vel::VariableType::Boolean);
    _savedTotemBlockTypes = _localVariables->GetVariable(5, Vel::VariableType::String);
    _savedTotemBlockColors = _localVariables->GetVariable(6, Vel::VariableType::String);
}

std::vector<int> TotemRepository::GetBlockTypes() const
{
    return ReadIntegerList(*_savedTotemBlockTypes);
}

std::vector<int> TotemRepository::GetBlockColors() const
{
    return ReadIntegerList(*_savedTotemBlockColors);
}

void TotemRepository::SaveBlockTypes(const std::vector<int>& blockTypes)
{
    WriteIntegerList(*_savedTotemBlockTypes, blockTypes);
}

void TotemRepository::SaveBlockColors(const std::vector<int>& blockColors)
{
    WriteIntegerList(*_savedTotemBlockColors, blockColors);
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
