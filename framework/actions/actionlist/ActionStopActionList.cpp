/*
 * Stops another list at once, and the step itself is over after a single Run. For a scene list,
 * AssignValues must first resolve the target into runtimeActionList; for an asset, the manager is
 * asked to end its runs.
 */
#include "actions/actionlist/ActionStopActionList.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionStopActionList)

namespace Vel
{

std::shared_ptr<ActionStopActionList> ActionStopActionList::CreateNew(ActionList* actionList)
{
    const auto step = Action::CreateNew<ActionStopActionList>();
    step->actionList = actionList;
    return step;
}

std::shared_ptr<ActionStopActionList> ActionStopActionList::CreateNew(ActionListAsset* actionListAsset)
{
    const auto step = Action::CreateNew<ActionStopActionList>();
    step->listSource = ListSource::AssetFile;
    step->invActionList = actionListAsset;
    return step;
}

void ActionStopActionList::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (listSource == ListSource::InScene) bind(runtimeActionList, actionList, constantID, parameterID);
}

float ActionStopActionList::Run()
{
    if (listSource == ListSource::InScene)
    {
        // With no list resolved, nothing happens and this list simply goes on.
        if (runtimeActionList) runtimeActionList->Kill();
    }
    else if (ActionListAssetManager* manager = KickStarter::actionListAssetManager())
    {
        // This step is passed along with the asset, and killAllInstances tells the manager whether
        // all runs are meant.
        manager->EndAssetList(invActionList, this, killAllInstances);
    }
    return 0;
}

} // namespace Vel
