/*
 * Overwrites the fields of a step with the values of script parameters. The overload is chosen by
 * the field's type; IDs of items, documents and objectives are plain ints too, so they need
 * methods with names of their own.
 */
#include "scripting/FieldBinder.h"

namespace Vel
{

void FieldBinder::operator()(int& field, int parameterID) const
{
    // The present value goes in as the last argument and the result is written back over it, as in
    // the other overloads.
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

void FieldBinder::Output(engine::Ref<ActionParameter>& result, int parameterID, ParameterType type) const
{
    ActionParameter* parameter = Action::GetParameterWithID(parameters, parameterID);
    // An unknown ID or a parameter of another type clears the result, so an earlier binding
    // doesn't linger.
    result = parameter && parameter->parameterType == type ? parameter : nullptr;
}

} // namespace Vel
