/*
 * Declares a check that can also hand on the tag it finds. The tags are kept as one string, so a
 * single text parameter can replace the whole list.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Asks whether an object has one of several tags.
class ActionTagCheck : public ActionCheck
{
    REFLECT(ActionTagCheck, ActionCheck, objectToCheck, objectToCheckConstantID, objectToCheckParameterID, tagsToCheck,
            tagsToCheckParameterID, detectedTagParameterID)
    STEP(Object, "Check tag", "Asks whether an object has one of several tags.")

public:
    engine::Ref<engine::SceneObject> objectToCheck;
    int objectToCheckConstantID = 0;
    int objectToCheckParameterID = -1;
    // Spaces are not trimmed: in "Door; Key" the second entry is " Key", which doesn't match the
    // tag "Key". An empty string makes the check false.
    std::string tagsToCheck; ///< with ";" between them
    int tagsToCheckParameterID = -1;
    int detectedTagParameterID = -1; ///< takes the tag that the object has

    static std::shared_ptr<ActionTagCheck> CreateNew(engine::SceneObject* objectToCheck, const std::string& tag);
    // Joins the tags into the single-string form and passes them to the overload above.
    static std::shared_ptr<ActionTagCheck> CreateNew(engine::SceneObject* objectToCheck,
                                                     const std::vector<std::string>& tags);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    engine::Ref<engine::SceneObject> runtimeObjectToCheck;
    engine::Ref<ActionParameter> detectedTagParameter;
};

} // namespace Vel
