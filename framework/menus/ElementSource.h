#pragma once
#include "engine/core/Ref.h"
#include <functional>

namespace Vel
{

/// Stands for what an element shows from elsewhere: it differs when that is another list, or has other entries.
class ElementSource
{
public:
    template <class... Values>
    explicit ElementSource(const Values&... values)
    {
        (Add(values), ...);
    }

    template <class Value>
    void Add(const Value& value)
    {
        sum = (sum ^ std::hash<Value>()(value)) * 1099511628211u;
    }

    bool operator==(const ElementSource&) const = default;

private:
    std::size_t sum = 14695981039346656037u;
};

} // namespace Vel
