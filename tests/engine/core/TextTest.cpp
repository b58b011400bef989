/*
 * Checks the conversion between numbers and text, the splitting and joining of strings, and the
 * reading and writing of UTF-8. Numbers are written without an exponent but may be read with one.
 * Parsers return an empty optional for anything they refuse, so a refusal cannot be mistaken for a
 * zero.
 */
#include "engine/core/Text.h"

#include "engine/core/Random.h"

#include <bit>
#include <cmath>
#include <gtest/gtest.h>
#include <limits>

using namespace engine;

TEST(Text, NumbersAreShortAndHaveNoExponent)
{
    // A float needs its own shortest form: widened to double first, 0.1f would show more digits
    // than "0.1".
    EXPECT_EQ(ToText(0.1f), "0.1");
    EXPECT_EQ(ToText(0.1), "0.1");
    EXPECT_EQ(ToText(-2.0f), "-2");
    EXPECT_EQ(ToText(-0.0f), "0");
    EXPECT_EQ(ToText(0.00001f), "0.00001");
    EXPECT_EQ(ToText(1e20), "100000000000000000000");
    EXPECT_EQ(ToText(std::numeric_limits<std::int64_t>::min()), "-9223372036854775808");
}

TEST(Text, EveryNumberReadsBackExactly)
{
    for (const double value : {std::numeric_limits<double>::denorm_min(), std::numeric_limits<double>::max(),
                               std::numeric_limits<double>::lowest(), 1.0 / 3})
        EXPECT_EQ(ParseDouble(ToText(value)), value);

    Random bits(1);
    for (int i = 0; i < 10000; ++i)
    {
        // Random bits reach tiny, huge and negative floats alike, which evenly drawn values would
        // hardly do. Patterns for infinity and NaN are skipped, as NaN never equals itself.
        const auto value =
            std::bit_cast<float>(bits.Range(std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
        if (!std::isfinite(value)) continue;
        ASSERT_EQ(ParseFloat(ToText(value)), value);
    }
}

TEST(Text, OnlyWholeNumbersParse)
{
    EXPECT_EQ(ParseInt("-12"), -12);
    EXPECT_EQ(ParseInt(" +7\r"), 7);
    // The last text is one above the largest int. It must be refused, not wrapped to a negative
    // number, while ParseInt64 accepts it.
    for (const char* text : {"", " ", "+", "+-1", "--1", "1.5", "1 2", "12a", "0x1", "2147483648"})
        EXPECT_EQ(ParseInt(text), std::nullopt) << text;
    EXPECT_EQ(ParseInt64("2147483648"), 2147483648);

    EXPECT_EQ(ParseFloat(".5"), 0.5f);
    EXPECT_EQ(ParseFloat("1e-2"), 0.01f);
    for (const char* text : {"", "1,5", "nan", "inf", "1e99", "1.5f"})
        EXPECT_EQ(ParseFloat(text), std::nullopt) << text;
}

TEST(Text, SplitsAndJoins)
{
    using Pieces = std::vector<std::string>;
    EXPECT_EQ(Split("a||b|", "|"), (Pieces{"a", "", "b", ""}));
    EXPECT_EQ(Split("", "|"), Pieces{""});
    EXPECT_EQ(Split("ab", ""), Pieces{"ab"});
    EXPECT_EQ(Join({"", "a", ""}, ", "), ", a, ");
    EXPECT_EQ(Join({}, ", "), "");
    // The replacement contains the searched text, so searching again in what was just inserted
    // would never end.
    EXPECT_EQ(ReplaceAll("aaa", "a", "aa"), "aaaaaa");
    EXPECT_EQ(ReplaceAll("a*PIPE*b", "*PIPE*", "|"), "a|b");
    EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
}

TEST(Text, ReadsAndWritesUtf8)
{
    // These take 1, 2, 3 and 4 bytes, one character for each length of UTF-8.
    const std::u32string characters = U"aé€😀";
    std::string text;
    for (const char32_t character : characters)
        AppendCodePoint(text, character);
    EXPECT_EQ(text, "aé€😀");
    EXPECT_EQ(CountCodePoints(text), 4u);

    std::size_t position = 0;
    for (const char32_t character : characters)
        EXPECT_EQ(NextCodePoint(text, position), character);
    EXPECT_EQ(position, text.size());
}

TEST(Text, BrokenUtf8GivesUnknownCharacters)
{
    struct Case
    {
        std::string_view text;
        std::size_t count;
    };
    const Case cases[] = {
        {"\x80", 1},             // a continuation without a start
        {"\xE2\x82", 2},         // cut off at the end
        {"\xC3(", 2},            // the bracket survives
        {"\xC0\xAF", 2},         // a slash in disguise
        {"\xED\xA0\x80", 3},     // half of a pair
        {"\xF4\x90\x80\x80", 4}, // beyond the last character
        {"\xFF", 1},
    };
    for (const Case& broken : cases)
    {
        // A broken sequence costs one byte, and reading goes on at the next. That is why
        // "\xE2\x82" counts as 2, and why the bracket after "\xC3" is still read as itself.
        std::size_t position = 0;
        EXPECT_EQ(NextCodePoint(broken.text, position), 0xFFFDu);
        EXPECT_EQ(position, 1u);
        EXPECT_EQ(CountCodePoints(broken.text), broken.count);
    }

    std::string text;
    AppendCodePoint(text, 0xD800);
    EXPECT_EQ(text, "\xEF\xBF\xBD");
}
