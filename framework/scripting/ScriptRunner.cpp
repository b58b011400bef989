#include "scripting/ScriptRunner.h"
#include "engine/core/Clock.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace Vel
{

ScriptRunner scriptRunner;

// --- At once ---

void ScriptRunner::BeginCall()
{
    if (depth == 0 && !isSkipping) stepsLeft = stepsGranted = mostSteps;
}

void ScriptRunner::Start(ScriptBranch branch)
{
    BeginCall();
    const std::size_t first = started.size();
    started.push_back(std::move(branch));
    if (depth >= deepest)
    {
        // Rather than on the stack, it runs when the step has returned that starts it.
        isInterrupted = true;
        return;
    }
    while (started.size() > first)
    {
        ScriptBranch next = std::move(started.back());
        started.pop_back();
        const std::size_t place = started.size();
        if (!next.list) continue;

        ++depth;
        const ActionList::Progress progress = next.list->GoOn(next);
        --depth;
        isInterrupted = false;
        if (progress == ActionList::Progress::Interrupted)
            started.insert(started.begin() + static_cast<std::ptrdiff_t>(place), std::move(next));
        if (progress == ActionList::Progress::Waits) Wait(std::move(next));
    }
}

void ScriptRunner::Wait(ScriptBranch branch)
{
    BeginWait(branch);
    ActionList& list = *branch.list;
    if (list.IsSkipping()) AddSkipped(std::move(branch));
    else list.Play(std::move(branch));
}

bool ScriptRunner::GoOn(ScriptBranch& branch)
{
    BeginCall();
    ++depth;
    const ActionList::Progress progress = branch.list->GoOn(branch);
    --depth;
    if (progress != ActionList::Progress::Waits) return false;

    BeginWait(branch);
    if (!branch.list->IsSkipping()) return true;

    AddSkipped(branch);
    return false;
}

/// Whoever is left may run on, but ever less.
bool ScriptRunner::AllowMoreSteps()
{
    stepsGranted /= 2;
    stepsLeft = stepsGranted;
    return stepsGranted > 0;
}

// --- Waits ---

void ScriptRunner::BeginWait(ScriptBranch& branch)
{
    branch.order = ++orders;
    if (std::isnan(branch.wait)) branch.wait = Action::defaultPauseTime;
    const bool isInStep = branch.place == ScriptBranch::Place::InStep;
    const bool runsNormally = isInStep && branch.step->RunNormallyWhenSkip();
    if (isInStep && !runsNormally && branch.startTime >= 0) return;

    const bool isByOwnClock = isSkipping && !runsNormally;
    branch.startTime = isByOwnClock ? GetTime() : engine::clock.GetTime();
    branch.startFrame = isByOwnClock ? frame : engine::clock.GetFrameCount();
}

double ScriptRunner::GetTime() const
{
    return baseTime + static_cast<double>(frame - baseFrame) * frameTime;
}

// --- Skipping ---

void ScriptRunner::SetClock()
{
    frame = baseFrame = engine::clock.GetFrameCount();
    baseTime = engine::clock.GetTime();
    frameTime = engine::clock.GetFrameTime() > 0 ? engine::clock.GetFrameTime() : 1.0 / 60;
}

/// When it would have gone on if the game had been played.
long ScriptRunner::GetDueFrame(const ScriptBranch& branch) const
{
    if (branch.place == ScriptBranch::Place::InStep && !branch.isStepSkipped) return isSkipping ? frame + 1 : frame;
    if (branch.wait < 0) return branch.startFrame + 1;

    constexpr double tolerance = 1e-4; // of a frame: sums of frame times miss a round number by a hair
    const double frames = (branch.startTime + branch.wait - baseTime) / frameTime;
    return std::max(branch.startFrame + 1, baseFrame + std::lround(std::ceil(frames - tolerance)));
}

/// A step that must run as ever waits for real.
bool ScriptRunner::IsWaitOfTheGame(const ScriptBranch& branch)
{
    return branch.place == ScriptBranch::Place::InStep && branch.step->RunNormallyWhenSkip() && branch.wait > 0 &&
           engine::clock.GetTime() < branch.startTime + branch.wait;
}

/// At the end of the frame another scene opens, which ends the lists of this one.
bool ScriptRunner::IsTooLateForScene(long dueFrame) const
{
    const SceneChanger* changer = KickStarter::sceneChanger();
    return changer && changer->IsLoading() && dueFrame > frame;
}

/// It asks again and again for something that others bring about.
bool ScriptRunner::LooksAgain(const ScriptBranch& branch)
{
    if (branch.place == ScriptBranch::Place::InStep) return !branch.isStepSkipped;
    return branch.place == ScriptBranch::Place::BeforeStep && branch.step && branch.step->NumSockets() > 1;
}

/// Lists of a scene that was left don't count.
bool ScriptRunner::HasSkipped() const
{
    return std::ranges::any_of(skipped, [](const Skipped& entry)
                               { return entry.branch.list && entry.branch.list->IsCurrent(entry.branch); });
}

void ScriptRunner::AddSkipped(ScriptBranch branch)
{
    if (!isSkipping && !HasSkipped()) SetClock();

    const bool isIdle = isSkipping && LooksAgain(branch);
    if (isIdle) hasChanged = false;
    const long dueFrame = GetDueFrame(branch);
    skipped.push_back({std::move(branch), dueFrame, isIdle ? changes : -1});
}

bool ScriptRunner::RunSkipped()
{
    if (isSkipping) return false; // the call that is under way sees to it

    BeginCall();
    const int outerDepth = std::exchange(depth, 0);
    const bool wasInterrupted = isInterrupted;
    isSkipping = true;
    ++changes;
    while (!skipped.empty())
    {
        const auto next = std::ranges::min_element(
            skipped, {}, [](const Skipped& entry) { return std::pair(entry.dueFrame, entry.branch.order); });
        const bool isOver = !next->branch.list || !next->branch.list->IsCurrent(next->branch);
        const bool areAllIdle =
            std::ranges::all_of(skipped, [this](const Skipped& entry) { return entry.idleSince == changes; });
        if (!isOver && (areAllIdle || IsWaitOfTheGame(next->branch) || IsTooLateForScene(next->dueFrame))) break;

        frame = std::max(frame, next->dueFrame);
        ScriptBranch branch = std::move(next->branch);
        skipped.erase(next);
        if (isOver) continue;

        hasChanged = true;
        Start(std::move(branch));
        if (hasChanged) ++changes;
    }
    isSkipping = false;
    depth = outerDepth;
    isInterrupted = wasInterrupted;
    return HasSkipped();
}

void ScriptRunner::PlaySkipped()
{
    for (Skipped& entry : std::exchange(skipped, {}))
    {
        ScriptBranch& branch = entry.branch;
        if (!branch.list || !branch.list->IsCurrent(branch)) continue;

        branch.wait = static_cast<float>(static_cast<double>(entry.dueFrame - frame) * frameTime);
        ActionList& list = *branch.list;
        list.isSkipping = false;
        list.Play(std::move(branch));
    }
}

} // namespace Vel
