#include "engine/core/Background.h"
#include <algorithm>

namespace engine
{

Background background;

void Background::Add(std::function<void()> work)
{
    const std::scoped_lock lock(mutex);
    if (threads.empty()) Start();
    open.insert(++count);
    waiting.push_back({count, std::move(work)});
    added.notify_one();
}

void Background::Start()
{
    // One core is left to the game.
    const unsigned number = std::clamp(std::thread::hardware_concurrency(), 2u, 5u) - 1;
    for (unsigned i = 0; i < number; ++i)
        threads.emplace_back(&Background::RunThread, this);
}

void Background::RunThread()
{
    std::unique_lock lock(mutex);
    while (true)
    {
        added.wait(lock, [this] { return isClosing || !waiting.empty(); });
        if (isClosing) return;

        Work work = std::move(waiting.front());
        waiting.pop_front();
        lock.unlock();
        work.run();
        work.run = nullptr;
        lock.lock();
        open.erase(work.number);
        done.notify_all();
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
    return static_cast<std::size_t>(std::distance(open.begin(), open.upper_bound(first)));
}

void Background::Close()
{
    {
        const std::scoped_lock lock(mutex);
        isClosing = true;
        waiting.clear();
        open.clear();
        added.notify_all();
    }
    for (std::thread& thread : threads)
        thread.join();
    threads.clear();
    isClosing = false;
}

} // namespace engine
