#pragma once
#include "scripting/Action.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

/// Gives many variables the values of a preset.
class ActionVarPreset : public Action
{
    REFLECT(ActionVarPreset, Action, location, presetID, parameterID, ignoreOptionLinked)
    STEP(Variable, "Assign preset", "Gives the values of a preset to all global or all local variables.")

public:
    VariableLocation location = VariableLocation::Global; ///< of the game or of the scene
    int presetID = 0;
    int parameterID = -1;
    bool ignoreOptionLinked = false; ///< leaves alone what belongs to the options

    static std::shared_ptr<ActionVarPreset> CreateNew_Global(int presetID);
    static std::shared_ptr<ActionVarPreset> CreateNew_Local(int presetID);

    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<LocalVariables> localVariables;
};

} // namespace Vel
