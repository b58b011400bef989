/*
 * Compresses bytes into runs of literals and references to earlier bytes, and unpacks them again.
 * The compressor goes through the input once, remembers the latest position for each hash and
 * holds literals back until a match or the end writes them out. The decompressor tells the two
 * apart by the first byte: below 32 it starts a run, otherwise a match.
 */
#include "engine/formats/Lzf.h"
#include <algorithm>
#include <cstdint>
#include <utility>
#include <vector>

namespace engine
{

namespace
{

constexpr std::size_t longestLiteral = 32;
constexpr std::size_t shortestMatch = 3;
// The most that `AppendMatch` can express: 2 + 7 + 255.
constexpr std::size_t longestMatch = 264;
// The distance less one has 13 bits, five in the first byte and eight in the last.
constexpr std::size_t longestDistance = 8192;
constexpr int hashBits = 14;

/// Of the next three bytes.
std::size_t Hash(std::string_view bytes)
{
    const auto byte = [bytes](int index)
    { return static_cast<std::uint32_t>(static_cast<unsigned char>(bytes[index])); };
    // The product wraps at 32 bits and its top 14 are kept, so the result always fits the table in
    // `CompressLzf`.
    return (byte(0) << 16 | byte(1) << 8 | byte(2)) * 2654435761u >> (32 - hashBits);
}

void AppendLiterals(std::string& compressed, std::string_view literals)
{
    for (std::size_t start = 0; start < literals.size(); start += longestLiteral)
    {
        const std::string_view run = literals.substr(start, longestLiteral);
        // A run of 1 to 32 bytes is stored as 0 to 31.
        compressed += static_cast<char>(run.size() - 1);
        compressed += run;
    }
}

void AppendMatch(std::string& compressed, std::size_t distance, std::size_t length)
{
    // The first byte has room for three bits of the length and the upper five of the distance.
    const std::size_t offset = distance - 1;
    // At least 1 for the shortest match, which keeps the first byte at 32 or above. Distance 1000
    // and length 20 give the offset 999 and the bytes 227, 11 and 231.
    const std::size_t shortLength = std::min<std::size_t>(length - 2, 7);
    compressed += static_cast<char>(shortLength << 5 | offset >> 8);
    if (shortLength == 7) compressed += static_cast<char>(length - 2 - 7);
    compressed += static_cast<char>(offset);
}

} // namespace

std::string CompressLzf(std::string_view bytes)
{
    std::string compressed;
    std::vector<std::size_t> latest(1 << hashBits, bytes.npos); // where each hash was last seen
    std::size_t literalStart = 0;
    std::size_t position = 0;
    while (position + shortestMatch <= bytes.size())
    {
        const std::string_view rest = bytes.substr(position, longestMatch);
        const std::size_t earlier = std::exchange(latest[Hash(rest)], position);
        std::size_t length = 0;
        if (earlier != bytes.npos && position - earlier <= longestDistance)
        {
            // Compared byte by byte, since different bytes can share a hash. The ranges may
            // overlap: "aaaa" becomes the literal "a" and a match of length 3 at distance 1.
            const auto differing = std::ranges::mismatch(rest, bytes.substr(earlier, rest.size()));
            length = differing.in1 - rest.begin();
        }
        if (length < shortestMatch)
        {
            // `literalStart` stays behind, so this byte joins the pending literals.
            ++position;
            continue;
        }
        AppendLiterals(compressed, bytes.substr(literalStart, position - literalStart));
        AppendMatch(compressed, position - earlier, length);
        position += length;
        literalStart = position;
    }
    // Whatever follows the last match, including a tail too short to hash.
    AppendLiterals(compressed, bytes.substr(literalStart));
    return compressed;
}

std::optional<std::string> DecompressLzf(std::string_view compressed)
{
    std::string bytes;
    std::size_t position = 0;
    while (position < compressed.size())
    {
        const auto next = [&] { return static_cast<std::size_t>(static_cast<unsigned char>(compressed[position++])); };
        const std::size_t control = next();
        if (control < longestLiteral)
        {
            const std::string_view run = compressed.substr(position, control + 1);
            if (run.size() != control + 1) return std::nullopt;
            bytes += run;
            position += run.size();
            continue;
        }
        std::size_t length = (control >> 5) + 2;
        const std::size_t left = compressed.size() - position;
        // `next` doesn't check for the end, so the bytes it will take are counted here. Length 9
        // means that all three bits are set and another length byte comes before the distance.
        if (left < (length == 9 ? 2 : 1)) return std::nullopt;
        if (length == 9) length += next();
        const std::size_t distance = ((control & 31) << 8 | next()) + 1;
        // A match can't begin before the first unpacked byte.
        if (distance > bytes.size()) return std::nullopt;

        // Byte by byte, since a match may reach into what it writes.
        for (; length > 0; --length)
            bytes += bytes[bytes.size() - distance];
    }
    return bytes;
}

} // namespace engine
