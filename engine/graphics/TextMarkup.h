#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

/// A part of a text that a pair of tags makes look different.
struct TextSpan
{
    std::string_view tag;   ///< "b", "color"
    std::string_view value; ///< "red" for <color=red>
    std::size_t start = 0;  ///< in the text without tags, in bytes
    std::size_t end = 0;
};

/// A text without its tags: <b>, <i>, <u>, <s>, <sub>, <sup>, <size=24>, <color=red>, <color=#ff8800cc> and <link=...>.
/// What is never closed lasts to the end. Anything else between angle brackets stays in the text as it is.
struct TextMarkup
{
    std::string text;
    std::vector<TextSpan> spans; ///< outer ones before those within; they point into the parsed text

    explicit TextMarkup(std::string_view source);

    /// Keeps about so many bytes: the first ones with a share of 0, the last ones with 1, the middle with 0.5.
    void Shorten(std::size_t length, float share);
};

} // namespace engine
