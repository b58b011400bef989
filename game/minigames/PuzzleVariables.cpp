/*
 * Looks up the variable in which a puzzle is remembered, adding one if it is missing, and falls
 * back to 0 for a stored board number out of range.
 */
#include "game/minigames/PuzzleVariables.h"
#include "engine/core/Log.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"

namespace Tinmoor2::MiniGames
{

Vel::GVar* FindOrAddVariable(Vel::Variables& variables, int id, Vel::VariableType type)
{
    if (Vel::GVar* variable = variables.GetVariable(id, type)) return variable;

    engine::LogError("'" + variables.GetName() + "': its Variables lack one with the id " + std::to_string(id) +
                     " and the type " + std::string(engine::NameOf(type)) + ", in which a puzzle is remembered");
    // In front of one of another type that has taken the number
    auto variable = std::make_shared<Vel::GVar>();
    variable->id = id;
    variable->type = type;
    // The list shares in owning it, so the returned pointer holds while the entry stays there.
    return variables.vars.insert(variables.vars.begin(), variable)->get();
}

int GetRememberedBoard(const Vel::GVar& variable, std::size_t boardCount)
{
    const int board = variable.IntegerValue();
    // With 3 boards, 2 stays 2, while 3 and -1 give 0.
    return board >= 0 && static_cast<std::size_t>(board) < boardCount ? board : 0;
}

} // namespace Tinmoor2::MiniGames
