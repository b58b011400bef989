#pragma once
#include <array>
#include <atomic>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

class SoundReader;

/// One moment of sound.
struct AudioFrame
{
    float left = 0;
    float right = 0;
};

/// A clip while it sounds. The game says how it shall sound; the sound device's thread mixes it.
class Voice
{
public:
    std::atomic<float> volume = 1;
    std::atomic<float> balance = 0; ///< from -1, left, to 1, right
    std::atomic<float> pitch = 1;
    std::atomic<bool> loop = false;
    std::atomic<bool> ignorePause = false;
    std::atomic<bool> isOfMovie = false;

    /// Begins at the given sample. It has ended at once, after an error in the log, when the file can't be read.
    Voice(const std::filesystem::path& path, int startSample);
    /// Silent without a reader.
    Voice(std::shared_ptr<SoundReader> reader, int startSample);

    int GetSamplePosition() const { return position; }
    bool HasEnded() const { return hasEnded; }

    /// Adds its sound.
    void Mix(std::span<AudioFrame> output);
    /// Adds what its first channel sounded like last, the newest sample at the end. Not while it is being mixed.
    void AddRecent(std::span<float> samples) const;

private:
    std::atomic<int> position; ///< as the game sees it
    std::atomic<bool> hasEnded = false;

    static constexpr int blockLength = 4096;

    const std::shared_ptr<SoundReader> reader;
    int sample;               ///< the position while it is being mixed
    std::vector<float> block; ///< read ahead from the file, with its channels side by side
    std::size_t blockEnd = 0;
    std::size_t blockNext = 0;

    AudioFrame current;
    AudioFrame next;
    double fraction = 0; ///< how far it is from the current frame to the next

    // They follow what was set within some milliseconds: a jump would click.
    float smoothVolume = -1;
    float smoothBalance = 0;

    std::array<float, 4096> recent = {};
    std::size_t recentNext = 0;

    void Advance(double samples);
    AudioFrame Read();
    void ReadBlock();
};

} // namespace engine
