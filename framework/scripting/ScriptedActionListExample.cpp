#include "scripting/ScriptedActionListExample.h"
#include "actions/actionlist/ActionComment.h"
#include "actions/character/ActionCharPathFind.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/inventory/ActionInventorySet.h"
#include "actions/variable/ActionVarCheck.h"
#include "characters/Player.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "navigation/Marker.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListManager.h"

REGISTER_TYPE(Vel::ScriptedActionListExample)

namespace Vel
{

void ScriptedActionListExample::RunSteps(std::vector<std::shared_ptr<Action>> steps)
{
    ActionList* list = GetComponent<ActionList>();
    if (!list) list = &Owner().AddComponent<ActionList>();
    const ActionListManager* lists = KickStarter::actionListManager();
    if (!lists || lists->IsListRunning(list)) return engine::LogWarning("Cannot run Actions at this time");

    list->actions = std::move(steps);
    list->Interact();
}

void ScriptedActionListExample::RunExampleOne()
{
    RunSteps({
        ActionComment::CreateNew("Running Example 1 - move the player, say something, and add an inventory item"),
        ActionCharPathFind::CreateNew(KickStarter::player(), markerToMoveTo),
        ActionSpeech::CreateNew_Player(playerSpeechText, playerSpeechTranslationID),
        ActionInventorySet::CreateNew_Add(inventoryItemIDToAdd),
        ActionComment::CreateNew("Example complete!"),
    });
}

void ScriptedActionListExample::RunExampleTwo()
{
    const auto check = ActionVarCheck::CreateNew_Global(globalBoolVariableID, true);
    const auto isTrue = ActionComment::CreateNew("The bool variable is currently True!");
    const auto isFalse = ActionComment::CreateNew("The bool variable is currently False!");
    check->SetOutputs(ActionEnd(isTrue.get()), ActionEnd(isFalse.get()));
    isTrue->SetOutput(Action::GenerateStopActionEnd());
    RunSteps({check, isTrue, isFalse});
}

} // namespace Vel
