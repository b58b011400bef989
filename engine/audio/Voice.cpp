/*
 * Turns a sound file into stereo frames for the device. `Mix` steps through the sound at the pace
 * of its pitch and blends between two neighbouring frames; `Advance` moves these on, `Read` takes
 * them from a block, and `ReadBlock` refills that from the file. Settings and position cross
 * between threads as atomics.
 */
#include "engine/audio/Voice.h"
#include "engine/audio/Audio.h"
#include "engine/audio/SoundReader.h"
#include "engine/core/Log.h"
#include "engine/math/Numbers.h"
#include <algorithm>

namespace engine
{

static std::shared_ptr<SoundReader> OpenSound(const std::filesystem::path& path)
{
    std::string fault;
    std::shared_ptr<SoundReader> reader = SoundReader::Open(path, fault);
    if (!reader) LogError("The sound '" + path.string() + "' can't be played: " + fault);
    return reader;
}

Voice::Voice(const std::filesystem::path& path, int startSample) : Voice(OpenSound(path), startSample) {}

Voice::Voice(std::shared_ptr<SoundReader> newReader, int startSample)
    : position(startSample), reader(std::move(newReader)), sample(startSample)
{
    hasEnded = !reader || !reader->Seek(startSample);
    if (hasEnded) return;

    block.resize(static_cast<std::size_t>(blockLength) * reader->GetChannelCount());
    current = Read();
    next = Read();
}

void Voice::Mix(std::span<AudioFrame> output)
{
    if (hasEnded) return;

    constexpr float smoothing = 0.01f;
    // Below 0 nothing has been mixed yet: the first call takes the set volume at once instead of
    // sliding to it.
    if (smoothVolume < 0)
    {
        smoothVolume = volume;
        smoothBalance = balance;
    }
    const float targetVolume = volume;
    const float targetBalance = balance;
    // Frames of the file for each frame of output: at pitch 1, a file with half the device's
    // frequency gives 0.5.
    const double step = static_cast<double>(pitch) * reader->GetFrequency() / Audio::frequency;

    for (AudioFrame& frame : output)
    {
        if (hasEnded) break;

        smoothVolume += (targetVolume - smoothVolume) * smoothing;
        smoothBalance += (targetBalance - smoothBalance) * smoothing;
        const float left = Lerp(current.left, next.left, static_cast<float>(fraction)) * smoothVolume;
        const float right = Lerp(current.right, next.right, static_cast<float>(fraction)) * smoothVolume;

        // A balance of 0.5 halves the left side and leaves the right one at 1.
        frame.left += left * std::min(1 - smoothBalance, 1.0f);
        frame.right += right * std::min(1 + smoothBalance, 1.0f);
        recent[recentNext++ % recent.size()] = left;
        Advance(step);
    }
    position = sample;
}

void Voice::Advance(double samples)
{
    // From 0.25, a step of 2.5 gives 2.75: two frames pass and 0.75 remains.
    for (fraction += samples; fraction >= 1; fraction -= 1)
    {
        if (sample + 1 < reader->GetLength()) ++sample;
        else if (loop) sample = 0;
        else
        {
            hasEnded = true;
            return;
        }
        current = next;
        next = Read();
    }
}

AudioFrame Voice::Read()
{
    if (blockNext == blockEnd) ReadBlock();

    const auto channels = static_cast<std::size_t>(reader->GetChannelCount());
    const float* samples = &block[blockNext];
    blockNext += channels;
    // Mono gets its one sample on both sides.
    return {samples[0], samples[channels - 1]};
}

void Voice::ReadBlock()
{
    int count = reader->Read(block.data(), blockLength);
    if (count <= 0 && loop)
    {
        reader->Seek(0);
        count = reader->Read(block.data(), blockLength);
    }
    if (count <= 0)
    {
        // Past the end, or where the file is damaged, there is silence.
        std::ranges::fill(block, 0.0f);
        // Only one silent frame, so that the next `Read` asks the file again.
        count = 1;
    }
    blockNext = 0;
    blockEnd = static_cast<std::size_t>(count) * static_cast<std::size_t>(reader->GetChannelCount());
}

void Voice::AddRecent(std::span<float> samples) const
{
    const std::size_t count = std::min({samples.size(), recentNext, recent.size()});
    // Age 1 is the newest. The count never exceeds what has been mixed, so the index can't fall
    // below 0.
    for (std::size_t age = 1; age <= count; ++age)
    {
        samples[samples.size() - age] += recent[(recentNext - age) % recent.size()];
    }
}

} // namespace engine
