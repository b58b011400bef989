/*
 * Shifts a system time to the local zone and writes such a time by a pattern. `FormatTime` splits
 * the time into date and clock, then walks the pattern: quoted or escaped text is copied, while a
 * run of one repeated letter goes to `Part`. There the letter picks the field and the run's length
 * its form. The zone matters only in `ToLocalTime`; formatting works on the shifted value alone.
 */
#include "engine/core/LocalTime.h"
#include <algorithm>
#include <array>
#include <ctime>

namespace engine
{

namespace
{

// Starts with Sunday because `c_encoding` numbers Sunday as 0.
constexpr std::array<std::string_view, 7> days = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                  "Thursday", "Friday", "Saturday"};
constexpr std::array<std::string_view, 12> months = {"January",   "February", "March",    "April",
                                                     "May",       "June",     "July",     "August",
                                                     "September", "October",  "November", "December"};

std::string Number(unsigned number, std::size_t digits)
{
    const std::string text = std::to_string(number);
    // Pads but does not cut: 7 with two digits gives "07", 2024 with three stays "2024". The `min`
    // keeps the unsigned subtraction from wrapping.
    return std::string(digits - std::min(digits, text.size()), '0') + text;
}

/// Three letters stand for the short name, more for all of it.
std::string Name(std::string_view name, std::size_t letters)
{
    return std::string(letters == 3 ? name.substr(0, 3) : name);
}

/// What so many of the same letter stand for.
std::string Part(char letter, std::size_t count, const std::chrono::year_month_day& date, std::chrono::weekday day,
                 const std::chrono::hh_mm_ss<std::chrono::seconds>& time)
{
    const auto hour = static_cast<unsigned>(time.hours().count());
    const unsigned month = static_cast<unsigned>(date.month());
    const std::size_t digits = std::min<std::size_t>(count, 2);
    switch (letter)
    {
    case 'd': return count > 2 ? Name(days[day.c_encoding()], count) : Number(static_cast<unsigned>(date.day()), count);
    case 'M': return count > 2 ? Name(months[month - 1], count) : Number(month, count);
    case 'y':
    {
        const auto year = static_cast<unsigned>(static_cast<int>(date.year()));
        return count > 2 ? Number(year, count) : Number(year % 100, count);
    }
    case 'H': return Number(hour, digits);
    // Maps 0 to 12, 12 to 12 and 13 to 1.
    case 'h': return Number((hour + 11) % 12 + 1, digits);
    case 'm': return Number(static_cast<unsigned>(time.minutes().count()), digits);
    case 's': return Number(static_cast<unsigned>(time.seconds().count()), digits);
    // This constructor copies the first `digits` characters, so "t" gives "A" or "P"; the limit of
    // 2 keeps it within the literal.
    case 't': return std::string(hour < 12 ? "AM" : "PM", digits);
    default: return std::string(count, letter);
    }
}

} // namespace

std::chrono::local_seconds ToLocalTime(std::chrono::system_clock::time_point time)
{
    const std::time_t seconds = std::chrono::system_clock::to_time_t(time);
    std::tm local{};
    localtime_r(&seconds, &local);
    // The offset is the one in force at that moment, summer time included.
    return std::chrono::local_seconds(std::chrono::seconds(seconds + local.tm_gmtoff));
}

std::string FormatTime(std::chrono::local_seconds time, std::string_view pattern)
{
    // Rounds down, not towards zero, so the clock part stays positive before 1970: one second
    // before the epoch is 23:59:59 of the previous day.
    const auto day = std::chrono::floor<std::chrono::days>(time);
    const std::chrono::year_month_day date(day);
    const std::chrono::hh_mm_ss clock(time - day);

    std::string text;
    for (std::size_t i = 0; i < pattern.size();)
    {
        const char letter = pattern[i];
        if (letter == '\'' || letter == '"')
        {
            // Without a closing quote the rest of the pattern is taken as text, and `i` ends past
            // the size, which stops the loop.
            const std::size_t end = std::min(pattern.find(letter, i + 1), pattern.size());
            text += pattern.substr(i + 1, end - i - 1);
            i = end + 1;
        }
        else if (letter == '\\')
        {
            text += pattern.substr(i + 1, 1);
            i += 2;
        }
        else
        {
            const std::size_t end = std::min(pattern.find_first_not_of(letter, i), pattern.size());
            text += Part(letter, end - i, date, std::chrono::weekday(day), clock);
            i = end;
        }
    }
    return text;
}

} // namespace engine
