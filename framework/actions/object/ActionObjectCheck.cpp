/*
 * Resolves one object from the step's fields or parameters in AssignValues, then reports in
 * CheckCondition whether it exists and is active.
 */
#include "actions/object/ActionObjectCheck.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionObjectCheck)

namespace Vel
{

std::shared_ptr<ActionObjectCheck> ActionObjectCheck::CreateNew(engine::SceneObject* objectToCheck)
{
    const auto step = Action::CreateNew<ActionObjectCheck>();
    step->sceneObject = objectToCheck;
    return step;
}

void ActionObjectCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeSceneObject, sceneObject, constantID, parameterID);
}

bool ActionObjectCheck::CheckCondition()
{
    // An unresolved reference gives false, the same answer as an inactive object, so the two cases
    // can't be told apart.
    return runtimeSceneObject && runtimeSceneObject->IsActive();
}

} // namespace Vel
