#pragma once
#include "scripting/Action.h"

namespace Vel
{

class ActionStateScript : public Action
{
    REFLECT(ActionStateScript, Action, isPlayer, playerID, playerParameterID, linkedObject, constantID, parameterID,
            fsmName, fsmNameParameterID, eventName, eventNameParameterID)
    STEP(ThirdParty, "StateScript", "Calls a specified Event within a StateScript state machine.")

public:
    bool isPlayer = false; ///< the object is the player's, rather than the one below
    int playerID = -1;
    int playerParameterID = -1;
    engine::Ref<engine::SceneObject> linkedObject;
    int constantID = 0;
    int parameterID = -1;
    std::string fsmName; ///< which of the object's machines; none for its only one
    int fsmNameParameterID = -1;
    std::string eventName;
    int eventNameParameterID = -1;

    static std::shared_ptr<ActionStateScript>
    CreateNew(engine::SceneObject* linkedObject, const std::string& eventToCall, const std::string& fsmName = {});

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<engine::SceneObject> runtimeLinkedObject;
};

} // namespace Vel
