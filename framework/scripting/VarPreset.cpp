/*
 * Keeps one stored value per variable, found by the variable's ID. Updating adds entries for new
 * variables, filled with their present values, and removes those whose variable is gone; existing
 * entries keep what they hold.
 */
#include "scripting/VarPreset.h"
#include "engine/reflect/Register.h"
#include "scripting/GVar.h"
#include "scripting/Records.h"
#include <algorithm>

REGISTER_TYPE(Vel::PresetValue)
REGISTER_TYPE(Vel::VarPreset)

namespace Vel
{

PresetValue::PresetValue(const GVar& variable)
    : id(variable.id),
      val(variable.val),
      floatVal(variable.floatVal),
      textVal(variable.textVal),
      vector3Val(variable.vector3Val),
      sceneObjectVal(variable.sceneObjectVal),
      objectVal(variable.objectVal)
{
}

VarPreset::VarPreset(const GVars& variables, const std::vector<int>& usedIDs) : ID(FindFreeID(usedIDs))
{
    UpdateCollection(variables);
}

PresetValue* VarPreset::GetPresetValue(int variableID)
{
    const auto found = std::ranges::find(presetValues, variableID, &PresetValue::id);
    return found == presetValues.end() ? nullptr : &*found;
}

PresetValue& VarPreset::GetPresetValue(const GVar& variable)
{
    PresetValue* known = GetPresetValue(variable.id);
    // Adding an entry may reallocate the vector, which invalidates pointers and references
    // obtained earlier.
    return known ? *known : presetValues.emplace_back(variable);
}

void VarPreset::UpdateCollection(const GVars& variables)
{
    for (const auto& variable : variables)
    {
        if (variable) UpdateCollection(*variable);
    }
    // With entries for 1 and 2 and variables 2 and 3, the loop has added 3 and this removes 1.
    std::erase_if(presetValues, [&](const PresetValue& value) { return !FindRecord(variables, &GVar::id, value.id); });
}

} // namespace Vel
