/*
 * Translates between layer names and their numbers or mask bits, over 32 fixed slots in which an
 * empty string stands for no name.
 */
#include "engine/scene/Layers.h"
#include "engine/core/Log.h"
#include <algorithm>

namespace engine
{

Layers layers;

void Layers::SetNames(const std::vector<std::string>& newNames)
{
    names.fill({});
    if (newNames.size() > count) LogError("Only the first 32 layers of the project can be used");
    std::copy_n(newNames.begin(), std::min<std::size_t>(newNames.size(), count), names.begin());
}

int Layers::Find(std::string_view name) const
{
    const auto found = std::ranges::find(names, name);
    // Unused slots are empty strings, so an empty name would otherwise match the first of them.
    return name.empty() || found == names.end() ? -1 : static_cast<int>(found - names.begin());
}

const std::string& Layers::GetName(int layer) const
{
    static const std::string none;
    return layer < 0 || layer >= count ? none : names[static_cast<std::size_t>(layer)];
}

LayerMask Layers::GetMask(std::string_view name) const
{
    // Layer 3 gives 8; an unknown name gives -1 and thus 0.
    return MaskOf(Find(name));
}

int Layers::FindSorting(std::string_view name) const
{
    const auto found = std::ranges::find(sortingNames, name);
    return found == sortingNames.end() ? 0 : static_cast<int>(found - sortingNames.begin());
}

} // namespace engine
