#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace engine
{

struct Range
{
    float from = 0;
    float to = 0;
};

/// Finds the ranges that may hold a value, out of many: it cuts their whole extent into bands of equal width and lists
/// the ranges that each band touches.
class Bands
{
public:
    void Build(std::span<const Range> ranges);

    /// The indices of the ranges near the value in rising order, all those that hold it among them.
    std::span<const std::uint32_t> At(float value) const { return Between(value, value); }
    /// The same for a range of values; an index may come several times, and the order is that of the bands.
    std::span<const std::uint32_t> Between(float from, float to) const;

private:
    static constexpr std::size_t maxCount = 64;

    float low = 0;
    float perUnit = 0;
    std::vector<std::uint32_t> starts; ///< of each band in `indices`, and the end of the last one
    std::vector<std::uint32_t> indices;

    std::size_t BandOf(float value) const;
};

} // namespace engine
