/*
 * Calls a named event in a state machine on a scene object, which is either linked to the step or
 * the owner of a player. AssignValues has to settle the object first, and Run then makes the call
 * and returns 0 without staying active.
 */
#include "actions/thirdparty/ActionStateScript.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"
#include "templates/StateScriptIntegration.h"

REGISTER_TYPE(Vel::ActionStateScript)

namespace Vel
{

std::shared_ptr<ActionStateScript> ActionStateScript::CreateNew(engine::SceneObject* linkedObject,
                                                                const std::string& eventToCall,
                                                                const std::string& fsmName)
{
    const auto step = Action::CreateNew<ActionStateScript>();
    step->linkedObject = linkedObject;
    step->eventName = eventToCall;
    step->fsmName = fsmName;
    return step;
}

void ActionStateScript::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (isPlayer)
    {
        const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
        // The machine is looked for on the object that owns the player. Without a player the
        // reference becomes null, so no object from an earlier run is left.
        runtimeLinkedObject = player ? &player->Owner() : nullptr;
    }
    else bind(runtimeLinkedObject, linkedObject, constantID, parameterID);
    bind(fsmName, fsmNameParameterID);
    bind(eventName, eventNameParameterID);
}

float ActionStateScript::Run()
{
    if (isPlayer && !KickStarter::player()) LogWarning("Cannot use Player's FSM since no Player was found!");
    // The warning above does not end the step; it is this test that prevents a call without an
    // object or an event name.
    if (runtimeLinkedObject && !eventName.empty())
        StateScriptIntegration::CallEvent(runtimeLinkedObject, eventName, fsmName);
    return 0;
}

} // namespace Vel
