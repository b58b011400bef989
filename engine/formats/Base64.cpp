/*
 * Turns bytes into Base64 text and back by collecting bits in an integer, three bytes to four
 * characters. The table for decoding is built from the alphabet at compile time, so the two
 * directions can't disagree.
 */
#include "engine/formats/Base64.h"
#include <array>
#include <cstdint>

namespace engine
{

namespace
{

constexpr std::string_view alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::uint8_t noDigit = 255;

constexpr auto digits = []
{
    std::array<std::uint8_t, 256> result;
    result.fill(noDigit);
    for (std::size_t index = 0; index < alphabet.size(); ++index)
    {
        result[static_cast<unsigned char>(alphabet[index])] = static_cast<std::uint8_t>(index);
    }
    return result;
}();

} // namespace

std::string ToBase64(std::string_view bytes)
{
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t start = 0; start < bytes.size(); start += 3)
    {
        const std::string_view group = bytes.substr(start, 3);
        std::uint32_t bits = 0;
        for (std::size_t index = 0; index < 3; ++index)
        {
            bits = bits << 8 | (index < group.size() ? static_cast<unsigned char>(group[index]) : 0);
        }
        for (std::size_t index = 0; index < 4; ++index)
        {
            // A group of n bytes fills n + 1 digits. For the single byte 77, `bits` is 77 << 16,
            // which gives the digits 19 and 16 and so "TQ==".
            text += index <= group.size() ? alphabet[bits >> (18 - 6 * index) & 63] : '=';
        }
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text)
{
    if (text.size() % 4 != 0) return std::nullopt;

    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    // At most two signs are cut off. Any other '=' is no digit and is refused below.
    text.remove_suffix(padding);

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3 + 2);
    std::uint32_t bits = 0;
    int count = 0;
    for (const char character : text)
    {
        const std::uint8_t digit = digits[static_cast<unsigned char>(character)];
        if (digit == noDigit) return std::nullopt;

        bits = bits << 6 | digit;
        count += 6;
        if (count < 8) continue;
        count -= 8;
        // Bits already written stay in `bits` and drift out at the top; the cast keeps just the
        // lowest eight.
        bytes += static_cast<char>(bits >> count);
    }
    // "TR==" would also decode to 77 but leaves the bits 0001 over, so it is refused.
    const std::uint32_t unusedBits = bits & ((1u << count) - 1);
    return unusedBits == 0 ? std::optional(std::move(bytes)) : std::nullopt;
}

} // namespace engine
