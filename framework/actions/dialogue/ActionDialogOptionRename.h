/*
 * Declares the step that relabels a conversation's option and offers that label for translation.
 * The same newLabel and lineID serve both sides: Run passes them to the conversation, and the
 * ITranslatable methods report them.
 */
#pragma once
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace Vel
{

class Conversation;

/// Gives an option of a conversation another text.
class ActionDialogOptionRename : public Action, public ITranslatable
{
    REFLECT(ActionDialogOptionRename, Action, optionID, newLabel, lineID, linkedConversation, constantID)
    NEEDS(linkedConversation)
    STEP(Dialogue, "Rename option", "Renames the label of a dialogue option.")

public:
    // The ID itself, not one less as in ActionDialogOption.
    int optionID = 0;
    std::string newLabel;
    int lineID = -1;
    engine::Ref<Conversation> linkedConversation;
    int constantID = 0;

    static std::shared_ptr<ActionDialogOptionRename> CreateNew(Conversation* conversationToModify, int dialogueOptionID,
                                                               const std::string& newLabelText, int translationID = -1);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    // The step has a single text, so each index gets the same answer.
    std::string GetTranslatableString(int /*index*/) const override { return newLabel; }
    int GetTranslationID(int /*index*/) const override { return lineID; }

private:
    // Set by AssignValues; until then it is empty and Run changes nothing.
    engine::Ref<Conversation> runtimeLinkedConversation;
};

} // namespace Vel
