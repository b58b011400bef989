#pragma once
#include "engine/math/Vector3.h"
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

    /// What is left of it along the others.
    Vector3 RemoveFrom(const Vector3& vector) const { return {x ? 0 : vector.x, y ? 0 : vector.y, z ? 0 : vector.z}; }
    bool operator==(const Axes&) const = default;
};

inline constexpr Axes Axes::None{};
inline constexpr Axes Axes::All{true, true, true};

} // namespace engine
