/*
 * Picks a random output, if wanted never the same one twice in a row. The last output is kept in
 * ownVarValue and, if one is found, in an Integer variable that takes precedence over it.
 */
#include "actions/variable/ActionRandomCheck.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "scripting/GVar.h"

REGISTER_TYPE(Vel::ActionRandomCheck)

namespace Vel
{

std::shared_ptr<ActionRandomCheck> ActionRandomCheck::CreateNew(int numOutcomes, bool disallowSuccessive)
{
    const auto step = Action::CreateNew<ActionRandomCheck>();
    step->numSockets = numOutcomes;
    step->disallowSuccessive = disallowSuccessive;
    return step;
}

void ActionRandomCheck::AssignValues(const ActionParameters& parameters)
{
    // Cleared first, so a variable found earlier is not used once saveToVariable is off.
    runtimeVariable = nullptr;
    if (saveToVariable) FindVariable(parameters, isAssetFile);
}

int ActionRandomCheck::GetNextOutputIndex()
{
    if (numSockets <= 0)
    {
        LogWarning("Could not compute Random check because no values were possible!");
        return -1;
    }
    // With a single output there is no other to draw, and the loop below would not end.
    if (numSockets == 1 || !disallowSuccessive) return engine::random.Range(0, numSockets);

    const bool hasVariable = runtimeVariable && runtimeVariable->type == VariableType::Integer;
    if (hasVariable) ownVarValue = runtimeVariable->IntegerValue();
    else if (saveToVariable) LogWarning("No Integer variable found!");

    int output = ownVarValue;
    // Draws until the output differs from the last. With 3 outputs and a last one of 1, either 0
    // or 2 ends the loop; the initial -1 rules out nothing.
    while (output == ownVarValue)
        output = engine::random.Range(0, numSockets);

    ownVarValue = output;
    if (hasVariable)
    {
        runtimeVariable->SetIntegerValue(output);
        UploadVariable();
    }
    return output;
}

} // namespace Vel
