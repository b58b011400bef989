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

    void Add(std::function<void()> work);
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
    };

    std::mutex mutex;
    std::condition_variable added;
    std::condition_variable done;
    std::deque<Work> waiting;
    std::set<std::uint64_t> open; ///< numbers of what waits or runs
    std::uint64_t count = 0;
    std::vector<std::thread> threads;
    bool isClosing = false;

    void Start();
    void RunThread();
};

extern Background background;

} // namespace engine
