#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine
{

struct AudioFrame;
class Voice;

/// What the player hears: all sounds, mixed. Without a sound device they are mixed all the same, in step with the
/// frames, so that a sound ends when it should.
class Audio
{
public:
    static constexpr int frequency = 44100;

    std::atomic<float> volume = 1;
    std::atomic<bool> isPaused = false;     ///< holds every sound but those that ignore it
    std::atomic<bool> isSuspended = false;  ///< holds every sound, while the platform has put the program aside
    std::atomic<bool> isMovieShown = false; ///< holds every sound but that of the movie

    Audio();
    ~Audio();

    /// When the device can't be opened, the game goes on without, until one appears. So it does after one is lost.
    void Open(bool useDevice);
    void Close();
    /// Once a frame.
    void Update();
    bool HasDevice() const { return device != 0; }

    /// While this lock is kept, no sound moves on: what is started, stopped and placed under it changes together, to
    /// the sample. Sound stutters when it is kept for more than some milliseconds.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> Hold() { return std::unique_lock(mutex); }

    /// Sounds until it ends or its owner lets go of it.
    void Add(const std::shared_ptr<Voice>& voice);

private:
    std::recursive_mutex mutex;
    std::vector<std::weak_ptr<Voice>> voices;
    unsigned device = 0;   ///< 0 for none
    bool isWanted = false; ///< a device
    std::atomic<bool> isOneNew = false;
    double dueFrames = 0;          ///< without a device: what rounding left over
    std::vector<AudioFrame> mixed; ///< without a device

    void OpenDevice();
    void FollowDevices();
    bool IsHeld(const Voice& voice) const;
    void Mix(std::span<AudioFrame> output);
};

extern Audio audio;

} // namespace engine
