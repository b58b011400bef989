/*
 * Declares the step that switches a conversation's option on or off, for now or for good. The
 * fields above the private part are what the designer sets; AssignValues turns them into the two
 * runtime values, and Run uses only those and switchType.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Conversation;

/// Shows or hides an option of a conversation.
class ActionDialogOption : public Action
{
public:
    // ENUM_NAMES below repeats these names, so a new value has to be added there too.
    enum class SwitchType
    {
        On,
        Off,
        OnForever,
        OffForever
    };

private:
    REFLECT(ActionDialogOption, Action, switchType, optionNumber, optionParameterID, linkedConversation,
            linkedConversationParameterID, constantID)
    NEEDS(linkedConversation)
    STEP(Dialogue, "Toggle option", "Sets the display of a dialogue option. Can hide, show, and lock options.")

public:
    SwitchType switchType = SwitchType::On;
    int optionNumber = 0; ///< the option's ID less one
    int optionParameterID = -1;
    engine::Ref<Conversation> linkedConversation;
    int linkedConversationParameterID = -1;
    int constantID = 0;

    static std::shared_ptr<ActionDialogOption> CreateNew(Conversation* conversationToModify, int dialogueOptionID,
                                                         SwitchType optionSwitchType);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Conversation> runtimeLinkedConversation;
    // The real ID, with the one added back or taken from the parameter.
    int runtimeOptionID = 0;
};
ENUM_NAMES(ActionDialogOption::SwitchType, On, Off, OnForever, OffForever)

} // namespace Vel
