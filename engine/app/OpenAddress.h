#pragma once
#include <string>

namespace engine
{

/// Shows a web address in the player's browser, without a shell in between. A run without a screen only logs it.
/// False, after an error in the log, when there is nothing to open it with.
bool OpenAddress(const std::string& address);

} // namespace engine
