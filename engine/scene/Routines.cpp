/*
 * Runs coroutines in pieces over many frames. Start resumes a new task at once; a wait inside it
 * records in the task what it waits for, and Run then puts the task into the queue for frames, for
 * the end of the frame or for physics steps. RunQueue later resumes what is due and Run queues it
 * again if it has not ended. Queues own the tasks, a component keeps plain pointers to its own,
 * and a RoutineRun holds only a weak one.
 */
#include "engine/scene/Routines.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include <algorithm>
#include <exception>

namespace engine
{

Routines routines;

// --- What a coroutine calls ---

void Routine::promise_type::unhandled_exception()
{
    std::string reason = "unknown error";
    try
    {
        throw;
    }
    catch (const std::exception& error)
    {
        reason = error.what();
    }
    catch (...)
    {
    }
    // The coroutine then counts as done, so Resume takes it off the stack and a routine that
    // awaited it goes on as after a normal end.
    LogError("A routine ended early: " + reason);
}

void Routine::await_suspend(Handle caller)
{
    // The caller stays suspended and control returns to the loop in Resume, which finds the inner
    // routine on top of the stack.
    caller.promise().task->Await(*this);
}

void Wait::await_suspend(Routine::Handle routine)
{
    routine.promise().task->WaitFor(kind, seconds);
}

void Until::await_suspend(Routine::Handle routine)
{
    routine.promise().task->WaitUntil(&condition);
}

bool RoutineRun::IsRunning() const
{
    const auto running = task.lock();
    return running && running->IsRunning();
}

void RoutineRun::Stop()
{
    if (const auto running = task.lock()) running->Stop();
}

// --- One routine ---

RoutineTask::RoutineTask(Component& owner, Routine routine) : owner(&owner), routine(std::move(routine))
{
    Await(this->routine);
}

void RoutineTask::Await(Routine& inner)
{
    inner.handle.promise().task = this;
    stack.push_back(inner.handle);
}

void RoutineTask::WaitFor(WaitKind kind, double seconds)
{
    isWaiting = true;
    waitKind = kind;
    // An absolute time: two seconds awaited at 10.0 are due at 12.0.
    dueTime = (kind == WaitKind::RealSeconds ? clock.GetRealTime() : clock.GetTime()) + seconds;
}

bool RoutineTask::IsConditionMet()
{
    // The condition lies within the routine, which it may end.
    isOnStack = true;
    const bool isMet = (*condition)();
    isOnStack = false;
    // A Stop from within the condition has only set the flag, since ending there would have
    // destroyed the function being called.
    if (isStopped) End();
    return isMet;
}

void RoutineTask::WaitUntil(const std::function<bool()>* newCondition)
{
    isWaiting = true;
    waitKind = WaitKind::Condition;
    condition = newCondition;
}

/// A loop rather than a call for each awaited routine, so that long chains need no stack.
void RoutineTask::Resume()
{
    isWaiting = false;
    isOnStack = true;
    while (!stack.empty() && !isWaiting)
    {
        const Routine::Handle innermost = stack.back();
        innermost.resume();
        // If it awaited another routine, that one is now on top, but this one is not done and
        // nothing is popped.
        if (innermost.done()) stack.pop_back();
    }
    isOnStack = false;
    // After a Stop from inside, the routine still ran on to its next wait or its end before it is
    // freed here.
    if (stack.empty() || isStopped) End();
}

void RoutineTask::Stop()
{
    isStopped = true;
    if (isOnStack) return;

    routines.haveSomeStopped = true;
    End();
}

void RoutineTask::End()
{
    isStopped = true;
    if (Component* component = owner.Get()) std::erase(component->routineTasks, this);
    owner = nullptr;
    stack.clear();
    // The assignment swaps, so the temporary destroys the old coroutine. The handles in the stack
    // would dangle after this and are cleared first.
    routine = Routine();
}

// --- All routines ---

RoutineRun Routines::Start(Component& owner, Routine routine)
{
    const auto task = std::make_shared<RoutineTask>(owner, std::move(routine));
    // Entered before the first run, so that a StopAll during that run finds it.
    owner.routineTasks.push_back(task.get());
    Run(task);
    return RoutineRun(task);
}

bool Routines::HasAny(const Component& owner)
{
    return !owner.routineTasks.empty();
}

void Routines::StopAll(Component& owner)
{
    // Stopping one destroys its values, whose destructors may stop others.
    while (!owner.routineTasks.empty())
    {
        RoutineTask* task = owner.routineTasks.back();
        // Taken off here because Stop returns early for a task that is on the stack, which would
        // keep this loop going forever.
        owner.routineTasks.pop_back();
        task->Stop();
    }
}

void Routines::Run(std::shared_ptr<RoutineTask> task)
{
    task->Resume();
    if (!task->IsRunning()) return;

    // The next frame is the earliest for the waits in inFrame: Seconds(0) awaited in frame 10 goes
    // on in frame 11.
    Waiting waiting{task->waitKind, clock.GetFrameCount() + 1, task->dueTime, nullptr};
    waiting.task = std::move(task);
    if (waiting.kind == WaitKind::EndOfFrame) atEndOfFrame.push_back(std::move(waiting));
    else if (waiting.kind == WaitKind::PhysicsStep) atPhysicsStep.push_back(std::move(waiting));
    else inFrame.push_back(std::move(waiting));
}

bool Routines::IsDue(const Waiting& waiting)
{
    // Sums of frame times miss a round number by a hair.
    constexpr double tolerance = 1e-9;

    switch (waiting.kind)
    {
    case WaitKind::EndOfFrame:
    case WaitKind::PhysicsStep: return true;
    case WaitKind::NextFrame: return waiting.dueFrame <= clock.GetFrameCount();
    case WaitKind::Seconds:
        return waiting.dueFrame <= clock.GetFrameCount() && waiting.dueTime <= clock.GetTime() + tolerance;
    case WaitKind::RealSeconds:
        return waiting.dueFrame <= clock.GetFrameCount() && waiting.dueTime <= clock.GetRealTime() + tolerance;
    case WaitKind::Condition:
        // A stopped task counts as due, so that RunQueue drops it without touching a condition
        // that was destroyed with the coroutine.
        return waiting.dueFrame <= clock.GetFrameCount() &&
               (!waiting.task->IsRunning() || waiting.task->IsConditionMet());
    }
    return true;
}

void Routines::RunQueue(std::vector<Waiting>& queue)
{
    // What begins to wait during this walk stands behind it, and may move the queue in memory.
    const std::size_t count = queue.size();
    std::size_t kept = 0;
    for (std::size_t index = 0; index < count; ++index)
    {
        if (!IsDue(queue[index]))
        {
            if (kept != index) queue[kept] = std::move(queue[index]);
            ++kept;
            continue;
        }
        const std::shared_ptr<RoutineTask> task = std::move(queue[index].task);
        if (task->IsRunning()) Run(task);
    }
    // With three entries of which the second was due, the third has moved to index 1 and kept is
    // 2. Index 2 is erased, and what was added during the walk closes up.
    queue.erase(queue.begin() + static_cast<std::ptrdiff_t>(kept), queue.begin() + static_cast<std::ptrdiff_t>(count));
}

void Routines::RunDue()
{
    // They may have had hours to wait.
    if (std::exchange(haveSomeStopped, false))
    {
        // The other queues need no sweep, as a walk takes out every entry it finds there.
        std::erase_if(inFrame, [](const Waiting& waiting) { return !waiting.task->IsRunning(); });
    }
    RunQueue(inFrame);
}

void Routines::RunEndOfFrame()
{
    RunQueue(atEndOfFrame);
}

void Routines::RunPhysicsStep()
{
    RunQueue(atPhysicsStep);
}

void Routines::Clear()
{
    inFrame.clear();
    atEndOfFrame.clear();
    atPhysicsStep.clear();
}

} // namespace engine
