#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Numbers as text are the same in every country: a point, no exponent, no grouping.
namespace engine
{

/// The shortest text that reads back as the same number.
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(std::integral auto value)
{
    return std::to_string(value);
}
std::string ToText(bool) = delete; // whoever writes it decides between "1", "true" and "True"

// The whole text must be the number; blanks around it and a plus sign are fine.
// What doesn't fit the type is none, and so are "inf" and "nan".
std::optional<int> ParseInt(std::string_view text);
std::optional<std::int64_t> ParseInt64(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
std::optional<double> ParseDouble(std::string_view text);

/// Always one piece more than there are separators.
std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& pieces, std::string_view separator);

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to);
inline bool Contains(std::string_view text, std::string_view part)
{
    return text.find(part) != text.npos;
}

/// Without the blanks and line breaks at both ends. The result points into the given text.
std::string_view Trim(std::string_view text);

/// In all alphabets.
std::string ToLower(std::string_view text);

// Texts are UTF-8. A byte that belongs to no character counts as one unknown character (U+FFFD).
std::size_t CountCodePoints(std::string_view text);

/// Reads the character at the position, which must lie within the text, and moves on to the next.
char32_t NextCodePoint(std::string_view text, std::size_t& position);
void AppendCodePoint(std::string& text, char32_t codePoint);

} // namespace engine
