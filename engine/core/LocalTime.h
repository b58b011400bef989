#pragma once
#include <chrono>
#include <string>
#include <string_view>

namespace engine
{

/// As the clocks of the player's place show it.
std::chrono::local_seconds ToLocalTime(std::chrono::system_clock::time_point time);

/// By a pattern such as "MMMM dd, yyyy HH:mm": d, M and y for the date, H (or h with tt), m and s for the time, as many
/// letters as wanted. Quoted text, and what follows a backslash, stays as it is. Names are English.
std::string FormatTime(std::chrono::local_seconds time, std::string_view pattern);

} // namespace engine
