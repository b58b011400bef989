#pragma once
#include <algorithm>
#include <cstddef>
#include <memory>
#include <vector>

namespace Vel
{

/// The entry of a designer's list to which a place in a record belongs, since a new version of the game may have others
/// before it. Entries go by their keys; those with the same key by their order. Older saves have no keys, and know the
/// place alone. None when it is gone.
template <class Entry, class Key, class KeyOf>
Entry* FindRecorded(const std::vector<std::shared_ptr<Entry>>& entries, const std::vector<Key>& keys, std::size_t place,
                    KeyOf keyOf)
{
    if (keys.empty()) return place < entries.size() ? entries[place].get() : nullptr;
    if (place >= keys.size()) return nullptr;

    auto before = std::count(keys.begin(), keys.begin() + place, keys[place]);
    for (const auto& entry : entries)
    {
        if (entry && keyOf(*entry) == keys[place] && before-- == 0) return entry.get();
    }
    return nullptr;
}

} // namespace Vel
