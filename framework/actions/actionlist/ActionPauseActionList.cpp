/*
 * Builds and runs a step that halts another list or sets it going again, where the target is a
 * list in the scene or an asset that may have several runs. AssignValues has to come first, since
 * it resolves the target that Run acts on. The first Run does the pausing or resuming. If it must
 * wait, it returns a pause time, and the calls that follow only poll IsStillRunning until the
 * paused list has come to rest. Resuming ends the step at once.
 */
#include "actions/actionlist/ActionPauseActionList.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/FieldBinder.h"
#include "scripting/RuntimeActionList.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActionPauseActionList)

namespace Vel
{

// --- Making one ---

namespace
{

std::shared_ptr<ActionPauseActionList> Create(ActionList* actionList)
{
    const auto step = Action::CreateNew<ActionPauseActionList>();
    step->actionList = actionList;
    return step;
}

std::shared_ptr<ActionPauseActionList> Create(ActionListAsset* actionListAsset)
{
    const auto step = Action::CreateNew<ActionPauseActionList>();
    step->listSource = ListSource::AssetFile;
    step->actionListAsset = actionListAsset;
    return step;
}

// The pointer type picks the Create overload, so one template serves scene lists and assets.
// pauseResume is not set because its default is already Pause.
template <class List>
std::shared_ptr<ActionPauseActionList> CreatePause(List* list, bool waitUntilFinish)
{
    const auto step = Create(list);
    step->willWait = waitUntilFinish;
    return step;
}

template <class List>
std::shared_ptr<ActionPauseActionList> CreateResume(List* list, bool rerunLastAction)
{
    const auto step = Create(list);
    step->pauseResume = ActionPauseActionList::PauseResume::Resume;
    step->rerunPausedActions = rerunLastAction;
    return step;
}

} // namespace

std::shared_ptr<ActionPauseActionList> ActionPauseActionList::CreateNew_Pause(ActionList* actionList,
                                                                              bool waitUntilFinish)
{
    return CreatePause(actionList, waitUntilFinish);
}

std::shared_ptr<ActionPauseActionList> ActionPauseActionList::CreateNew_Pause(ActionListAsset* actionListAsset,
                                                                              bool waitUntilFinish)
{
    return CreatePause(actionListAsset, waitUntilFinish);
}

std::shared_ptr<ActionPauseActionList> ActionPauseActionList::CreateNew_Resume(ActionList* actionList,
                                                                               bool rerunLastAction)
{
    return CreateResume(actionList, rerunLastAction);
}

std::shared_ptr<ActionPauseActionList> ActionPauseActionList::CreateNew_Resume(ActionListAsset* actionListAsset,
                                                                               bool rerunLastAction)
{
    return CreateResume(actionListAsset, rerunLastAction);
}

// --- Running ---

void ActionPauseActionList::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    if (listSource == ListSource::InScene) bind(_runtimeActionList, actionList, constantID, parameterID);
    else bind(actionListAsset, parameterID);
}

float ActionPauseActionList::Run()
{
    // When isRunning is set, an earlier call has already paused the list, and this one only checks
    // whether the wait is over.
    if (isRunning)
    {
        isRunning = IsStillRunning();
        return isRunning ? defaultPauseTime : 0;
    }
    // Runs left from an earlier pass through this step would otherwise be waited for too, as Pause
    // only appends.
    runtimeActionLists.clear();
    if (pauseResume == PauseResume::Resume)
    {
        Resume();
        return 0;
    }
    // Pause stands on the left so that it is carried out even when willWait is false; the other
    // way round, && would leave it out.
    isRunning = Pause() && willWait;
    return isRunning ? defaultPauseTime : 0;
}

bool ActionPauseActionList::Pause()
{
    if (listSource == ListSource::InScene)
    {
        if (!_runtimeActionList) return false;
        if (_runtimeActionList->Contains(this))
        {
            LogWarning("An ActionList cannot Pause itself - it must be performed indirectly.", _runtimeActionList);
            return false;
        }
        _runtimeActionList->Pause();
        return true;
    }

    if (!actionListAsset || actionListAsset->Contains(this))
    {
        LogWarning("An ActionList Asset cannot Pause itself - it must be performed indirectly.", actionListAsset);
        return false;
    }
    ActionListAssetManager* manager = KickStarter::actionListAssetManager();

    // The runs are kept so that IsStillRunning waits for exactly those paused here, not for runs
    // of the asset that start later.
    for (RuntimeActionList* list : manager->Pause(actionListAsset))
        runtimeActionLists.push_back(list);
    // If no run of the asset was paused, there is nothing to wait for, and Run returns 0 even with
    // willWait set.
    return !runtimeActionLists.empty();
}

// Does nothing, and gives no warning, when the target is missing or is the list that holds this
// step.
void ActionPauseActionList::Resume()
{
    if (listSource == ListSource::InScene)
    {
        ActionListManager* manager = KickStarter::actionListManager();
        if (_runtimeActionList && !_runtimeActionList->Contains(this))
            manager->Resume(_runtimeActionList, rerunPausedActions);
        return;
    }
    ActionListAssetManager* manager = KickStarter::actionListAssetManager();
    if (actionListAsset && !actionListAsset->Contains(this)) manager->Resume(actionListAsset, rerunPausedActions);
}

bool ActionPauseActionList::IsStillRunning() const
{
    const ActionListManager* manager = KickStarter::actionListManager();
    if (!manager) return false;
    if (listSource == ListSource::InScene) return manager->IsListRunning(_runtimeActionList);

    // One run is enough to go on waiting: of two paused runs, the step ends only when the second
    // has stopped as well. With no runs the result is false.
    return std::ranges::any_of(runtimeActionLists,
                               [&](RuntimeActionList* list) { return manager->IsListRunning(list); });
}

} // namespace Vel
