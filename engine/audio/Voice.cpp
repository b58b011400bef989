#include "engine/audio/Voice.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/math/Numbers.h"
#include <algorithm>

namespace engine
{

Voice::Voice(const std::filesystem::path& path, int startSample)
    : position(startSample),
      file(path.string()),
      channels(static_cast<std::size_t>(file.channels())),
      length(static_cast<int>(file.frames())),
      sample(startSample)
{
    if (!file || file.seek(startSample, SEEK_SET) < 0)
    {
        LogError("The sound '" + path.string() + "' can't be played: " + file.strError());
        hasEnded = true;
        return;
    }
    block.resize(blockLength * channels);
    current = Read();
    next = Read();
}

void Voice::Mix(std::span<AudioFrame> output)
{
    constexpr float smoothing = 0.01f;
    if (smoothVolume < 0)
    {
        smoothVolume = volume;
        smoothBalance = balance;
    }
    const float targetVolume = volume;
    const float targetBalance = balance;
    const double step = static_cast<double>(pitch) * file.samplerate() / Audio::frequency;

    for (AudioFrame& frame : output)
    {
        if (hasEnded) break;

        smoothVolume += (targetVolume - smoothVolume) * smoothing;
        smoothBalance += (targetBalance - smoothBalance) * smoothing;
        const float left = Lerp(current.left, next.left, static_cast<float>(fraction)) * smoothVolume;
        const float right = Lerp(current.right, next.right, static_cast<float>(fraction)) * smoothVolume;

        frame.left += left * std::min(1 - smoothBalance, 1.0f);
        frame.right += right * std::min(1 + smoothBalance, 1.0f);
        recent[recentNext++ % recent.size()] = left;
        Advance(step);
    }
    position = sample;
}

void Voice::Advance(double samples)
{
    for (fraction += samples; fraction >= 1; fraction -= 1)
    {
        if (sample + 1 < length) ++sample;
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

    const float* samples = &block[blockNext];
    blockNext += channels;
    return {samples[0], samples[channels - 1]};
}

void Voice::ReadBlock()
{
    sf_count_t count = file.readf(block.data(), blockLength);
    if (count <= 0 && loop)
    {
        file.seek(0, SEEK_SET);
        count = file.readf(block.data(), blockLength);
    }
    if (count <= 0)
    {
        // Past the end, or where the file is damaged, there is silence.
        std::ranges::fill(block, 0.0f);
        count = 1;
    }
    blockNext = 0;
    blockEnd = static_cast<std::size_t>(count) * channels;
}

void Voice::AddRecent(std::span<float> samples) const
{
    const std::size_t count = std::min({samples.size(), recentNext, recent.size()});
    for (std::size_t age = 1; age <= count; ++age)
    {
        samples[samples.size() - age] += recent[(recentNext - age) % recent.size()];
    }
}

} // namespace engine
