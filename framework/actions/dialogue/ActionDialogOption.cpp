/*
 * Shows, hides or locks one option of a conversation, and ends in the same call. AssignValues must
 * run before Run, since it resolves both the conversation and the option's ID that Run passes on.
 */
#include "actions/dialogue/ActionDialogOption.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "speech/Conversation.h"
#include <limits>

REGISTER_TYPE(Vel::ActionDialogOption)

namespace Vel
{

std::shared_ptr<ActionDialogOption> ActionDialogOption::CreateNew(Conversation* conversationToModify,
                                                                  int dialogueOptionID, SwitchType optionSwitchType)
{
    const auto step = Action::CreateNew<ActionDialogOption>();
    step->linkedConversation = conversationToModify;
    // Stored one below the ID, and AssignValues adds the one back: ID 5 is kept as 4 and comes out
    // as 5.
    step->optionNumber = dialogueOptionID - 1;
    step->switchType = optionSwitchType;
    return step;
}

void ActionDialogOption::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeLinkedConversation, linkedConversation, constantID, linkedConversationParameterID);
    // No option has the largest number less one.
    const int ID = optionNumber < std::numeric_limits<int>::max() ? optionNumber + 1 : -1;
    runtimeOptionID = AssignInteger(parameters, optionParameterID, ID);
}

float ActionDialogOption::Run()
{
    // Without a conversation the step ends quietly and the list goes on.
    if (!runtimeLinkedConversation) return 0;

    // Splits the choice into two flags: OffForever gives isOn false and isForever true.
    const bool isOn = switchType == SwitchType::On || switchType == SwitchType::OnForever;
    const bool isForever = switchType == SwitchType::OnForever || switchType == SwitchType::OffForever;
    runtimeLinkedConversation->SetOptionState(runtimeOptionID, isOn, isForever);
    return 0;
}

} // namespace Vel
