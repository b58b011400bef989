/*
 * Keeps the puzzle's state in script variables: five flags for the palettes found, and two lists
 * of numbers for the types and colours of the blocks. OnEnabled has to run first, because the
 * other methods use the variables it fetches without a check. Types and colours are saved apart,
 * so a caller must write both to keep them matched.
 */
#include "game/minigames/totem/TotemRepository.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/IntegerList.h"
#include "scripting/Variables.h"

#include "game/minigames/PuzzleVariables.h"
REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::TotemRepository)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

void TotemRepository::OnEnabled()
{
    // The numbers 0 to 6 tell the variables apart. Exchanging two of them would make a flag or
    // list read what was stored for another.
    _isBluePalettePresent = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Boolean);
    _isGreenPalettePresent = FindOrAddVariable(*_localVariables, 1, Vel::VariableType::Boolean);
    _isBlackPalettePresent = FindOrAddVariable(*_localVariables, 2, Vel::VariableType::Boolean);
    _isRedPalettePresent = FindOrAddVariable(*_localVariables, 3, Vel::VariableType::Boolean);
    _isWhitePalettePresent = FindOrAddVariable(*_localVariables, 4, Vel::VariableType::Boolean);
    _savedTotemBlockTypes = FindOrAddVariable(*_localVariables, 5, Vel::VariableType::String);
    _savedTotemBlockColors = FindOrAddVariable(*_localVariables, 6, Vel::VariableType::String);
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
