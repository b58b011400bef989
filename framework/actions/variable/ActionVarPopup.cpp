/*
 * Turns the value of a pop-up variable into the index of the output to follow. The creators look
 * the variable up early to learn how many values it has, so that there is an output for each. When
 * the step runs, a missing variable or one of another type gives -1.
 */
#include "actions/variable/ActionVarPopup.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/VariablesManager.h"

REGISTER_TYPE(Vel::ActionVarPopup)

namespace Vel
{

std::shared_ptr<ActionVarPopup> ActionVarPopup::CreateNew_Global(int variableID)
{
    const VariablesManager* manager = KickStarter::variablesManager();
    return CreateFor(manager->GetVariable(variableID), VariableLocation::Global, variableID);
}

std::shared_ptr<ActionVarPopup> ActionVarPopup::CreateNew_Local(int variableID)
{
    return CreateFor(LocalVariables::GetVariable(variableID), VariableLocation::Local, variableID);
}

std::shared_ptr<ActionVarPopup> ActionVarPopup::CreateFor(const GVar* variable, VariableLocation location,
                                                          int variableID)
{
    const auto step = Action::CreateNew<ActionVarPopup>();
    step->location = location;
    step->variableID = variableID;
    // The number of outputs is fixed here. If the variable can't be found yet or isn't a pop-up,
    // numSockets keeps its default.
    if (variable && variable->type == VariableType::PopUp) step->numSockets = variable->GetNumPopUpValues();
    return step;
}

int ActionVarPopup::GetNextOutputIndex()
{
    if (!runtimeVariable)
    {
        LogWarning("Variable: Pop Up switch Action is referencing a Variable that does not exist!");
    }
    else if (runtimeVariable->type != VariableType::PopUp)
    {
        LogWarning("Variable: Pop Up switch Action is referencing a Variable that is not a PopUp!");
        // Dropped so that the return at the end gives -1 instead of taking another type's number
        // for an output.
        runtimeVariable = nullptr;
    }
    if (numSockets <= 0)
    {
        LogWarning("Could not compute Random check because no values were possible!");
        return -1;
    }
    // The value is the index itself: 2 leads to the third output.
    return runtimeVariable ? runtimeVariable->IntegerValue() : -1;
}

} // namespace Vel
