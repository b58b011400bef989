/*
 * Gives a conversation's option a new label and the line ID that goes with it. AssignValues finds
 * the conversation and Run then makes the change in a single call, so the list does not wait.
 */
#include "actions/dialogue/ActionDialogOptionRename.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::ActionDialogOptionRename)

namespace Vel
{

std::shared_ptr<ActionDialogOptionRename> ActionDialogOptionRename::CreateNew(Conversation* conversationToModify,
                                                                              int dialogueOptionID,
                                                                              const std::string& newLabelText,
                                                                              int translationID)
{
    const auto step = Action::CreateNew<ActionDialogOptionRename>();
    step->linkedConversation = conversationToModify;
    step->optionID = dialogueOptionID;
    step->newLabel = newLabelText;
    // Kept beside the label, as both are handed to RenameOption together.
    step->lineID = translationID;
    return step;
}

void ActionDialogOptionRename::AssignValues(const ActionParameters& /*parameters*/)
{
    // Only the constant ID can stand in for the linked conversation here, which is why the
    // parameters are unused.
    runtimeLinkedConversation = AssignFile(constantID, linkedConversation);
}

float ActionDialogOptionRename::Run()
{
    // Without a conversation nothing is renamed and the step still ends normally.
    if (runtimeLinkedConversation) runtimeLinkedConversation->RenameOption(optionID, newLabel, lineID);
    return 0;
}

} // namespace Vel
