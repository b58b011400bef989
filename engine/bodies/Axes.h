#pragma once
#include "engine/reflect/Reflect.h"

namespace engine
{

/// Some of the three directions.
struct Axes
{
    REFLECT_VALUE(Axes, x, y, z)

    bool x = false;
    bool y = false;
    bool z = false;

    static const Axes None;
    static const Axes All;

    bool operator==(const Axes&) const = default;
};

inline constexpr Axes Axes::None{};
inline constexpr Axes Axes::All{true, true, true};

} // namespace engine
