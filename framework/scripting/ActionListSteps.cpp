// How a list runs its steps, and where it goes on after each.
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include <algorithm>

namespace Vel
{

// --- Running steps ---

void ActionList::StartBranch(NextStep next)
{
    StartRoutine(RunBranch(next));
}

/// One step after another; nothing passes between them but the waits that they ask for.
engine::Routine ActionList::RunBranch(NextStep next)
{
    for (;;)
    {
        if (next.isDelayed) co_await engine::Seconds(0.05);

        int index = next.index;
        const std::shared_ptr<Action> action = FindStep(index); // lives on while it runs, whatever becomes of the list
        if (!action)
        {
            CheckEndCutscene();
            co_return;
        }
        if (isChangingScene)
        {
            VelDebug::Log("Cannot run Action while changing scene, will resume once loading is complete.", this,
                          action.get());
            while (isChangingScene)
                co_await engine::NextFrame();
        }

        const int run = runNumber;
        PrepareStep(*action);
        PrintActionComment(*action);
        if (isSkipping && !action->RunNormallyWhenSkip())
        {
            ++skippedSteps;
            action->Skip();
        }
        else
        {
            action->isRunning = false;
            float wait = action->Run();
            if (run == runNumber && action->RunAllOutputs()) waitedAnyFrame = true;

            // A first result of 0 finishes the step, whatever it says of itself.
            const bool isDone = wait == 0;
            while (!isDone && run == runNumber && action->isRunning)
            {
                waitedAnyFrame = true;
                if (isChangingScene)
                {
                    VelDebug::Log("Cannot continue ActionList " + GetName() +
                                      " while changing scene - will resume once loading is complete.",
                                  this);
                    while (isChangingScene)
                        co_await engine::NextFrame();
                }

                const bool runsWhilePaused = RunsWhilePaused();
                if (wait < 0)
                {
                    do
                        co_await engine::NextFrame();
                    while (!runsWhilePaused && engine::clock.timeScale <= 0);
                }
                else if (runsWhilePaused) co_await engine::RealSeconds(wait);
                else co_await engine::Seconds(wait);

                if (!action->isRunning) co_return FinishStoppedStep(*action, index);
                wait = action->Run();
            }
        }
        // The step may have ended its list, or started it anew.
        if (run != runNumber || !IsRunning()) co_return;

        const std::optional<NextStep> following = EndAction(*action, index);
        if (!following) co_return;
        next = *following;
    }
}

/// The first enabled step from the index on; none past the end, and at a place without a step.
std::shared_ptr<Action> ActionList::FindStep(int& index) const
{
    const int count = static_cast<int>(actions.size());
    while (index >= 0 && index < count && actions[index] && !actions[index]->isEnabled)
        ++index;
    return index >= 0 && index < count ? actions[index] : nullptr;
}

void ActionList::PrepareStep(Action& action)
{
    action.AssignParentList(this);
    action.AssignValues(GetParameters());
    action.Upgrade();
}

/// Another list that shares the step has ended it during the wait.
void ActionList::FinishStoppedStep(Action& action, int index)
{
    ResetList();
    if (!IsRunning()) return;
    if (const auto next = EndAction(action, index)) StartBranch(*next);
}

bool ActionList::IsRunning() const
{
    const ActionListManager* manager = KickStarter::actionListManager();
    return manager && manager->IsListRunning(this);
}

// --- Outputs ---

std::optional<ActionList::NextStep> ActionList::EndAction(Action& action, int index)
{
    action.isRunning = false;
    if (!action.RunAllOutputs()) return Follow(ChooseEnd(action, index), index, true);

    FollowAll(action, index);
    return std::nullopt;
}

ActionEnd ActionList::ChooseEnd(Action& action, int index)
{
    const auto isOutput = [&](int output) { return output >= 0 && output < static_cast<int>(action.endings.size()); };

    int output = action.GetNextOutputIndex();
    if (action.NumSockets() < 1) return Action::GenerateStopActionEnd();

    // What the player saw happens again, also when the condition is another one by now.
    if (isSkipping && action.NumSockets() > 1 && isOutput(action.lastRunOutput))
        return action.endings[action.lastRunOutput];

    if (!isOutput(output)) output = -1;
    const ActionEnd end = output < 0 ? Action::GenerateStopActionEnd() : action.endings[output];
    action.SetLastResult(output);
    ReturnLastResultToSource(output, index);
    return end;
}

void ActionList::FollowAll(Action& action, int index)
{
    const std::vector<ActionEnd> ends = action.endings;
    if (ends.empty()) return CheckEndCutscene();

    const int run = runNumber;
    if (isSkipping) parallelSkipOutputs += static_cast<int>(ends.size());
    for (const ActionEnd& end : ends)
    {
        if (isSkipping) --parallelSkipOutputs;
        if (const auto next = Follow(end, index, false)) StartBranch(*next);
        if (run != runNumber) return;
    }
}

std::optional<ActionList::NextStep> ActionList::Follow(const ActionEnd& end, int index, bool isOnlyOutput)
{
    if (isSkipping && skippedSteps > 3 * static_cast<int>(actions.size()))
    {
        VelDebug::LogWarning(std::to_string(skippedSteps) + " Looping ActionList '" + GetName() +
                                 "' detected while skipping - ending prematurely to avoid a StackOverflow exception.",
                             &Owner());
        CheckEndCutscene();
        return std::nullopt;
    }
    if (pauseWhenActionFinishes)
    {
        resumeIndices.push_back(index);
        if (!AreActionsRunning()) FinishPause();
        return std::nullopt;
    }

    switch (end.resultAction)
    {
    case ResultAction::Continue: return NextStep{index + 1};
    case ResultAction::Stop: CheckEndCutscene(); return std::nullopt;
    case ResultAction::Skip:
    {
        const int target = GetTarget(end);
        if (isOnlyOutput) return NextStep{target, target == index};
        return NextStep{target == -1 ? 0 : target};
    }
    case ResultAction::RunCutscene: return RunLinkedList(end);
    }
    return std::nullopt;
}

int ActionList::GetTarget(const ActionEnd& end) const
{
    const Action* step = end.skipActionActual;
    const auto found = std::ranges::find(actions, step, &std::shared_ptr<Action>::get);
    return step && found != actions.end() ? static_cast<int>(found - actions.begin()) : end.skipAction;
}

std::optional<ActionList::NextStep> ActionList::RunLinkedList(const ActionEnd& end)
{
    const int run = runNumber;
    const bool addToSkipQueue = !IsSkippable();
    if (ActionListAsset* asset = end.linkedAsset)
    {
        if (isSkipping) AdvGame::SkipActionListAsset(asset);
        else AdvGame::RunActionListAsset(asset, 0, addToSkipQueue);
    }
    else if (ActionList* list = end.linkedCutscene; list == this)
    {
        if (triggerTime <= 0) return NextStep{0};

        Kill();
        start = StartRoutine(PauseUntilStart(addToSkipQueue));
        return std::nullopt;
    }
    else if (list)
    {
        if (isSkipping) list->Skip(0);
        else list->Interact(0, addToSkipQueue);
    }
    // The other list may have started this one anew.
    if (run == runNumber) CheckEndCutscene();
    return std::nullopt;
}

// --- The end of the last branch ---

void ActionList::CheckEndCutscene()
{
    if (AreActionsRunning()) return;
    if (!isSkipping && waitedAnyFrame) StartRoutine(EndNextFrame());
    else Kill();
}

engine::Routine ActionList::EndNextFrame()
{
    co_await engine::NextFrame();
    if (!AreActionsRunning()) Kill();
}

} // namespace Vel
