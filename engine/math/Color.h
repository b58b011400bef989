/*
 * Holds a colour as four floats, with named constants, a tint that multiplies part by part and a
 * blend between two colours. Alpha is handled like the other parts and is not multiplied into
 * them.
 */
#pragma once
#include "engine/math/Numbers.h"

#include <optional>
#include <string_view>

namespace engine
{

/// Each part runs from 0 to 1.
struct Color
{
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 1;

    // Only declared here, as the struct is still incomplete inside its own body; the values follow
    // below it.
    static const Color White;
    static const Color Black;
    static const Color Clear;
    static const Color Gray;
    static const Color Red;
    static const Color Green;
    static const Color Blue;
    static const Color Yellow;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    constexpr bool operator==(const Color&) const = default;
};

inline constexpr Color Color::White{1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0};
inline constexpr Color Color::Clear{0, 0, 0, 0};
inline constexpr Color Color::Gray{0.5f, 0.5f, 0.5f};
inline constexpr Color Color::Red{1, 0, 0};
inline constexpr Color Color::Green{0, 1, 0};
inline constexpr Color Color::Blue{0, 0, 1};
inline constexpr Color Color::Yellow{1, 1, 0};

/// Tints one colour with the other.
constexpr Color operator*(const Color& a, const Color& b)
{
    // White changes nothing, and 0.5 by 0.5 gives 0.25.
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

constexpr Color Lerp(const Color& from, const Color& to, float t)
{
    // The `Lerp` for numbers limits t, so t = 2 gives `to`.
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}

} // namespace engine
