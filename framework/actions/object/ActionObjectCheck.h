/*
 * Declares a yes-or-no step about one object, whose reference is resolved by AssignValues before
 * CheckCondition reads it.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Asks whether an object is there.
class ActionObjectCheck : public ActionCheck
{
    REFLECT(ActionObjectCheck, ActionCheck, sceneObject, constantID, parameterID)
    STEP(Object, "Check presence", "Asks whether an object is there and active.")

public:
    engine::Ref<engine::SceneObject> sceneObject;
    int constantID = 0;
    int parameterID = -1;

    static std::shared_ptr<ActionObjectCheck> CreateNew(engine::SceneObject* objectToCheck);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    // Kept apart from sceneObject, so binding a parameter doesn't overwrite the object set on the
    // step.
    engine::Ref<engine::SceneObject> runtimeSceneObject;
};

} // namespace Vel
