#pragma once
#include "engine/core/Ref.h"
#include "scripting/ActionListSource.h"
#include "scripting/ActionParameter.h"

namespace Vel
{

class ActionList;
class ActionListAsset;

/// For steps that reach into another list than their own. A scene's list is found anew by its number.
/// Empty when there is no such list, or when it uses none.
const ActionParameters& GetListParameters(ActionListSource source, engine::Ref<ActionList>& actionList,
                                          int actionListConstantID, ActionListAsset* actionListAsset);

} // namespace Vel
