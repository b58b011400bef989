/*
 * Declares the check, which derives from ActionCheck and answers through CheckCondition.
 * AssignValues has to run first, as the answer is about runtimeObToAffect.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Where something has to be seen.
enum class CheckVisState
{
    InScene, ///< wherever the camera looks
    InCamera
};
ENUM_NAMES(CheckVisState, InScene, InCamera)

class ActionVisibleCheck : public ActionCheck
{
    REFLECT(ActionVisibleCheck, ActionCheck, obToAffect, constantID, parameterID, checkVisState)
    STEP(Object, "Check visibility", "Asks whether an object can be seen.")

public:
    engine::Ref<engine::SceneObject> obToAffect;
    int constantID = 0;
    int parameterID = -1;
    // Makes a difference only for an object with a renderer.
    CheckVisState checkVisState = CheckVisState::InScene;

    static std::shared_ptr<ActionVisibleCheck> CreateNew(engine::SceneObject* objectToCheck,
                                                         CheckVisState visibilityToCheck = CheckVisState::InScene);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    // When it is null, the answer is that the object can't be seen.
    engine::Ref<engine::SceneObject> runtimeObToAffect;
};

} // namespace Vel
