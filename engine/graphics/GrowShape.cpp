#include "engine/graphics/GrowShape.h"
#include <algorithm>
#include <cmath>
#include <span>

namespace engine
{
namespace
{

using Row = std::span<std::uint8_t>;

constexpr int whole = 256; ///< as a share

/// How much of a pixel the rim of another one covers that lies so far away.
int FindShare(int across, int down, float rim)
{
    const float distance = std::hypot(static_cast<float>(across), static_cast<float>(down));
    return static_cast<int>(std::clamp(rim + 1 - distance, 0.0f, 1.0f) * whole);
}

void Join(Row sum, Row added)
{
    for (std::size_t x = 0; x < added.size(); x++)
        sum[x] = std::max(sum[x], added[x]);
}

void Join(Row sum, Row added, int share)
{
    if (share == whole) return Join(sum, added); // much faster

    for (std::size_t x = 0; x < added.size(); x++)
        sum[x] = std::max(sum[x], static_cast<std::uint8_t>(added[x] * share / whole));
}

/// To both sides.
void JoinMoved(Row sum, Row added, int distance, int share)
{
    const std::size_t moved = std::min(static_cast<std::size_t>(distance), sum.size()), rest = sum.size() - moved;
    Join(sum.subspan(moved), added.first(rest), share);
    if (moved > 0) Join(sum.first(rest), added.subspan(moved), share);
}

} // namespace

ShapeMask GrowShape(ShapeMask shape, float rim)
{
    ShapeMask result = {shape.width, shape.height, std::vector<std::uint8_t>(shape.coverage.size())};
    const auto rowOf = [](ShapeMask& mask, int y)
    { return Row(mask.coverage).subspan(static_cast<std::size_t>(y) * mask.width, mask.width); };

    std::vector<std::uint8_t> core(shape.width), grown(shape.width);
    const int reach = static_cast<int>(std::ceil(rim));
    for (int y = 0; y < shape.height; y++)
    {
        const Row row = rowOf(shape, y);
        if (std::ranges::count(row, 0) == shape.width) continue;

        // From the top of the rim to its middle it becomes wider. Its core, which is covered wholly, only grows.
        std::ranges::fill(core, 0);
        int coreReach = 0;
        for (int down = reach; down >= 0; down--)
        {
            for (; FindShare(coreReach, down, rim) == whole; coreReach++)
                JoinMoved(core, row, coreReach, whole);
            grown = core;
            for (int across = coreReach; const int share = FindShare(across, down, rim); across++)
                JoinMoved(grown, row, across, share);

            if (y >= down) Join(rowOf(result, y - down), grown);
            if (down > 0 && y + down < shape.height) Join(rowOf(result, y + down), grown);
        }
    }
    return result;
}

} // namespace engine
