#include "actions/dialogue/ActionDialogOption.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::ActionDialogOption)

namespace Vel
{

std::shared_ptr<ActionDialogOption> ActionDialogOption::CreateNew(Conversation* conversationToModify,
                                                                  int dialogueOptionID, SwitchType optionSwitchType)
{
    const auto step = Action::CreateNew<ActionDialogOption>();
    step->linkedConversation = conversationToModify;
    step->optionNumber = dialogueOptionID - 1;
    step->switchType = optionSwitchType;
    return step;
}

void ActionDialogOption::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeLinkedConversation, linkedConversation, constantID, linkedConversationParameterID);
    runtimeOptionID = AssignInteger(parameters, optionParameterID, optionNumber + 1);
}

float ActionDialogOption::Run()
{
    if (!runtimeLinkedConversation) return 0;

    const bool isOn = switchType == SwitchType::On || switchType == SwitchType::OnForever;
    const bool isForever = switchType == SwitchType::OnForever || switchType == SwitchType::OffForever;
    runtimeLinkedConversation->SetOptionState(runtimeOptionID, isOn, isForever);
    return 0;
}

} // namespace Vel
