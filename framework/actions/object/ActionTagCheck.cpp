/*
 * Compares an object's tag with a list held in one string. AssignValues resolves the object, the
 * list and the output parameter, and CheckCondition reports the tag before it searches the list.
 */
#include "actions/object/ActionTagCheck.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionTagCheck)

namespace Vel
{

std::shared_ptr<ActionTagCheck> ActionTagCheck::CreateNew(engine::SceneObject* objectToCheck, const std::string& tag)
{
    const auto step = Action::CreateNew<ActionTagCheck>();
    step->objectToCheck = objectToCheck;
    step->tagsToCheck = tag;
    return step;
}

std::shared_ptr<ActionTagCheck> ActionTagCheck::CreateNew(engine::SceneObject* objectToCheck,
                                                          const std::vector<std::string>& tags)
{
    return CreateNew(objectToCheck, engine::Join(tags, ";"));
}

void ActionTagCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeObjectToCheck, objectToCheck, objectToCheckConstantID, objectToCheckParameterID);
    bind(tagsToCheck, tagsToCheckParameterID);
    bind.Output(detectedTagParameter, detectedTagParameterID, ParameterType::String);
}

bool ActionTagCheck::CheckCondition()
{
    if (!runtimeObjectToCheck) return false;

    const std::string& tag = runtimeObjectToCheck->tag;
    // Set before the list is looked at, so the output gets the tag even when the answer is false.
    if (detectedTagParameter) detectedTagParameter->SetValue(tag);
    if (tagsToCheck.empty()) return false;

    // Separators at both ends make only whole tags match: "Door;Key" becomes ";Door;Key;", which
    // contains ";Key;" but not ";Ke;". The field keeps the change, and a later check adds nothing
    // more.
    if (!tagsToCheck.starts_with(";")) tagsToCheck = ";" + tagsToCheck;
    if (!tagsToCheck.ends_with(";")) tagsToCheck += ";";
    return engine::Contains(tagsToCheck, ";" + tag + ";");
}

} // namespace Vel
