/*
 * Checks whether a chosen list is running, or whether the step's own list is being skipped.
 * `AssignValues` resolves the chosen list into a runtime reference, which `CheckCondition` hands
 * to the manager for scene lists or for assets. For the skipping test, `Run` and `Skip` leave a
 * flag that `CheckCondition` reads.
 */
#include "actions/actionlist/ActionCheckActionList.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCheckActionList)

namespace Vel
{

std::shared_ptr<ActionCheckActionList> ActionCheckActionList::CreateNew_CheckSelfIsSkipping()
{
    const auto step = Action::CreateNew<ActionCheckActionList>();
    step->checkSelfSkipping = true;
    return step;
}

std::shared_ptr<ActionCheckActionList> ActionCheckActionList::CreateNew_CheckOther(ActionList* actionList)
{
    // `listSource` keeps its default, `InScene`, which fits this kind of list.
    const auto step = Action::CreateNew<ActionCheckActionList>();
    step->actionList = actionList;
    return step;
}

std::shared_ptr<ActionCheckActionList> ActionCheckActionList::CreateNew_CheckOther(ActionListAsset* actionListAsset)
{
    const auto step = Action::CreateNew<ActionCheckActionList>();
    step->listSource = ListSource::AssetFile;
    step->actionListAsset = actionListAsset;
    return step;
}

void ActionCheckActionList::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // Only the reference for the current source is renewed, and `CheckCondition` reads the same
    // one.
    if (listSource == ListSource::InScene) bind(runtimeActionList, actionList, constantID, parameterID);
    else runtimeActionListAsset = AssignObject(parameters, parameterID, actionListAsset);
}

float ActionCheckActionList::Run()
{
    // Clears what an earlier `Skip` left, as the step can be run again.
    isSkipping = false;
    return 0;
}

void ActionCheckActionList::Skip()
{
    isSkipping = true;
}

bool ActionCheckActionList::CheckCondition()
{
    // Comes first, so the list fields don't matter in this mode.
    if (checkSelfSkipping) return isSkipping;

    if (listSource == ListSource::InScene)
    {
        const ActionListManager* manager = KickStarter::actionListManager();
        return manager->IsListRunning(runtimeActionList);
    }
    const ActionListAssetManager* manager = KickStarter::actionListAssetManager();
    return manager->IsListRunning(runtimeActionListAsset);
}

} // namespace Vel
