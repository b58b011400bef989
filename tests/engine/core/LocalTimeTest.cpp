/*
 * Checks the text that FormatTime makes of a local time and a pattern, one table row per rule.
 */
#include "engine/core/LocalTime.h"
#include <gtest/gtest.h>

TEST(LocalTimeTest, APatternSaysWhatIsShown)
{
    using namespace std::chrono;
    const local_seconds time = local_days(2026y / March / 4) + 17h + 6min + 9s;
    // Quotes and a backslash keep letters from being read as fields. An open quote runs to the
    // end, and a lone backslash at the end gives nothing.
    const std::pair<const char*, const char*> cases[] = {
        {"MM/dd/yyyy", "03/04/2026"},
        {"MMMM dd, yyyy", "March 04, 2026"},
        {"ddd d MMM yy", "Wed 4 Mar 26"},
        {"dddd H:mm:ss", "Wednesday 17:06:09"},
        {"h:m tt", "5:6 PM"},
        {"'at' HH \\h", "at 17 h"},
        {"", ""},
        {"'open", "open"},
        {"\\", ""},
    };
    for (const auto& [pattern, expected] : cases)
        EXPECT_EQ(engine::FormatTime(time, pattern), expected);
    EXPECT_EQ(engine::FormatTime(local_days(2026y / March / 4) + 5min, "h tt"), "12 AM");
}
