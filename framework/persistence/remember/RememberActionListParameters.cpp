/*
 * Carries the parameters of an action list to and from a single string, which the list itself
 * writes and reads.
 */
#include "persistence/remember/RememberActionListParameters.h"
#include "engine/reflect/Register.h"
#include "scripting/ActionList.h"

REGISTER_TYPE(Vel::ActionListParamData)
REGISTER_TYPE(Vel::RememberActionListParameters)

namespace Vel
{

bool RememberActionListParameters::Fill(ActionListParamData& data)
{
    const auto* list = GetComponent<ActionList>();
    if (list) data.paramData = list->GetParameterData();
    // Without an action list this is false, and SaveData then gives an empty text.
    return list;
}

void RememberActionListParameters::Apply(const ActionListParamData& data)
{
    if (auto* list = GetComponent<ActionList>()) list->SetParameterData(data.paramData);
}

} // namespace Vel
