/*
 * Runs works on a few threads and hands their `finish` back to the thread that calls FinishSome.
 * One mutex guards the queues, and it is released while a work or a `finish` runs. A work goes
 * from `waiting` to a thread and, if it has a `finish`, on to `finishing`. Its number stays in
 * `open` until the last of these is over, which is what CountOpen goes by. Works in `later` have
 * no number.
 */
#include "engine/core/Background.h"
#include <algorithm>
#include <chrono>

namespace engine
{

Background background;

void Background::Add(std::function<void()> work, std::function<void()> finish)
{
    const std::scoped_lock lock(mutex);
    if (threads.empty()) Start();
    open.insert(++count);
    waiting.push_back({count, std::move(work), std::move(finish)});
    added.notify_one();
}

void Background::AddLater(std::function<void()> work)
{
    const std::scoped_lock lock(mutex);
    if (threads.empty()) Start();
    later.push_back(std::move(work));
    added.notify_one();
}

void Background::Start()
{
    // One core is left to the game.
    const unsigned number = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    // Eight cores give 4 threads, two give 1, and so does an unknown number, which is reported as
    // 0.
    for (unsigned i = 0; i < number; ++i)
        threads.emplace_back(&Background::RunThread, this);
}

void Background::RunThread()
{
    std::unique_lock lock(mutex);
    while (true)
    {
        // While one later work runs, the next does not wake a thread; the one that ran it comes
        // back here and takes it.
        added.wait(lock, [this] { return isClosing || !waiting.empty() || (!later.empty() && !isLaterRunning); });
        if (isClosing) return;
        if (waiting.empty())
        {
            RunLater(lock);
            continue;
        }

        Work work = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        work.run();
        // What the work captured is destroyed while the mutex is free, as a destructor may be slow
        // or add more work.
        work.run = nullptr;
        lock.lock();
        // Who waits for the work needs nothing to be prepared in time.
        if (work.finish && !isAwaited) finishing.push_back(std::move(work));
        else open.erase(work.number);
        done.notify_all();
    }
}

void Background::RunLater(std::unique_lock<std::mutex>& lock)
{
    std::function<void()> work = std::move(later.front());
    later.pop_front();
    isLaterRunning = true;
    lock.unlock();
    work();
    work = nullptr;
    lock.lock();
    isLaterRunning = false;
}

bool Background::HasMore()
{
    const std::scoped_lock lock(mutex);
    return isLaterRunning || !later.empty();
}

void Background::FinishSome()
{
    using Clock = std::chrono::steady_clock;
    const Clock::time_point end = Clock::now() + std::chrono::milliseconds(2);
    // The time is checked between works, so a long `finish` still runs to its end.
    while (Clock::now() < end)
    {
        std::unique_lock lock(mutex);
        if (finishing.empty()) return;

        const Work work = std::move(finishing.front());
        finishing.pop_front();
        lock.unlock();
        work.finish();
        lock.lock();
        open.erase(work.number);
    }
}

std::uint64_t Background::GetCount()
{
    const std::scoped_lock lock(mutex);
    return count;
}

std::size_t Background::CountOpen(std::uint64_t first)
{
    std::unique_lock lock(mutex);
    if (isAwaited) done.wait(lock, [&] { return open.empty() || *open.begin() > first; });
    // With 3, 5 and 9 open and `first` at 5, this counts 2.
    return static_cast<std::size_t>(std::distance(open.begin(), open.upper_bound(first)));
}

void Background::Close()
{
    {
        const std::scoped_lock lock(mutex);
        isClosing = true;
        waiting.clear();
        finishing.clear();
        later.clear();
        open.clear();
        added.notify_all();
    }
    // The mutex has to be free by now: each thread needs it to see `isClosing` and leave.
    for (std::thread& thread : threads)
        thread.join();
    threads.clear();
    // Lets a later Add start new threads.
    isClosing = false;
}

} // namespace engine
