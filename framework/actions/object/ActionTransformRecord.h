/*
 * Declares the step that records a transform, with its settings in the field table and its
 * findings in private references. AssignParentList supplies the local variables that AssignValues
 * may search, and Run then uses the object and variable found there. The object is only read; the
 * variable is what changes.
 */
#pragma once
#include "persistence/GlobalLocal.h"
#include "scripting/Action.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

/// Writes where an object is, how it is turned or how large it is into a variable.
class ActionTransformRecord : public Action
{
public:
    // Picks the branch in Read, so a new kind needs a case there and a name in the list below the
    // class.
    enum class TransformRecordType
    {
        Position,
        Rotation,
        Scale
    };

private:
    REFLECT(ActionTransformRecord, Action, isPlayer, playerID, obToRead, obToReadParameterID, obToReadConstantID,
            transformRecordType, transformLocation, variableLocation, variableID, variableParameterID, variables,
            variablesConstantID)
    STEP(Object, "Record transform", "Records the position, rotation or scale of an object into a Vector3 variable.")

public:
    bool isPlayer = false; ///< the object is the player's; the parameter below then tells which player
    int playerID = -1;
    // Not used while isPlayer is set.
    engine::Ref<engine::SceneObject> obToRead;
    int obToReadParameterID = -1;
    int obToReadConstantID = 0;
    TransformRecordType transformRecordType = TransformRecordType::Position;
    // Applies to all three kinds, the scale included.
    GlobalLocal transformLocation = GlobalLocal::Global;
    // Used twice: to find the variable and to upload it afterwards.
    VariableLocation variableLocation = VariableLocation::Global;
    int variableID = 0;
    int variableParameterID = -1;
    engine::Ref<Variables> variables;
    int variablesConstantID = 0;

    static std::shared_ptr<ActionTransformRecord> CreateNew(engine::SceneObject* objectToRecord,
                                                            TransformRecordType recordType, bool inWorldSpace,
                                                            VariableLocation variableLocation, int variableID,
                                                            Variables* variables = nullptr);

    void AssignParentList(ActionList* list) override { localVariables = LocalVariablesOf(list); }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // When this or the variable is null, Run returns without writing.
    engine::Ref<engine::SceneObject> runtimeObToRead;
    engine::Ref<GVar> runtimeVariable;
    // Filled along with the variable and handed to its upload.
    engine::Ref<Variables> runtimeVariables;
    engine::Ref<LocalVariables> localVariables;

    engine::Vector3 Read() const;
};
ENUM_NAMES(ActionTransformRecord::TransformRecordType, Position, Rotation, Scale)

} // namespace Vel
