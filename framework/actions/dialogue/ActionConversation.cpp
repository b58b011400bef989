/*
 * Opens a conversation from an action list and, if its options replace the outputs, turns the
 * chosen option into an ending. AssignValues must come first: it resolves the conversation, then
 * either the menu element to show it in or the outputs that match its options. Run hands the list
 * and this step to the conversation. With overrideOptions the step can run twice, first to open
 * the conversation and then with lastOption set, which GetNextOutputIndex reads and clears.
 */
#include "actions/dialogue/ActionConversation.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/elements/MenuDialogList.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionList.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"
#include "speech/Conversation.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::ActionConversation)

namespace Vel
{

std::shared_ptr<ActionConversation> ActionConversation::CreateNew(Conversation* conversationToRun)
{
    const auto step = Action::CreateNew<ActionConversation>();
    step->conversation = conversationToRun;
    return step;
}

void ActionConversation::AssignParentList(ActionList* actionList)
{
    parentActionList = actionList;
    // A reference found earlier is kept; FindElement needs it to expand tokens in the two names.
    if (!localVariables) localVariables = KickStarter::localVariables();
    Action::AssignParentList(actionList);
}

void ActionConversation::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeConversation, conversation, constantID, parameterID);

    if (!overrideOptions && setElement) FindElement(parameters);
    // A conversation that comes by parameter leaves the stored outputs as they are.
    if (overrideOptions && parameterID < 0 && runtimeConversation) UpdateSocketIDs();
}

void ActionConversation::FindElement(const ActionParameters& parameters)
{
    const auto name = [&](int nameParameterID, const std::string& field)
    { return ExpandName(AssignString(parameters, nameParameterID, field), localVariables, parameters); };
    const std::string menu = name(menuParameterID, menuName);
    const std::string element = name(elementParameterID, containerElementName);
    runtimeMenu = PlayerMenus::GetMenuWithName(menu);
    runtimeDialogList = engine::Cast<MenuDialogList>(PlayerMenus::GetElementWithName(menu, element));
    if (!runtimeDialogList) LogWarning("Cannot find DialogList element " + element + " inside Menu " + menu);
}

/// Keeps one output for each option, in their order; a new one stops the list.
void ActionConversation::UpdateSocketIDs()
{
    std::vector<int> ids;
    for (const auto& option : runtimeConversation->options)
    {
        if (option && !std::ranges::count(ids, option->ID)) ids.push_back(option->ID);
    }
    // With no IDs stored yet there is nothing to match, so the endings stay in place and only the
    // IDs are noted.
    if (overrideOptionSocketIDs.empty())
    {
        overrideOptionSocketIDs = ids;
        return;
    }
    if (overrideOptionSocketIDs == ids) return;

    // Endings move with their option's ID, not with their position. Stored IDs {1, 2} with endings
    // {A, B} and options now {2, 3} give {B, stop}: ID 2 is found at index 1, ID 3 is not found.
    std::vector<ActionEnd> ends;
    for (const int id : ids)
    {
        // An unknown ID gives the size of the list, which fails the first test below; the second
        // covers an endings list shorter than the IDs.
        const auto known = std::ranges::find(overrideOptionSocketIDs, id) - overrideOptionSocketIDs.begin();
        ends.push_back(known < std::ssize(overrideOptionSocketIDs) && known < std::ssize(endings)
                           ? endings[known]
                           : GenerateStopActionEnd());
    }
    overrideOptionSocketIDs = std::move(ids);
    endings = std::move(ends);
}

float ActionConversation::Run()
{
    if (!runtimeConversation)
    {
        LogWarning("Cannot start conversation - no Conversation assigned");
        return 0;
    }
    isRunning = false;
    if (overrideOptions)
    {
        // The list has come back to the step with the choice.
        if (runtimeConversation->lastOption >= 0) return 0;
    }
    else if (setElement && runtimeDialogList)
    {
        runtimeDialogList->overrideConversation = runtimeConversation;
        if (runtimeMenu) runtimeMenu->TurnOn(true);
    }
    runtimeConversation->Interact(parentActionList, this);
    return 0;
}

int ActionConversation::GetNextOutputIndex()
{
    if (!runtimeConversation) return -1;

    // Reading the choice also resets it to -1; otherwise the next Run with overrideOptions would
    // take it for a fresh choice and not open the conversation.
    const int chosen = std::exchange(runtimeConversation->lastOption, -1);
    return overrideOptions && chosen < std::ssize(endings) ? chosen : -1;
}

} // namespace Vel
