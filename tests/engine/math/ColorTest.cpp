/*
 * Checks that a color is read from # with six or eight hex digits and from nothing else.
 */
#include "engine/math/Color.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Color, ReadsHexText)
{
    EXPECT_EQ(ParseColor("#ff0000"), Color::Red);
    EXPECT_EQ(ParseColor("#00FF0000"), Color::Green.WithAlpha(0));
    for (const char* text : {"", "#", "ff0000", "#ff000", "#ff00zz", "#-f0000", "#ff0000ff0"})
        EXPECT_EQ(ParseColor(text), std::nullopt) << text;
}
