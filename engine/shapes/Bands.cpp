#include "engine/shapes/Bands.h"
#include <algorithm>
#include <cmath>
#include <numeric>

namespace engine
{

void Bands::Build(std::span<const Range> ranges)
{
    starts.clear();
    indices.clear();
    if (ranges.empty()) return;

    low = ranges.front().from;
    float high = ranges.front().to;
    for (const Range& range : ranges)
    {
        low = std::min(low, range.from);
        high = std::max(high, range.to);
    }
    const std::size_t count = std::min(ranges.size(), maxCount);
    perUnit = static_cast<float>(count) / (high - low);
    // Without an extent, or with an endless one, everything lies in the first band.
    if (!std::isfinite(perUnit)) perUnit = 0;

    // How many each band holds, then where its end lies; filling from the back leaves each start in its place.
    starts.resize(count + 1);
    for (const Range& range : ranges)
    {
        for (std::size_t band = BandOf(range.from); band <= BandOf(range.to); ++band)
            ++starts[band];
    }
    std::partial_sum(starts.begin(), starts.end(), starts.begin());
    indices.resize(starts.back());
    for (std::size_t index = ranges.size(); index-- > 0;)
    {
        const Range& range = ranges[index];
        for (std::size_t band = BandOf(range.from); band <= BandOf(range.to); ++band)
        {
            indices[--starts[band]] = static_cast<std::uint32_t>(index);
        }
    }
}

std::span<const std::uint32_t> Bands::Between(float from, float to) const
{
    if (starts.empty() || to < from) return {};

    const std::uint32_t first = starts[BandOf(from)];
    return std::span(indices).subspan(first, starts[BandOf(to) + 1] - first);
}

std::size_t Bands::BandOf(float value) const
{
    const float position = (value - low) * perUnit;
    if (!(position > 0)) return 0; // also for what is no number

    const auto last = static_cast<float>(starts.size() - 2);
    return static_cast<std::size_t>(std::min(position, last));
}

} // namespace engine
