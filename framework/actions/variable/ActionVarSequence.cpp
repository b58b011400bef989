/*
 * Follows the outputs one after another, a step further with each run. The place is kept in
 * ownVarValue, counted from 0, or in an Integer variable, counted from 1. After the last output it
 * starts again or stays there.
 */
#include "actions/variable/ActionVarSequence.h"
#include "engine/reflect/Register.h"
#include "scripting/GVar.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionVarSequence)

namespace Vel
{

std::shared_ptr<ActionVarSequence> ActionVarSequence::CreateNew(int numOutcomes, bool doLoop)
{
    const auto step = Action::CreateNew<ActionVarSequence>();
    step->numSockets = numOutcomes;
    step->doLoop = doLoop;
    return step;
}

void ActionVarSequence::AssignValues(const ActionParameters& parameters)
{
    if (saveToVariable) FindVariable(parameters, isAssetFile);
}

int ActionVarSequence::GetNextOutputIndex()
{
    if (numSockets <= 0)
    {
        LogWarning("Could not compute Random check because no values were possible!");
        return -1;
    }
    if (saveToVariable) return TakeFromVariable();

    const int output = ownVarValue;
    // With 3 outputs the place goes 0, 1, 2 and then back to 0 with doLoop, or stays at 2 without.
    ownVarValue = output + 1 < numSockets ? output + 1 : doLoop ? 0 : numSockets - 1;
    return output;
}

int ActionVarSequence::TakeFromVariable()
{
    if (variableID == -1 || !runtimeVariable) return -1;
    if (runtimeVariable->type != VariableType::Integer)
    {
        LogWarning("'Variable: Run sequence' Action is referencing a Variable that does not exist or is not an "
                   "Integer!");
        return -1;
    }
    // A variable still at 0, or below it, counts as the first place.
    const int place = std::max(runtimeVariable->IntegerValue(), 1);
    // With 3 outputs, a place of 3 stores 1 with doLoop or 3 without, and this run returns 2.
    runtimeVariable->SetIntegerValue(place < numSockets ? place + 1 : doLoop ? 1 : numSockets);
    UploadVariable();
    return place - 1;
}

} // namespace Vel
