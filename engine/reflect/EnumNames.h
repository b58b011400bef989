#pragma once
#include "engine/reflect/ForEach.h"
#include <optional>
#include <string_view>
#include <utility>

/// Names the values of an enumeration, for data, saves and messages. Stands after the enumeration, in its namespace:
///     enum class Mood { Calm, Angry };
///     ENUM_NAMES(Mood, Calm, Angry)
#define ENUM_NAMES(Enum, ...)                                                                                          \
    [[maybe_unused]] inline const auto& EnumNamesOf(Enum)                                                              \
    {                                                                                                                  \
        using E = Enum;                                                                                                \
        static constexpr std::pair<E, std::string_view> names[] = {REFLECT_FOR_EACH(ENUM_NAMES_VALUE, __VA_ARGS__)};   \
        return names;                                                                                                  \
    }
#define ENUM_NAMES_VALUE(value) {E::value, #value},

namespace engine
{

/// The name of a value; empty when it has none.
template <class Enum>
std::string_view NameOf(Enum value)
{
    for (const auto& [known, name] : EnumNamesOf(Enum()))
    {
        if (known == value) return name;
    }
    return {};
}

template <class Enum>
std::optional<Enum> ValueOf(std::string_view name)
{
    for (const auto& [value, known] : EnumNamesOf(Enum()))
    {
        if (known == name) return value;
    }
    return std::nullopt;
}

} // namespace engine
