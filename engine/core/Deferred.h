#pragma once
#include "engine/core/Background.h"
#include <atomic>
#include <memory>

namespace engine
{

/// A result that is worked out beside the game. Whoever needs it earlier works it out himself, or waits for the rest.
template <class Result>
class Deferred
{
public:
    Deferred() = default;
    /// Then `finish` follows on the game's own thread, in a frame that has time for it.
    explicit Deferred(std::function<Result()> work, std::function<void()> finish = nullptr)
        : task(std::make_shared<Task>())
    {
        task->work = std::move(work);
        background.Add(
            [task = task]
            {
                const bool isWanted = task.use_count() > 1;
                if (isWanted) task->Run();
            },
            std::move(finish));
    }

    /// Whether there is a result that nobody has taken.
    bool HasResult() const { return task != nullptr; }
    /// Whether it can be taken without waiting.
    bool IsReady() const { return task && task->isDone; }
    /// Only once.
    Result Take()
    {
        const std::shared_ptr<Task> taken = std::move(task);
        taken->Run();
        return std::move(taken->result);
    }

private:
    struct Task
    {
        std::function<Result()> work;
        std::once_flag once;
        std::atomic<bool> isDone = false;
        Result result{};

        void Run()
        {
            std::call_once(once,
                           [this]
                           {
                               result = work();
                               isDone = true;
                           });
        }
    };

    std::shared_ptr<Task> task;
};

} // namespace engine
