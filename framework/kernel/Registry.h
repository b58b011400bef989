#pragma once
#include "engine/core/Ref.h"
#include <cstddef>
#include <unordered_map>
#include <vector>

namespace Vel
{

/// Objects that have signed in, each once, in the order in which they came. They may come and go while somebody walks
/// over them: who leaves is passed over, who joins waits for the next walk.
///     for (Hotspot* hotspot : hotspots) hotspot->UpdateIcon();
template <class T>
class Registry
{
public:
    class Walk
    {
    public:
        explicit Walk(const Registry& registry) : registry(registry), end(registry.members.size())
        {
            registry.walks++;
            SkipGone();
        }
        ~Walk()
        {
            registry.walks--;
            registry.Tidy();
        }
        Walk(const Walk&) = delete;
        Walk& operator=(const Walk&) = delete;

        T* operator*() const { return registry.members[index]; }
        Walk& operator++()
        {
            index++;
            SkipGone();
            return *this;
        }
        bool operator==(std::nullptr_t) const { return index >= end; }

    private:
        const Registry& registry;
        std::size_t index = 0;
        std::size_t end;

        void SkipGone()
        {
            for (; index < end && !registry.members[index]; index++)
                registry.hasGaps = true;
        }
    };

    Walk begin() const { return Walk(*this); }
    std::nullptr_t end() const { return nullptr; }

    bool Contains(const T* object) const
    {
        const auto place = places.find(object);
        return place != places.end() && members[place->second];
    }

    /// False when it is there already.
    bool Add(T* object)
    {
        if (!object || Contains(object)) return false;

        places[object] = members.size();
        members.emplace_back(object);
        return true;
    }

    /// False when it isn't there.
    bool Remove(const T* object)
    {
        const auto place = places.find(object);
        if (place == places.end()) return false;

        members[place->second] = nullptr;
        places.erase(place);
        hasGaps = true;
        return true;
    }

private:
    mutable std::vector<engine::Ref<T>> members; ///< with gaps, until nobody walks over them
    mutable std::unordered_map<const T*, std::size_t> places;
    mutable int walks = 0;
    mutable bool hasGaps = false;

    void Tidy() const
    {
        if (walks > 0 || !hasGaps) return;

        hasGaps = false;
        std::erase_if(members, [](const engine::Ref<T>& member) { return !member; });
        places.clear();
        for (std::size_t index = 0; index < members.size(); ++index)
            places[members[index]] = index;
    }
};

} // namespace Vel
