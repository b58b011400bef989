/*
 * Finds the parameters of a list in an asset or in the scene.
 */
#include "actions/ListParameters.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/FieldBinder.h"

namespace Vel
{

const ActionParameters& GetListParameters(ActionListSource source, engine::Ref<ActionList>& actionList,
                                          int actionListConstantID, ActionListAsset* actionListAsset)
{
    // Static, so that the returned reference stays valid after the call.
    static const ActionParameters none;
    if (source == ActionListSource::AssetFile) return actionListAsset ? actionListAsset->GetParameters() : none;

    // The list that is found also replaces the caller's reference.
    actionList = Action::AssignFile(actionListConstantID, actionList);
    return actionList ? actionList->GetParameters() : none;
}

} // namespace Vel
