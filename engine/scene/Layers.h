#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

using LayerMask = std::uint32_t;
inline constexpr LayerMask allLayers = ~LayerMask(0);

/// The names of the 32 layers that a scene object can be on, and of the sorting layers that order what is drawn.
class Layers
{
public:
    static constexpr int count = 32;

    /// At most 32, "Default" first.
    void SetNames(const std::vector<std::string>& names);
    /// From the farthest to the nearest.
    void SetSortingNames(std::vector<std::string> names) { sortingNames = std::move(names); }

    int Find(std::string_view name) const; ///< -1 when there is none
    const std::string& GetName(int layer) const;
    /// 0, which nothing is on, for an unknown name.
    LayerMask GetMask(std::string_view name) const;
    static LayerMask MaskOf(int layer) { return layer < 0 || layer >= count ? 0 : LayerMask(1) << layer; }

    int FindSorting(std::string_view name) const; ///< 0 when there is none
    const std::vector<std::string>& GetSortingNames() const { return sortingNames; }

private:
    std::array<std::string, count> names{"Default"};
    std::vector<std::string> sortingNames{"Default"};
};

extern Layers layers;

} // namespace engine
