// How a list runs its steps, and where it goes on after each.
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/StepInProgress.h"
#include "kernel/VelDebug.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/ScriptRunner.h"
#include <algorithm>
#include <utility>

namespace Vel
{

using Place = ScriptBranch::Place;

// --- Branches ---

ScriptBranch ActionList::NewBranch(int index)
{
    // The branch carries the number of the run it belongs to, so one made before a restart can be
    // told from one made after it.
    ScriptBranch branch;
    branch.list = this;
    branch.runNumber = runNumber;
    branch.index = index;
    return branch;
}

void ActionList::Play(ScriptBranch branch)
{
    // The routine shares ownership of the branch, while the list keeps only a reference that can
    // expire. A branch thus goes away with its routine.
    const auto waiting = std::make_shared<ScriptBranch>(std::move(branch));
    // Expired entries are cleared only when the vector is about to grow, which keeps it from
    // growing with every wait and spares a search each time.
    if (branches.size() == branches.capacity())
        std::erase_if(branches, [](const auto& other) { return other.expired(); });
    branches.push_back(waiting);
    // The list's own object may be hidden by any step, and its routines end with that.
    waiting->routine = KickStarter::actionListAssetManager()->StartRoutine(PlayBranch(waiting));
}

engine::Routine ActionList::PlayBranch(std::shared_ptr<ScriptBranch> branch)
{
    // The wait comes first, because a branch gets here only after GoOn has asked for one. The loop
    // ends once the runner has nothing more to wait for.
    do
    {
        const bool isInStep = branch->place == Place::InStep;
        const bool runsWhilePaused = isInStep && branch->list->RunsWhilePaused();
        branch->isWaiting = true;
        // A negative wait means the next frame. Inside a step it lasts on while time stands still,
        // unless the list runs while paused; between steps a single frame is enough.
        if (branch->wait < 0)
        {
            do
                co_await engine::NextFrame();
            while (isInStep && !runsWhilePaused && engine::clock.timeScale <= 0);
        }
        else if (runsWhilePaused) co_await engine::RealSeconds(branch->wait);
        else co_await engine::Seconds(branch->wait);
        // The list may be gone after the wait, so the loop checks it before it goes on.
        branch->isWaiting = false;
    } while (branch->list && scriptRunner.GoOn(*branch));
}

bool ActionList::IsRunning() const
{
    const std::shared_ptr<ActiveList> record = FindRecord();
    return record && record->IsRunning();
}

// --- From place to place ---

/// The list doesn't end before it goes on.
void ActionList::Delay(ScriptBranch& branch)
{
    // The flag belongs to the branch and the count to the list. While the count is above 0,
    // HasOtherBranches keeps the list from ending.
    branch.isDelayed = true;
    ++delayedBranches;
}

/// Any step may end the list, or start it anew.
ActionList::Progress ActionList::GoOn(ScriptBranch& branch)
{
    // The branch remembers its place, so this can return at any point and be called again later. A
    // step that returns 0 passes BeforeStep, HasRun and AfterStep in one call. One that returns 2
    // and is still running leaves at HasRun, and two seconds later goes on at InStep, which calls
    // it again.
    while (IsCurrent(branch))
    {
        switch (branch.place)
        {
        // The start delay is over. Start begins the list from its first step, and this branch has
        // done its work.
        case Place::Delayed:
            isDelayed = false;
            if (CanRun()) Start(0, branch.addToSkipQueue);
            return Progress::Over;

        case Place::BeforeStep:
            // The count goes down once for each Delay, before anything below can delay the branch
            // again.
            if (branch.isDelayed)
            {
                branch.isDelayed = false;
                --delayedBranches;
            }
            FindStep(branch);
            // This is the normal way past the last step. An empty slot in the middle ends the
            // branch too.
            if (!branch.step)
            {
                branch.place = Place::Last;
                break;
            }
            // The check follows FindStep, so that the message can refer to the step that is held
            // up.
            if (isChangingScene)
                return Hold(branch, "Cannot run Action while changing scene, will resume once loading is complete.");
            // This stops a list that loops without ever waiting, which would otherwise freeze the
            // game within one frame.
            if (!scriptRunner.CountStep())
            {
                EndForItsLength(*branch.step);
                return Progress::Over;
            }
            RunStep(branch);
            break;

        case Place::HasRun:
            if (branch.step->isRunning)
            {
                // CheckEnd reads this later to decide whether the list ends at once or a frame
                // later.
                waitedAnyFrame = true;
                branch.place = Place::InStep;
                return Progress::Waits;
            }
            branch.place = Place::AfterStep;
            break;

        case Place::InStep:
            if (isChangingScene)
                return Hold(branch, "Cannot continue ActionList " + GetName() +
                                        " while changing scene - will resume once loading is complete.");
            CallStepAgain(branch);
            break;

        case Place::AfterStep:
            // The step itself may have ended the list, and then its outputs must not be followed.
            if (!IsRunning()) return Progress::Over;
            FollowOutputs(branch);
            if (branch.isDelayed) return Progress::Waits;
            break;

        case Place::Last: return CheckEnd(branch);

        // A frame has passed since CheckEnd, and another branch may have set out meanwhile. The
        // list ends only if there is still none.
        case Place::AtEnd:
            if (!HasOtherBranches()) Kill();
            return Progress::Over;

        case Place::Over: return Progress::Over;
        }
        // The place is already that of what comes next, so the branch can be taken up later
        // without repeating a step.
        if (scriptRunner.IsInterrupted()) return Progress::Interrupted;
    }
    return Progress::Over;
}

ActionList::Progress ActionList::Hold(ScriptBranch& branch, const std::string& message)
{
    // A branch may be held for many frames, and the flag keeps the message to one.
    if (!branch.isHeld) VelDebug::Log(message, this, branch.step.get());
    branch.isHeld = true;
    branch.wait = -1;
    // Only at BeforeStep does GoOn take the count back, so only there may it be raised.
    if (branch.place == Place::BeforeStep) Delay(branch);
    return Progress::Waits;
}

// --- Steps ---

/// The first enabled step from the index on; none past the end, and at a place without a step.
void ActionList::FindStep(ScriptBranch& branch) const
{
    // The index in the branch moves along: from 2, with steps 2 and 3 disabled, it becomes 4. What
    // follows then counts from the step that really runs.
    int& index = branch.index;
    const int count = static_cast<int>(actions.size());
    while (index >= 0 && index < count && actions[index] && !actions[index]->isEnabled)
        ++index;
    if (index >= 0 && index < count) branch.step = actions[index];
    else branch.step = nullptr;
}

// This happens once before the first call and is not repeated by CallStepAgain, so values from
// parameters are set for the step as a whole.
void ActionList::PrepareStep(Action& action)
{
    action.AssignParentList(this);
    action.AssignValues(GetParameters());
    action.Upgrade();
}

void ActionList::RunStep(ScriptBranch& branch)
{
    Action& action = *branch.step;
    // The place is set before the call, so that GoOn next looks at whether the step is still
    // running.
    branch.place = Place::HasRun;
    branch.startTime = -1;
    branch.isHeld = branch.isStepSkipped = false;

    PrintActionComment(action);
    const StepInProgress inProgress(this, &action);
    PrepareStep(action);
    action.isRunning = false;
    if (isSkipping && !action.RunNormallyWhenSkip()) return SkipStep(branch);

    branch.wait = action.Run();
    // The step may have ended or restarted its list. Its state may then belong to the new run, so
    // nothing more is written to it.
    if (!IsCurrent(branch)) return;

    // A first result of 0 finishes the step, whatever it says of itself.
    if (branch.wait == 0) action.isRunning = false;
    if (action.RunAllOutputs()) waitedAnyFrame = true;
}

/// It is done at once, but those who run beside it go on no earlier than they would have.
void ActionList::SkipStep(ScriptBranch& branch)
{
    Action& action = *branch.step;
    action.Skip();
    if (!IsCurrent(branch)) return;

    branch.isStepSkipped = true;
    // With a time other than 0 the step counts as running for that long. CallStepAgain then finds
    // isStepSkipped and finishes it without another call.
    branch.wait = action.SkippedTime();
    action.isRunning = branch.wait != 0;
    if (action.RunAllOutputs()) waitedAnyFrame = true;
}

void ActionList::CallStepAgain(ScriptBranch& branch)
{
    Action& action = *branch.step;
    const StepInProgress inProgress(this, &action);
    branch.isHeld = false;
    branch.place = Place::HasRun;
    if (!action.isRunning)
    {
        // Another list that shares the step has ended it during the wait.
        const bool wasSkipping = isSkipping;
        // The reset must not turn a list that is being skipped into one that plays, so the flag is
        // carried across it.
        ResetList();
        isSkipping = wasSkipping;
        // Made after the reset, the new branch gets the run number that is valid from then on. It
        // starts at AfterStep, so the step isn't run again and only its outputs are followed.
        ScriptBranch next = NewBranch(branch.index);
        next.step = branch.step;
        next.place = Place::AfterStep;
        scriptRunner.Start(std::move(next));
    }
    else if (branch.isStepSkipped) action.isRunning = false;
    else if (!action.CanFinish()) EndInVain(branch);
    else if (isSkipping && !action.RunNormallyWhenSkip()) SkipStep(branch);
    else branch.wait = action.Run();
}

/// Nobody is left who would bring about what the step waits for.
void ActionList::EndInVain(ScriptBranch& branch)
{
    Action& action = *branch.step;
    action.Skip();
    if (IsCurrent(branch)) action.isRunning = false;
}

void ActionList::EndForItsLength(const Action& action)
{
    if (scriptRunner.AllowMoreSteps())
    {
        const std::string count = std::to_string(ScriptRunner::mostSteps);
        const std::string label = ActionsManager::GetOwnLabel(action);
        const auto index = std::ranges::find(actions, &action, &std::shared_ptr<Action>::get) - actions.begin();
        VelDebug::LogWarning(isSkipping ? count + " Looping ActionList '" + GetName() +
                                              "' detected while skipping - ending prematurely, at Action '(" +
                                              std::to_string(index) + ") " + label + "'."
                                        : "ActionList '" + GetName() + "' would never end: it is stopped after " +
                                              count + " steps without a wait, at Action '(" + std::to_string(index) +
                                              ") " + label + "'.",
                             &Owner());
    }
    // The list ends whether or not the warning was given.
    Kill();
}

// --- Outputs ---

void ActionList::FollowOutputs(ScriptBranch& branch)
{
    Action& action = *branch.step;
    action.isRunning = false;
    if (!action.RunAllOutputs()) return Follow(ChooseEnd(action, branch.index), branch);

    // Each goes on as a branch of its own.
    const int count = static_cast<int>(action.endings.size());
    // The place stays AfterStep, so GoOn comes back here for one output after another. With two
    // endings, the first two passes each send off a branch and the third is over. Without endings
    // the branch goes to Last, as nobody else would check for the end.
    if (branch.output >= count)
    {
        branch.place = count == 0 ? Place::Last : Place::Over;
        return;
    }
    const ActionEnd end = action.endings[branch.output++];
    ScriptBranch next = NewBranch(branch.index);
    next.step = branch.step;
    Follow(end, next);
    // Following an output can start this very list anew, and then the prepared branch belongs to a
    // run that is gone.
    if (!IsCurrent(branch)) return;

    if (next.isDelayed) scriptRunner.Wait(std::move(next));
    else scriptRunner.Start(std::move(next));
}

ActionEnd ActionList::ChooseEnd(Action& action, int index)
{
    const StepInProgress inProgress(this, &action);
    int output = action.GetNextOutputIndex();
    if (action.NumSockets() < 1) return Action::GenerateStopActionEnd();

    // An output that doesn't exist stops the branch: with two endings, a result of 2 becomes -1,
    // and -1 is also what is recorded as the last result.
    if (output < 0 || output >= static_cast<int>(action.endings.size())) output = -1;
    const ActionEnd end = output < 0 ? Action::GenerateStopActionEnd() : action.endings[output];
    action.SetLastResult(output);
    ReturnLastResultToSource(output, index);
    return end;
}

void ActionList::Follow(const ActionEnd& end, ScriptBranch& branch)
{
    // Stopping, pausing and running another list all end this branch, so only the cases that go on
    // change the place.
    branch.place = Place::Last;
    // For a pause the output is not followed. The index of the finished step is noted instead, and
    // the last step to finish completes the pause.
    if (pauseWhenActionFinishes)
    {
        resumeIndices.push_back(branch.index);
        if (!AreActionsRunning()) FinishPause();
        return;
    }
    switch (end.resultAction)
    {
    case ResultAction::Stop: return;
    case ResultAction::RunCutscene: return RunLinkedList(end, branch);
    case ResultAction::Continue:
        branch.place = Place::BeforeStep;
        ++branch.index;
        return;
    case ResultAction::Skip:
    {
        const int target = GetTarget(end);
        branch.place = Place::BeforeStep;
        if (branch.step->RunAllOutputs())
        {
            // With all outputs in use, a target of -1 means the first step. Otherwise it stays -1,
            // for which FindStep finds no step, and the branch ends.
            branch.index = target == -1 ? 0 : target;
            return;
        }
        // A step that leads to itself looks again after a moment, unless the game would wait for nothing.
        const bool neverEnds =
            branch.step->NumSockets() == 1 && branch.startTime < 0 && actionListType == ActionListType::PauseGameplay;
        if (target == branch.index && !neverEnds)
        {
            // The delay makes GoOn return after the outputs, so a step that checks a condition in
            // a loop looks about twenty times a second and never reaches the limit on steps.
            branch.wait = 0.05f;
            Delay(branch);
        }
        branch.index = target;
        return;
    }
    }
}

// The step itself counts before the stored number, so the target stays right when steps have been
// moved. The number is used when no step is given or it isn't in this list.
int ActionList::GetTarget(const ActionEnd& end) const
{
    const Action* step = end.skipActionActual;
    const auto found = std::ranges::find(actions, step, &std::shared_ptr<Action>::get);
    return step && found != actions.end() ? static_cast<int>(found - actions.begin()) : end.skipAction;
}

void ActionList::RunLinkedList(const ActionEnd& end, ScriptBranch& branch)
{
    const bool addToSkipQueue = !IsSkippable();
    if (ActionListAsset* asset = end.linkedAsset) AdvGame::RunActionListAsset(asset, 0, addToSkipQueue);
    else if (ActionList* list = end.linkedCutscene; list && list != this) list->Interact(0, addToSkipQueue);
    else if (list && triggerTime <= 0)
    {
        // A list that leads to itself without a start delay simply goes on from its first step,
        // within the same run.
        branch.place = Place::BeforeStep;
        branch.index = 0;
    }
    else if (list)
    {
        // With a start delay the run has to end first, and the list begins again once the delay is
        // over.
        Kill();
        StartAfterDelay(addToSkipQueue);
    }
}

// --- The end of the last branch ---

bool ActionList::HasOtherBranches() const
{
    return delayedBranches > 0 || AreActionsRunning();
}

ActionList::Progress ActionList::CheckEnd(ScriptBranch& branch)
{
    // Each branch that comes to its end asks this, so the last one to arrive is the one that ends
    // the list.
    if (HasOtherBranches()) return Progress::Over;
    // A list that never waited ends within the same call. Any other looks again in the next frame,
    // at AtEnd.
    if (!waitedAnyFrame)
    {
        Kill();
        return Progress::Over;
    }
    branch.place = Place::AtEnd;
    branch.wait = -1;
    return Progress::Waits;
}

} // namespace Vel
