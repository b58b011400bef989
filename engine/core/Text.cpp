/*
 * Converts between numbers and text, cuts and joins strings, and reads and writes UTF-8. Number
 * parsing runs through one template that trims first and accepts a result only if it used up the
 * whole text. The UTF-8 functions rest on `NextCodePoint` and `AppendCodePoint`, which put U+FFFD
 * in place of what is not valid, so broken input neither stops a loop nor gets passed on by
 * `ToLower`.
 */
#include "engine/core/Text.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <glib.h>

namespace engine
{
namespace
{

constexpr char32_t unknownCharacter = 0xFFFD;

template <class T>
std::string FloatToText(T value)
{
    if (value == 0) return "0"; // also for -0

    char digits[400]; // the smallest double has more than 320 zeros before its digits
    const auto result = std::to_chars(std::begin(digits), std::end(digits), value, std::chars_format::fixed);
    return {digits, result.ptr};
}

template <class T>
std::optional<T> Parse(std::string_view text)
{
    text = Trim(text);
    // `from_chars` refuses a leading plus, so one is dropped. "+-5" keeps its plus and therefore
    // fails instead of reading as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);

    T value{};
    const char* end = text.data() + text.size();
    const auto result = std::from_chars(text.data(), end, value);
    // The error code catches overflow, such as "3000000000" for an `int`; the end pointer catches
    // leftovers, as in "12a".
    if (result.ec != std::errc() || result.ptr != end) return std::nullopt;
    if constexpr (std::floating_point<T>)
        if (!std::isfinite(value)) return std::nullopt;
    return value;
}

bool IsContinuation(char byte)
{
    return (byte & 0xC0) == 0x80;
}

} // namespace

std::string ToText(float value)
{
    return FloatToText(value);
}

std::string ToText(double value)
{
    return FloatToText(value);
}

std::optional<int> ParseInt(std::string_view text)
{
    return Parse<int>(text);
}

std::optional<std::int64_t> ParseInt64(std::string_view text)
{
    return Parse<std::int64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text)
{
    return Parse<float>(text);
}

std::optional<double> ParseDouble(std::string_view text)
{
    return Parse<double>(text);
}

std::vector<std::string> Split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> pieces;
    // An empty separator would be found at 0 without shortening the text, and the loop would not
    // end. The text then stays one piece.
    if (!separator.empty())
    {
        for (auto end = text.find(separator); end != text.npos; end = text.find(separator))
        {
            pieces.emplace_back(text.substr(0, end));
            text.remove_prefix(end + separator.size());
        }
    }
    // What follows the last separator is a piece even when empty: "a,,b," gives "a", "", "b" and
    // "".
    pieces.emplace_back(text);
    return pieces;
}

std::string Join(const std::vector<std::string>& pieces, std::string_view separator)
{
    std::string text;
    for (const std::string& piece : pieces)
    {
        // Compares addresses, not contents, so a later piece equal to the first still gets its
        // separator.
        if (&piece != &pieces.front()) text += separator;
        text += piece;
    }
    return text;
}

std::string ReplaceAll(std::string_view text, std::string_view from, std::string_view to)
{
    // Relies on `Split` keeping empty pieces, so that separators at the ends or side by side are
    // replaced too. Inserted text is not searched again, and an empty `from` changes nothing.
    return Join(Split(text, from), to);
}

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n\v\f";

    const auto start = text.find_first_not_of(blanks);
    if (start == text.npos) return {};
    return text.substr(start, text.find_last_not_of(blanks) + 1 - start);
}

std::string ToLower(std::string_view text)
{
    std::string lower;
    // `NextCodePoint` moves `position` on. The result may differ in length from the input, as
    // characters are encoded anew.
    for (std::size_t position = 0; position < text.size();)
        AppendCodePoint(lower, g_unichar_tolower(NextCodePoint(text, position)));
    return lower;
}

std::size_t CountCodePoints(std::string_view text)
{
    std::size_t count = 0;
    for (std::size_t position = 0; position < text.size(); ++count)
        NextCodePoint(text, position);
    return count;
}

char32_t NextCodePoint(std::string_view text, std::size_t& position)
{
    struct Form
    {
        unsigned char mask, lead;
        std::size_t size;
        char32_t lowest; // a smaller character must use a shorter form
    };
    // The lead byte picks the row: 0xE2 & 0xF0 is 0xE0, hence three bytes. A continuation byte
    // such as 0x82 matches no row.
    constexpr Form forms[] = {
        {0x80, 0x00, 1, 0}, {0xE0, 0xC0, 2, 0x80}, {0xF0, 0xE0, 3, 0x800}, {0xF8, 0xF0, 4, 0x10000}};

    const auto first = static_cast<unsigned char>(text[position]);
    const std::string_view rest = text.substr(position);
    // Steps over one byte before any check, so callers' loops advance even on bad input; the bytes
    // after a bad lead are then read on their own.
    ++position;

    const auto form = std::ranges::find_if(forms, [first](const Form& f) { return (first & f.mask) == f.lead; });
    if (form == std::end(forms) || rest.size() < form->size) return unknownCharacter;

    // Keeps the bits outside the mask. For E2 82 AC that is 2, then 0x82, then 0x20AC, the euro
    // sign.
    char32_t codePoint = first & ~form->mask & 0xFF;
    for (const char byte : rest.substr(1, form->size - 1))
    {
        if (!IsContinuation(byte)) return unknownCharacter;
        codePoint = codePoint << 6 | (byte & 0x3F);
    }
    const bool isSurrogate = codePoint >= 0xD800 && codePoint <= 0xDFFF;
    if (codePoint < form->lowest || codePoint > 0x10FFFF || isSurrogate) return unknownCharacter;

    position += form->size - 1;
    return codePoint;
}

void AppendCodePoint(std::string& text, char32_t codePoint)
{
    const bool isSurrogate = codePoint >= 0xD800 && codePoint <= 0xDFFF;
    if (codePoint > 0x10FFFF || isSurrogate) codePoint = unknownCharacter;

    const auto append = [&text](char32_t byte) { text += static_cast<char>(byte); };
    const auto appendContinuation = [&](int shift) { append(0x80 | (codePoint >> shift & 0x3F)); };
    if (codePoint < 0x80) return append(codePoint);
    // U+00E9 becomes 0xC3 here, and the last line adds 0xA9.
    if (codePoint < 0x800) append(0xC0 | codePoint >> 6);
    else if (codePoint < 0x10000)
    {
        append(0xE0 | codePoint >> 12);
        appendContinuation(6);
    }
    else
    {
        append(0xF0 | codePoint >> 18);
        appendContinuation(12);
        appendContinuation(6);
    }
    appendContinuation(0);
}

} // namespace engine
