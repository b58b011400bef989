/*
 * Fills a step's fields from the parameters of the current run, through the Assign functions of
 * Action. Simple values pass their current content in and take the answer back in the same field.
 * Variables need more work, because they may be global, local or held by a component, and a
 * parameter may name the variable or only its holder.
 */
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

namespace Vel
{

void FieldBinder::operator()(int& field, int parameterID) const
{
    field = Action::AssignInteger(parameters, parameterID, field);
}

void FieldBinder::operator()(float& field, int parameterID) const
{
    field = Action::AssignFloat(parameters, parameterID, field);
}

void FieldBinder::operator()(bool& field, int parameterID) const
{
    field = Action::AssignBoolean(parameters, parameterID, field);
}

void FieldBinder::operator()(std::string& field, int parameterID) const
{
    field = Action::AssignString(parameters, parameterID, field);
}

void FieldBinder::operator()(engine::Vector3& field, int parameterID) const
{
    field = Action::AssignVector3(parameters, parameterID, field);
}

void FieldBinder::Item(int& itemID, int parameterID) const
{
    // Items, documents and objectives are plain ints as well, so they need methods of their own;
    // the int operator would look them up as ordinary numbers.
    itemID = Action::AssignInvItemID(parameters, parameterID, itemID);
}

void FieldBinder::Document(int& documentID, int parameterID) const
{
    documentID = Action::AssignDocumentID(parameters, parameterID, documentID);
}

void FieldBinder::Objective(int& objectiveID, int parameterID) const
{
    objectiveID = Action::AssignObjectiveID(parameters, parameterID, objectiveID);
}

void FieldBinder::Variable(engine::Ref<GVar>& result, engine::Ref<Variables>& resultHolder, VariableLocation location,
                           int& variableID, int parameterID, const engine::Ref<Variables>& holder, int holderConstantID,
                           const LocalVariables* localVariables) const
{
    // Cleared first, so that an early return leaves nothing from an earlier run. The caller must
    // not pass the same reference as holder and resultHolder, since holder is read only after
    // this.
    result = nullptr;
    resultHolder = nullptr;
    if (location != VariableLocation::Component)
    {
        if (location == VariableLocation::Local && !localVariables) return;

        // The chosen ID is written back to the caller's field. The component path below leaves
        // that field alone.
        variableID = Action::AssignVariableID(parameters, parameterID, variableID);
        result = location == VariableLocation::Global ? GlobalVariables::GetVariable(variableID, true)
                                                      : LocalVariables::GetVariable(variableID, localVariables);
        return;
    }

    // The designer's choice is resolved first and serves as the value to fall back on when the
    // parameter is applied.
    Variables* component = Action::AssignFile(holderConstantID, holder);
    GVar* variable = component ? component->GetVariable(variableID) : nullptr;
    const ActionParameter* parameter = Action::GetParameterWithID(parameters, parameterID);
    component = Action::AssignVariablesComponent(parameters, parameterID, component);
    // A scene object parameter tells only which component to use, so the variable is looked up
    // again there by its ID. Other parameters can give the variable itself.
    if (parameter && parameter->parameterType == ParameterType::SceneObject)
        variable = component ? component->GetVariable(variableID) : nullptr;
    else variable = Action::AssignVariable(parameters, parameterID, variable);
    result = variable;
    resultHolder = component;
}

void FieldBinder::Output(engine::Ref<ActionParameter>& result, int parameterID, ParameterType type) const
{
    // The result refers to the parameter itself, so that the step can write into it.
    ActionParameter* parameter = Action::GetParameterWithID(parameters, parameterID);
    result = parameter && parameter->parameterType == type ? parameter : nullptr;
}

} // namespace Vel
