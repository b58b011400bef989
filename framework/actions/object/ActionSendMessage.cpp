/*
 * Sends a named message to an object's components. AssignValues fills in the custom text, the
 * number and the receiver, and Run picks the name and argument before calling SendMessage. Skip
 * goes through Run as well, unless the step is marked to be ignored when skipping.
 */
#include "actions/object/ActionSendMessage.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionSendMessage)

namespace Vel
{

std::shared_ptr<ActionSendMessage> ActionSendMessage::CreateNew(engine::SceneObject* receivingObject,
                                                                MessageToSend messageToSend)
{
    const auto step = Action::CreateNew<ActionSendMessage>();
    step->linkedObject = receivingObject;
    step->messageToSend = messageToSend;
    return step;
}

std::shared_ptr<ActionSendMessage> ActionSendMessage::CreateNew(engine::SceneObject* receivingObject,
                                                                const std::string& customMessage)
{
    const auto step = CreateNew(receivingObject, MessageToSend::Custom);
    step->customMessage = customMessage;
    return step;
}

// Each overload builds on the simpler one: this one adds the number, the one above the text, and
// the first the receiver and the kind of message.
std::shared_ptr<ActionSendMessage> ActionSendMessage::CreateNew(engine::SceneObject* receivingObject,
                                                                const std::string& customMessage, int customValue)
{
    const auto step = CreateNew(receivingObject, customMessage);
    step->sendValue = true;
    step->customValue = customValue;
    return step;
}

void ActionSendMessage::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(customMessage, customMessageParameterID);
    bind(customValue, customValueParameterID);
    bind(runtimeLinkedObject, linkedObject, constantID, parameterID);
    // For a player step the receiver bound above is replaced, even by null when no player is
    // found.
    if (!isPlayer) return;

    const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
    runtimeLinkedObject = player ? &player->Owner() : nullptr;
}

float ActionSendMessage::Run()
{
    if (!runtimeLinkedObject)
    {
        LogWarning("Cannot send message - no receiving object set!");
        return 0;
    }
    const bool isCustom = messageToSend == MessageToSend::Custom;
    // A built-in message is sent under its enumerator's own name, so TurnOff calls "TurnOff".
    // Renaming an enumerator would change which operation is called.
    const std::string message = isCustom ? customMessage : std::string(engine::NameOf(messageToSend));
    // The number goes along only with a custom message. With TurnOn, sendValue has no effect and
    // the argument stays empty.
    const engine::Argument argument = isCustom && sendValue ? engine::Argument(customValue) : engine::Argument();
    runtimeLinkedObject->SendMessage(message, argument, affectChildren);
    return 0;
}

void ActionSendMessage::Skip()
{
    // A skipped step has the same effect as a run one, including the warning when there is no
    // receiver.
    if (!ignoreWhenSkipping) Run();
}

} // namespace Vel
