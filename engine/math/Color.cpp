/*
 * Reads a colour from # and six or eight hexadecimal digits, red first and alpha last, and gives
 * nothing for other text.
 */
#include "engine/math/Color.h"

#include <charconv>

namespace engine
{

std::optional<Color> ParseColor(std::string_view text)
{
    if (text.size() != 7 && text.size() != 9) return std::nullopt;
    if (text[0] != '#') return std::nullopt;

    unsigned digits = 0;
    const char* end = text.data() + text.size();
    // Parsing must reach the end, so #12G456 is refused.
    if (std::from_chars(text.data() + 1, end, digits, 16).ptr != end) return std::nullopt;
    // Without alpha the colour is opaque: FF8000 becomes FF8000FF.
    if (text.size() == 7) digits = digits << 8 | 0xFF;

    const auto part = [digits](int shift) { return static_cast<float>(digits >> shift & 0xFF) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

} // namespace engine
