/*
 * Copies a position, rotation or scale from an object into a Vector3 variable. AssignValues finds
 * the object and the variable, Run reads the one through Read and writes the other. It all happens
 * in a single call, so the step never asks for a pause.
 */
#include "actions/object/ActionTransformRecord.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::ActionTransformRecord)

namespace Vel
{

std::shared_ptr<ActionTransformRecord>
ActionTransformRecord::CreateNew(engine::SceneObject* objectToRecord, TransformRecordType recordType, bool inWorldSpace,
                                 VariableLocation variableLocation, int variableID, Variables* variables)
{
    const auto step = Action::CreateNew<ActionTransformRecord>();
    step->obToRead = objectToRecord;
    step->transformRecordType = recordType;
    // The flag becomes the enum that Read compares against: world values for true, those against
    // the parent for false.
    step->transformLocation = inWorldSpace ? GlobalLocal::Global : GlobalLocal::Local;
    step->variableLocation = variableLocation;
    step->variableID = variableID;
    step->variables = variables;
    return step;
}

void ActionTransformRecord::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer)
    {
        const Player* player = AssignPlayer(playerID, parameters, obToReadParameterID);
        // Takes the scene object that owns the player component, or null without a player, in
        // which case Run does nothing.
        runtimeObToRead = player ? &player->Owner() : nullptr;
    }
    else bind(runtimeObToRead, obToRead, obToReadConstantID, obToReadParameterID);
    // The holder is kept in a member here, because Run needs it again for the upload.
    bind.Variable(runtimeVariable, runtimeVariables, variableLocation, variableID, variableParameterID, variables,
                  variablesConstantID, isAssetFile ? nullptr : localVariables.Get());
}

float ActionTransformRecord::Run()
{
    if (!runtimeObToRead || !runtimeVariable) return 0;

    runtimeVariable->SetVector3Value(Read());
    // Has to follow the write, so that the new value is the one uploaded.
    runtimeVariable->Upload(variableLocation, runtimeVariables);
    return 0;
}

// Expects runtimeObToRead to be set, which Run checks. Rotations are given as Euler angles.
engine::Vector3 ActionTransformRecord::Read() const
{
    const engine::Transform& transform = runtimeObToRead->transform;
    const bool isGlobal = transformLocation == GlobalLocal::Global;
    switch (transformRecordType)
    {
    case TransformRecordType::Position: return isGlobal ? transform.GetPosition() : transform.GetLocalPosition();
    case TransformRecordType::Rotation: return isGlobal ? transform.GetEuler() : transform.GetLocalEuler();
    case TransformRecordType::Scale: return isGlobal ? transform.GetWorldScale() : transform.GetLocalScale();
    }
    // Reached only with a value outside the enum, which gives an empty vector.
    return {};
}

} // namespace Vel
