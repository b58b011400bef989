#pragma once
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <mutex>
#include <set>
#include <thread>
#include <vector>

namespace engine
{

/// Threads that work while the game goes on, first come, first served. Nothing of the game may be touched there.
class Background
{
public:
    /// A run that must repeat itself exactly waits for the work instead.
    bool isAwaited = false;

    ~Background() { Close(); }

    /// What is to follow on the game's own thread, `finish`, comes in one of the next frames that have time for it.
    void Add(std::function<void()> work, std::function<void()> finish = nullptr);
    /// What can wait: one after the other, whenever there is nothing else to do. Nobody waits for it.
    void AddLater(std::function<void()> work);
    bool HasMore(); ///< of that
    /// Once a frame.
    void FinishSome();
    /// How many works there have been so far.
    std::uint64_t GetCount();
    /// How many of the first `count` works are not done.
    std::size_t CountOpen(std::uint64_t count);
    /// What has not begun is given up.
    void Close();

private:
    struct Work
    {
        std::uint64_t number;
        std::function<void()> run;
        std::function<void()> finish;
    };

    std::mutex mutex;
    std::condition_variable added;
    std::condition_variable done;
    std::deque<Work> waiting;
    std::deque<Work> finishing;
    std::deque<std::function<void()>> later;
    bool isLaterRunning = false;
    std::set<std::uint64_t> open; ///< numbers of all that are not done
    std::uint64_t count = 0;
    std::vector<std::thread> threads;
    bool isClosing = false;

    void Start();
    void RunThread();
    void RunLater(std::unique_lock<std::mutex>& lock);
};

extern Background background;

} // namespace engine
