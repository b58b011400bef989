/*
 * Declares the message step and its set of built-in messages. The fields choose a receiver, a
 * message and, for custom ones, a number; AssignValues resolves them for Run and Skip.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Calls an operation, by its name, of all components of an object that have it.
class ActionSendMessage : public Action
{
public:
    enum class MessageToSend
    {
        TurnOn,
        TurnOff,
        Interact,
        Kill,
        // Not sent as a name itself: it makes Run use customMessage instead.
        Custom
    };

private:
    REFLECT(ActionSendMessage, Action, linkedObject, constantID, parameterID, isPlayer, playerID, playerParameterID,
            messageToSend, customMessage, customMessageParameterID, sendValue, customValue, customValueParameterID,
            affectChildren, ignoreWhenSkipping)
    STEP(Object, "Send message", "Sends a message to an object: to turn on or off, to run, to stop, or one of its own.")

public:
    engine::Ref<engine::SceneObject> linkedObject;
    int constantID = 0;
    int parameterID = -1;
    bool isPlayer = false; ///< the object is the player's, rather than the one above
    int playerID = -1;
    int playerParameterID = -1;
    MessageToSend messageToSend = MessageToSend::TurnOn;

    // With Custom
    std::string customMessage;
    int customMessageParameterID = -1;
    bool sendValue = false; ///< with the number below
    int customValue = 0;
    int customValueParameterID = -1;

    // Handed on to SendMessage, for custom and built-in messages alike.
    bool affectChildren = false;
    // Suits messages that should have no effect when the list is skipped; by default they are
    // still sent.
    bool ignoreWhenSkipping = false;

    static std::shared_ptr<ActionSendMessage> CreateNew(engine::SceneObject* receivingObject,
                                                        MessageToSend messageToSend);
    static std::shared_ptr<ActionSendMessage> CreateNew(engine::SceneObject* receivingObject,
                                                        const std::string& customMessage);
    static std::shared_ptr<ActionSendMessage> CreateNew(engine::SceneObject* receivingObject,
                                                        const std::string& customMessage, int customValue);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;

private:
    engine::Ref<engine::SceneObject> runtimeLinkedObject;
};
// Run sends these names as messages, so they are more than labels for display.
ENUM_NAMES(ActionSendMessage::MessageToSend, TurnOn, TurnOff, Interact, Kill, Custom)

} // namespace Vel
