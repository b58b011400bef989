#pragma once
#include <string>

namespace Tinmoor2
{

/// What a puzzle tells those who make the game. `showDebugLogs` can silence it.
void LogPuzzle(const std::string& message);

} // namespace Tinmoor2
