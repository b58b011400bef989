#pragma once
#include "engine/scene/Routine.h"

namespace engine
{

/// One started routine with the routines that it awaits, innermost last.
class RoutineTask
{
public:
    RoutineTask(Component& owner, Routine routine);

    /// Runs on to the next wait or to the end.
    void Resume();
    void Stop();
    bool IsRunning() const { return !isStopped; }

    void Await(Routine& inner);
    void WaitFor(WaitKind kind, double seconds);
    void WaitUntil(const std::function<bool()>* condition);
    bool IsConditionMet();

private:
    friend class Routines;

    Ref<Component> owner;
    Routine routine;
    std::vector<Routine::Handle> stack;
    WaitKind waitKind = WaitKind::NextFrame;
    double dueTime = 0;
    const std::function<bool()>* condition = nullptr;
    bool isWaiting = false;
    bool isOnStack = false;
    bool isStopped = false;

    void End();
};

/// All routines of the running game. Those that are due at the same point go on in the order in which they began
/// to wait.
class Routines
{
public:
    RoutineRun Start(Component& owner, Routine routine);
    static bool HasAny(const Component& owner);
    void StopAll(Component& owner);

    /// Between the per-frame and the late callbacks: next frames, seconds and conditions.
    void RunDue();
    void RunEndOfFrame();
    void RunPhysicsStep();
    void Clear();

private:
    friend class RoutineTask;

    /// What a frame looks at, without touching the tasks that are not due.
    struct Waiting
    {
        WaitKind kind;
        long dueFrame;
        double dueTime;
        std::shared_ptr<RoutineTask> task;
    };

    std::vector<Waiting> inFrame;
    std::vector<Waiting> atEndOfFrame;
    std::vector<Waiting> atPhysicsStep;
    bool haveSomeStopped = false;

    void Run(std::shared_ptr<RoutineTask> task);
    static bool IsDue(const Waiting& waiting);
    void RunQueue(std::vector<Waiting>& queue);
};

extern Routines routines;

} // namespace engine
