#pragma once
#include "engine/core/Ref.h"
#include <coroutine>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace engine
{

class Component;
class RoutineTask;

enum class WaitKind : std::uint8_t
{
    NextFrame,
    Seconds,
    RealSeconds,
    Condition,
    EndOfFrame,
    PhysicsStep
};

/// Work that spans frames: a coroutine that a component starts and that ends with it.
///     engine::Routine Lantern::BurnDown()
///     {
///         co_await engine::Seconds(burnTime);
///         PutOut();
///     }
/// Awaiting another routine runs it to its end; no frame passes when it does not wait itself.
/// Parameters are best taken by value: the caller's may be gone at the first wait.
class [[nodiscard]] Routine
{
public:
    struct promise_type
    {
        RoutineTask* task = nullptr;

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception();
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine()
    {
        if (handle) handle.destroy();
    }

    // Awaited by another routine
    bool await_ready() const { return !handle || handle.done(); }
    void await_suspend(Handle caller);
    void await_resume() {}

private:
    friend class RoutineTask;
    explicit Routine(Handle handle) : handle(handle) {}

    Handle handle;
};

/// What all waits share.
class Wait
{
public:
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle routine);
    void await_resume() {}

protected:
    explicit Wait(WaitKind kind, double seconds = 0) : kind(kind), seconds(seconds) {}

    WaitKind kind;
    double seconds;
};

/// Goes on in the next frame, also while the game is paused.
struct NextFrame : Wait
{
    NextFrame() : Wait(WaitKind::NextFrame) {}
};

/// Game time: it stands still while the game is paused.
struct Seconds : Wait
{
    explicit Seconds(double seconds) : Wait(WaitKind::Seconds, seconds) {}
};

struct RealSeconds : Wait
{
    explicit RealSeconds(double seconds) : Wait(WaitKind::RealSeconds, seconds) {}
};

/// Goes on when this frame has been drawn.
struct EndOfFrame : Wait
{
    EndOfFrame() : Wait(WaitKind::EndOfFrame) {}
};

struct PhysicsStep : Wait
{
    PhysicsStep() : Wait(WaitKind::PhysicsStep) {}
};

/// Looks at the condition at once, and then once a frame.
class Until
{
public:
    explicit Until(std::function<bool()> condition) : condition(std::move(condition)) {}

    bool await_ready() const { return condition(); }
    void await_suspend(Routine::Handle routine);
    void await_resume() {}

private:
    std::function<bool()> condition;
};

/// A routine that was started: it can be stopped, also from inside itself, and asked whether it still runs.
class RoutineRun
{
public:
    RoutineRun() = default;
    explicit RoutineRun(std::weak_ptr<RoutineTask> task) : task(std::move(task)) {}

    bool IsRunning() const;
    void Stop();

private:
    std::weak_ptr<RoutineTask> task;
};

} // namespace engine
