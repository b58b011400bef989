#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Conversation;
class Menu;
class MenuDialogList;

/// Opens a conversation. Its options may stand in for the outputs of the step; otherwise the list goes on, if at all,
/// when the conversation has ended.
class ActionConversation : public Action
{
    REFLECT(ActionConversation, Action, conversation, parameterID, constantID, overrideOptions, overrideOptionSocketIDs,
            numSockets, setElement, menuName, menuParameterID, containerElementName, elementParameterID)
    STEP(Dialogue, "Start conversation",
         "Enters Conversation mode, and displays the available dialogue options in a specified conversation.")

public:
    engine::Ref<Conversation> conversation;
    int parameterID = -1;
    int constantID = 0;
    bool overrideOptions = false;
    std::vector<int> overrideOptionSocketIDs; ///< the option that each output stands for
    int numSockets = 1;
    bool setElement = false; ///< shows the options in this element of a menu
    std::string menuName;
    int menuParameterID = -1;
    std::string containerElementName;
    int elementParameterID = -1;

    static std::shared_ptr<ActionConversation> CreateNew(Conversation* conversationToRun);

    int NumSockets() const override { return overrideOptions ? numSockets : 1; }
    void AssignParentList(ActionList* actionList) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    int GetNextOutputIndex() override;

private:
    engine::Ref<Conversation> runtimeConversation;
    engine::Ref<Menu> runtimeMenu;
    engine::Ref<MenuDialogList> runtimeDialogList;
    engine::Ref<ActionList> parentActionList;
    engine::Ref<LocalVariables> localVariables;

    void FindElement(const ActionParameters& parameters);
    void UpdateSocketIDs();
};

} // namespace Vel
